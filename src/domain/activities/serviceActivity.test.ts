/*
 * Checks how an activity's status and its remaining places decide the words on the list's button
 * and on the detail's.
 */
import type { ServiceActivity } from './serviceActivity'
import { expect, it } from 'vitest'
import { activityStateText, listedActivity, participantButtonText } from './serviceActivity'

it.each([
  [{ status: 1 }, '立即申请', '报名活动'],
  [{ status: 1, userNum: 8 }, '立即申请', '报名活动'],
  [{ status: 1, userNum: 8, volunteerNum: 2 }, '人数已满', '报名活动'],
  // Places count only while one may sign up.
  [{ status: -1, userNum: 8, volunteerNum: 2 }, '已结束', '已结束'],
  [{ status: 0 }, '已申请', '已申请'],
  [{ status: 2 }, '暂未开始', '暂未开始'],
  [{ status: 9 }, '', '报名活动'],
])('names the state of %o', (fields, onList, onDetail) => {
  // By default both kinds of places are left, 8 of 20 and 2 of 5 being taken; a row fills them by
  // setting both numbers equal.
  const activity = listedActivity({ userNum: 20, userApplicatNum: 8, volunteerNum: 5, volunteerApplicatNum: 2, ...fields } as ServiceActivity)
  expect([activityStateText(activity), participantButtonText(activity)]).toEqual([onList, onDetail])
})
