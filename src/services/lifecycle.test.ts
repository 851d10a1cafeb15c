/*
 * Calls handleShow and handleHide as the framework would and checks where the user is led, whether
 * the splash screen is gone, which invitation is kept and when the update check asks the server.
 * The clock is faked throughout, because the check is put off by timers and both handlers return
 * before their asynchronous work is done.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { loadWatchRuntime } from '@/bluetooth/runtime'
import { useUserStore } from '@/store/modules/user'
import { appHideListeners } from '@/utils/appHideListeners'
import { oneTapState, setOneTapNumber } from '~demo/phone/oneTapLogin'
import { isSplashShowing } from '~demo/phone/splash'
import { FATHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { handleHide, handleShow } from './lifecycle'

const START = 'pages/start/start'
const LOGIN = 'package-login/pages/login/index'

// The guard against a second relaunch remembers the time of the test before.
let now = 0
beforeEach(() => void vi.useFakeTimers({ now: now += 3_600_000 }))
afterEach(() => void vi.restoreAllMocks())

/**
 * Advancing by 0 ms lets the promises behind handleShow settle, but leaves the update check, due
 * after 1000 ms at the earliest, waiting.
 */
async function show(query = {}, path = START) {
  handleShow({ path, query })
  await vi.advanceTimersByTimeAsync(0)
}

it('leads a guest to the login page, then uncovers it and prepares one-tap login', async () => {
  setOneTapNumber('13800000001')
  await show()
  expect(host.navigations).toEqual([`reLaunch /${LOGIN}`])
  expect(isSplashShowing()).toBe(false)
  expect(oneTapState.isPrewarmed).toBe(true)
})

it('closes the splash screen also when the login page fails to open', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  vi.spyOn(uni, 'reLaunch').mockImplementation(options => options.fail?.({ errMsg: 'reLaunch:fail' }) as never)
  await show()
  expect(isSplashShowing()).toBe(false)
})

// The first row has all the start page needs to sign in, the second already starts on the login
// page with no page open. The third lacks authId, and the fourth has both values on a page that is
// not the start page.
it.each([
  [{ token: 't', authId: 'a' }, START, []],
  [{}, LOGIN, []],
  [{ token: 't' }, START, [`reLaunch /${LOGIN}`]],
  [{ token: 't', authId: 'a' }, 'pages/mine/index', [`reLaunch /${LOGIN}`]],
])('relaunches unless the first page itself signs the guest in: %o at %s', async (query, path, navigations) => {
  await show(query, path)
  expect(host.navigations).toEqual(navigations)
  expect(isSplashShowing()).toBe(false)
})

it('takes an invitation, but neither the user\'s own nor an empty one', async () => {
  signInAs(FATHER)
  // sharePhone stands in for a missing invitePhone. The next two calls must leave this invitation
  // as it is: one carries the user's own number, the other neither phone nor authCode.
  await show({ sharePhone: '13800000002', inviteType: '2', bizType: 'ACTIVITY', bizId: '7' })
  await show({ invitePhone: '13800000001' })
  await show({ bizId: '8' })
  expect(useUserStore().inviteInfo).toEqual({ invitePhone: '13800000002', inviteType: 2, authCode: '', inviteUserId: '', bizType: 'ACTIVITY', bizId: '7' })
  expect(host.navigations).toEqual([])
})

it.each([[START, 6000], [undefined, 6000], ['pages/home/index', 1000]])('with %s on top asks for updates after %i ms', async (route, delay) => {
  signInAs(FATHER)
  host.pages = route ? [{ route }] : []
  await show()
  // On the start page, or with no page yet, 1000 ms and 5000 ms add up to 6000; elsewhere the
  // first 1000 suffice. Stopping 1 ms short pins the moment down.
  await vi.advanceTimersByTimeAsync(delay - 1)
  expect(host.requests).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect(host.requests.map(request => request.url)).toEqual([expect.stringContaining('config.json')])
})

it('lets the watch go and tells the listeners when the app is hidden', async () => {
  const disconnect = vi.spyOn(await loadWatchRuntime(), 'disconnect')
  const listener = vi.fn()
  appHideListeners.add(listener)
  handleHide()
  await vi.advanceTimersByTimeAsync(0)
  expect(disconnect).toHaveBeenCalled()
  expect(listener).toHaveBeenCalledWith('appHide')
})
