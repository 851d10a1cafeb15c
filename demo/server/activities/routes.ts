/*
 * Connects the check-in addresses to the functions that do the work, adding paging to the two
 * activity lists.
 */
import type { Routes } from '../endpoint'
import { pageOf } from '../endpoint'
import { activitiesOf, clockInsOf, codesOfReward, prizeActivitiesOf, rewardsOf, scanCode } from './checkins'

/**
 * A scanned text such as "clockIn:abc" is cut to "abc" before scanCode sees it. Ids go through
 * Number because the functions compare them with ===.
 */
export const activities: Routes = {
  'POST customer/user/analysisQrCode': ({ user, params }) => ({ clockInType: scanCode(user, String(params.code).split('clockIn:')[1]) }),

  'POST activity/reward/findMyActivityList': ({ user, params }) => pageOf(activitiesOf(user), params),
  'POST activity/reward/findActivityClockInList': ({ user, params }) => clockInsOf(user, Number(params.activityId)),
  'GET activity/reward/findActivityRewardsList': ({ user, params }) => rewardsOf(user, Number(params.activityId)),
  'POST activity/reward/findAllActivityWithCustomizeCodeList': ({ user, params }) => pageOf(prizeActivitiesOf(user), params),
  'GET activity/reward/findCustomizeCodeListByRewardGoodsId': ({ user, params }) => codesOfReward(user, Number(params.rewardGoodsId)),
}
