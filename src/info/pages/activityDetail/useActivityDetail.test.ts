import { afterEach, expect, it, vi } from 'vitest'
import { UserActivityStatus } from '@/domain/activities/storeActivity'
import { storeActivities, WALK_ID } from '~demo/server/activities/storeActivities'
import { trackEvents } from '~demo/server/activities/trackingRoutes'
import { FATHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useActivityDetail } from './useActivityDetail'

const fromFriend = { bizId: String(WALK_ID), inviteUserId: '1003', inviteType: '1', sharePhone: '13800000003' }

async function openActivity(query: Record<string, string> = fromFriend) {
  const page = mountPage(useActivityDetail, query)
  await vi.waitUntil(() => page.state.status.value === 'loaded')
  return page
}

afterEach(() => void vi.useRealTimers())

it('registers once however often it is tapped, for the friend who sent the card and not for the one who shares it on', async () => {
  signInAs(FATHER)
  const { state } = await openActivity()
  state.invite()
  await Promise.all([state.register(), state.register()])

  const signUps = host.requests.filter(({ url }) => url.endsWith('signUpActivity'))
  expect(signUps.map(({ data }) => data)).toEqual([{ activityId: '1', userId: FATHER, inviterId: '1003', inviterType: '1' }])
  expect(host.navigations).toEqual([expect.stringContaining('/info/pages/signSuccess/index?activityBean=')])
  expect(state.activity.value!.userActivityStatus).toBe(UserActivityStatus.Registered)
  expect(state.appConfig.value.path).toBe('/info/pages/activityDetail/index?sharePhone=13800000001&inviteUserId=1001&inviteType=1&bizType=ACTIVITY&bizId=1')
  await vi.waitFor(() => expect(trackEvents.at(-1)).toMatchObject({ eventId: 'submit_activity_signup', sourceType: 'SHARE_LINK', promoterId: 1003 }))
})

it('leads a guest to the login page, and lets him pass on the card that he came by', async () => {
  const { state } = await openActivity()
  await state.register()
  expect(host.navigations).toEqual(['navigateTo /package-login/pages/login/index'])
  expect(state.shareCard().path).toContain('sharePhone=13800000003&inviteUserId=1003')
  expect(state.showsParticipants.value).toBe(false)
})

it('may be tried again after a refusal', async () => {
  signInAs(FATHER)
  const { state } = await openActivity({ bizId: '2' })
  await expect(state.register()).rejects.toBeTruthy()
  await expect(state.register()).rejects.toBeTruthy()
  expect(toastTexts()).toEqual(['报名尚未开始，请稍后再来', '报名尚未开始，请稍后再来'])
  expect(host.navigations).toEqual([])
})

it('loads again by itself when registration opens', async () => {
  signInAs(FATHER)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  const activity = storeActivities.find(({ id }) => id === 2)!
  activity.registrationStartTime = '2026-06-17 15:01:30'
  vi.setSystemTime('2026-06-17T15:00:00+08:00')
  const { state } = mountPage(useActivityDetail, { bizId: '2' })
  await vi.waitFor(() => expect(state.activity.value?.userActivityStatus).toBe(UserActivityStatus.OpensSoon))

  await vi.advanceTimersByTimeAsync(91_000)
  await vi.waitFor(() => expect(state.activity.value?.userActivityStatus).toBe(UserActivityStatus.Open))
  expect(host.requests.filter(({ url }) => url.endsWith('getActivityDetail'))).toHaveLength(2)
})
