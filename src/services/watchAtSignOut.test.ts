/*
 * Signs users in and out through the real store and hooks, with a fake watch driver that may be
 * slow or refuse to disconnect. Time is fake, so waits, retries and timeouts move only when a test
 * calls `pass`. The results are read from the login state and from the text of the link.
 */
import type { WatchManager } from '@/bluetooth/driver/contract'
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { connectWatch, loadWatchRuntime } from '@/bluetooth/runtime'
import { watchManagerByDeviceType } from '@/bluetooth/runtime/drivers'
import { useUserStore } from '@/store/modules/user'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { isLogin } from '@/utils/session'
import { sleep } from '@/utils/tools/timing'
import { DAUGHTER, FATHER } from '~demo/server/data/people'
import { FakeDriver } from '~tests/unit/fakeDriver'
import { signInAs } from '~tests/unit/session'
import { attachSessionEffects } from './sessionEffects'

attachSessionEffects()

const pass = vi.advanceTimersByTimeAsync
const linkText = () => useWatchStatusStore().getConnectStatusDesc

async function connectWith(traits: Partial<WatchManager>) {
  // The traits are laid over the finished instance, so they win over the methods that it inherits
  // from `FakeDriver`.
  watchManagerByDeviceType.T1 = class extends FakeDriver {
    constructor() {
      super()
      Object.assign(this, traits)
    }
  }
  await connectWatch()
}

async function signOutWith(traits: Partial<WatchManager>) {
  await connectWith(traits)
  // Not awaited: logging out may wait on a timer, and fake time stands still until the test moves
  // it.
  void useUserStore().logout()
}

/**
 * The end of the refusal is fixed at this call, not at the first disconnect. With 0 ms the watch
 * never refuses.
 */
function refusingFor(ms: number) {
  const until = Date.now() + ms
  return { assertCanDisconnect: () => Date.now() < until && Promise.reject(new Error('busy')) }
}

beforeEach(async () => {
  await loadWatchRuntime()
  vi.useFakeTimers()
  signInAs(FATHER)
})

it('signs out though the disconnect never ends', async () => {
  await signOutWith({ close: () => new Promise(() => {}) })
  await pass(3000)
  expect(isLogin()).toBe(false)
})

// The refusal does not hold up the sign-out, so after 1 s the user is gone and the link still
// stands. The retry 2 s after the refusal then ends it.
it('asks again a watch that refuses', async () => {
  await signOutWith(refusingFor(2000))
  await pass(1000)
  expect([isLogin(), linkText()]).toEqual([false, '已连接'])
  await pass(2000)
  expect(linkText()).toBe('未连接')
})

// He is back before the retry is due, and the loop checks `isLogin` before each try, so it stops.
it('leaves the link to a user who is back by then', async () => {
  await signOutWith(refusingFor(2000))
  await pass(1000)
  signInAs(FATHER)
  await pass(10_000)
  expect(linkText()).toBe('已连接')
})

// One disconnect ends within the 3 s that a sign-out waits, the other outlasts it.
it.each([1000, 5000])('ends a connection that was asked for during a disconnect of %i ms', async (duration) => {
  await signOutWith({ close: () => sleep(duration) })
  await pass(500)
  connectWatch().catch(() => {})
  await pass(20_000)
  expect([isLogin(), linkText()]).toEqual([false, '未连接'])
})

// Only another user costs the link. In the second case the first try is refused, and the next one,
// 2 s later, falls within the 3 s passed below.
it.each([
  ['lets go of the watch for another user', DAUGHTER, 0, '未连接'],
  ['lets go of a watch that refuses at first', DAUGHTER, 2000, '未连接'],
  ['keeps the watch of the same user', FATHER, 0, '已连接'],
])('a sign-in by link %s', async (_, id, refusalMs, link) => {
  await connectWith(refusingFor(refusalMs))
  vi.spyOn(ApiModel.user, 'GetUserInfoByToken').mockResolvedValueOnce({ data: { authorization: 'next', userInfo: { id } } } as never)
  // Reads the link at the moment the sign-in completes, which shows that the watch was let go
  // before and not some time after.
  const linkAtSignIn = useUserStore().tokenLogin({ authId: 'id', authToken: 'next' }).then(linkText)
  await pass(3000)
  expect([await linkAtSignIn, useUserStore().userId]).toEqual([link, id])
})
