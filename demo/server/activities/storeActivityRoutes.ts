/*
 * Shows store activities, signs users up, lists their registrations and redeems participation
 * codes. Sign-up decides from the same view the client gets and registers only after that.
 * Redeeming writes to the stored row, after which the list and detail routes report it as used.
 */
import type { Routes } from '../endpoint'
import type { RegistrationDetail } from '@/domain/activities/registration'
import type { SignUpResult } from '@/domain/activities/storeActivity'
import dayjs from 'dayjs'
import { participationCode, RegistrationStatus } from '@/domain/activities/registration'
import { UserActivityStatus } from '@/domain/activities/storeActivity'
import { open, pageOf, refuse } from '../endpoint'
import { activityRegistrations, activityShownTo, register, registrationShown, storeActivities } from './storeActivities'

/**
 * Open has no entry, and finding no refusal here is what lets a sign-up through.
 */
const REFUSALS: Record<number, string | undefined> = {
  [UserActivityStatus.Registered]: '您已报名该活动，请勿重复报名',
  [UserActivityStatus.Ended]: '活动已结束',
  [UserActivityStatus.Full]: '活动人数已满',
  [UserActivityStatus.Missed]: '报名已截止',
  [UserActivityStatus.OpensSoon]: '报名尚未开始，请稍后再来',
}

const activityById = (id: unknown) => storeActivities.find(activity => activity.id === Number(id)) ?? refuse('活动不存在')

export const storeActivityRoutes: Routes = {
  'POST marketing/user/checkin/activity/getActivityDetail': open(({ user, params, origin }) => activityShownTo(user, activityById(params.id), origin)),

  'POST marketing/user/checkin/activity/signUpActivity': ({ user, params, origin }): SignUpResult => {
    const activity = activityById(params.activityId)
    const { status, userActivityStatus } = activityShownTo(user, activity, origin)
    // Only statuses 1 and 3 accept registrations; for others the user's standing is not consulted.
    const refusal = [1, 3].includes(status) ? REFUSALS[userActivityStatus] : '该活动不接受报名'
    if (refusal)
      refuse(refusal)
    const { id, activityName, startTime, endTime, orgName, orgAddr } = registrationShown(register(user, activity), origin)
    return { activityRecordId: id, activityName, startTime, endTime, orgName, orgAddr }
  },

  'POST marketing/user/checkin/activity/page': ({ user, params, origin }) => {
    const rows = activityRegistrations.filter(({ userId }) => userId === user.id).reverse().map(row => registrationShown(row, origin))
    // Leaving out the status lists them all. Filtering comes before paging, so pages hold matching
    // rows only.
    return pageOf(rows.filter(({ status }) => params.status === undefined || status === params.status), params)
  },

  'POST marketing/user/checkin/activity/verification/detail': ({ user, params, origin }): RegistrationDetail => {
    // Someone else's registration gets the same answer as one that does not exist.
    const registration = activityRegistrations.find(({ id, userId }) => id === Number(params.id) && userId === user.id) ?? refuse('报名记录不存在')
    return registrationShown(registration, origin)
  },

  'POST demo/writeOffCode': ({ user, params, origin }) => {
    // These are the stored rows, not the shown copies, so the change below reaches the table.
    const pending = activityRegistrations.filter(row => registrationShown(row, origin).status === RegistrationStatus.pending)
    // With a code, the pending registration of whoever holds it is taken. Without one, it is the
    // user's own most recent. Used and expired ones were filtered out above, so a code cannot be
    // redeemed twice.
    const registration = pending.filter(({ id, userId }) => params.code ? participationCode(id) === params.code : userId === user.id).at(-1) ?? refuse('没有待使用的参与码')
    registration.redeemTime = dayjs().format('YYYY-MM-DD HH:mm:ss')
  },
}
