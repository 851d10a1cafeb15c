/*
 * Lists service activities and the user's records, and takes applications. The insert route makes
 * the checks that apply leaves out, so they have to run before it.
 */
import type { Routes } from '../endpoint'
import { ApplicationType, listedActivity, ServiceActivityStatus } from '@/domain/activities/serviceActivity'
import { pageOf, refuse } from '../endpoint'
import { apply, eventShownTo, recordsOf, serviceActivities } from './serviceActivities'

export const serviceActivityRoutes: Routes = {
  'POST vitalityActivity/findVolunteerActivityPageList': ({ user, params, origin }) => pageOf(serviceActivities.map(event => eventShownTo(user, event, origin)), params),

  'POST vitalityActivityApply/getVolunteerActivityApplyPageList': ({ user, params }) => pageOf(recordsOf(user, params.type), params),

  'GET vitalityActivityApply/findSumByUserId': ({ user }) => recordsOf(user, ApplicationType.Volunteer).reduce((sum, { vitality }) => sum + vitality!, 0),

  'POST vitalityActivityApply/insert': ({ user, params, origin }) => {
    const event = serviceActivities.find(({ id }) => id === Number(params.activityId)) ?? refuse('活动不存在')
    // Uses the same view the client gets, so the refusals agree with what is shown.
    const { status, isUserAccomplish, isVolunteerAccomplish } = listedActivity(eventShownTo(user, event, origin))
    if (status !== ServiceActivityStatus.open)
      refuse(status === ServiceActivityStatus.applied ? '您已报名该活动' : '该活动当前不能报名')
    // Places are counted per type: a full list of participants does not stop a volunteer.
    if (params.type === ApplicationType.Volunteer ? isVolunteerAccomplish : isUserAccomplish)
      refuse('人数已满，请选择其他活动')
    // Written as a negation so that an age that is not a number is refused too. 18 and 100
    // themselves pass.
    if (!(Number(params.age) >= 18 && Number(params.age) <= 100))
      refuse('请填写真实年龄，报名须年满18岁')
    apply(user, event, params.type)
  },
}
