/*
 * Checks the event that reaches the demo server, and that a failed report stays out of the user's
 * sight. `reportTrackEvent` returns nothing to await, so the tests wait for the event to arrive or
 * move fake time on.
 */
import { expect, it, vi } from 'vitest'
import { storage } from '@/utils/storage'
import { trackEvents } from '~demo/server/activities/trackingRoutes'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { reportTrackEvent } from './tracking'

const arrived = () => vi.waitUntil(() => trackEvents[0])

it('sends who did what, with ids from the link as numbers', async () => {
  signInAs(FATHER)
  storage.set('openID', 'open-1')
  // A zero is a value, not a gap: `promoterType` stays 0 and `bizId` becomes '0'. Month 2 is
  // March.
  reportTrackEvent('submit_register', { sourceType: 'SHARE_LINK', promoterId: '123', promoterType: 0, bizType: 'ACTIVITY', bizId: 0 }, null, new Date(2024, 2, 5, 8))

  expect(await arrived()).toEqual({
    eventId: 'submit_register',
    eventTime: '2024-03-05 08:00:00',
    channel: 'APP',
    sourceType: 'SHARE_LINK',
    userId: FATHER,
    openId: 'open-1',
    anonymousId: '',
    promoterId: 123,
    promoterType: 0,
    bizType: 'ACTIVITY',
    bizId: '0',
    durationMs: null,
    eventSource: '',
  })
})

// 'p-7' is no number, and the second id is beyond `Number.MAX_SAFE_INTEGER`, where converting it
// would change its last digits.
it.each(['p-7', '1764839201928374651'])('reports a visitor without a whole session as nobody, and the promoter %s as text', async (promoterId) => {
  signInAs(FATHER)
  storage.set('openID', 'open-1')
  // The user's id is still in storage, but without `tokenId` the session is not whole, so neither
  // id is sent.
  storage.remove('tokenId')
  reportTrackEvent('view', { promoterId, promoterType: '', bizId: '' })

  expect(await arrived()).toMatchObject({ userId: null, openId: null, promoterId, promoterType: null, sourceType: null, bizType: null, bizId: null })
})

it('keeps a slow and refused report from the user, and the token from the log', async () => {
  vi.useFakeTimers()
  const warn = vi.spyOn(console, 'warn')
  signInAs(FATHER)
  host.intercept = () => new Promise(resolve => setTimeout(resolve, 3000, envelope({ code: 401, msg: '未登录' })))
  reportTrackEvent('view')

  // At 2 s the reply is still due, and no loading sign may show. At 4 s the refusal of 3 s has
  // come, and no toast may follow.
  await vi.advanceTimersByTimeAsync(2000)
  expect(host.loading).toBeUndefined()
  await vi.advanceTimersByTimeAsync(2000)
  expect(host.toasts).toEqual([])
  // `config` must hold these two keys and no others, so request headers that were logged along
  // with it would fail the test.
  expect(warn).toHaveBeenCalledExactlyOnceWith('埋点上报失败[view]:', expect.objectContaining({ config: { url: 'marketing/track/event/report', custom: expect.anything() } }))
})
