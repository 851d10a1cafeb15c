/*
 * Plays one-tap login through on the demo phone's kit: a trigger brings up the kit's page, the
 * test taps on it, and the outcome is read from the login state, navigations and toasts. The flags
 * of the module outlive a test, so each one ends by closing the page and running the pending
 * timers.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { isLogin } from '@/utils/session'
import { storage } from '@/utils/storage'
import { oneTapState, setOneTapNumber, shownAuthPage } from '~demo/phone/oneTapLogin'
import { setSystem } from '~demo/phone/profile'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { closeOneTapPage, triggerOneTapLogin } from '.'

const REGISTRATION = 'navigateTo /package-login/pages/register/index'

/**
 * Each test starts an hour after the one before. From the same time, an exit marked in an earlier
 * test could still hold the next trigger off for its 500 ms.
 */
let now = 0
beforeEach(() => {
  vi.useFakeTimers({ now: now += 3_600_000 })
  setOneTapNumber('13800000001')
})
afterEach(() => {
  closeOneTapPage()
  vi.runOnlyPendingTimers()
})

/**
 * 1100 ms outlast the debounce of 1000, so the next trigger is not swallowed by this one.
 */
async function trigger(showsMessages?: boolean) {
  triggerOneTapLogin(showsMessages)
  await vi.advanceTimersByTimeAsync(1100)
  return shownAuthPage()
}

/**
 * signIn closes the kit's page before it hides the loading box, so the page must be gone once the
 * box is.
 */
async function accept() {
  (await trigger())!.tapLogin(true)
  expect(host.loading).toBe('正在登录')
  await vi.waitFor(() => expect(host.loading).toBeUndefined())
  expect(shownAuthPage()).toBeUndefined()
}

it('signs in and opens the health tab', async () => {
  await accept()
  expect(isLogin()).toBe(true)
  expect(host.navigations).toEqual(['reLaunch /pages/health/index'])
})

it('leads a number without an account to registration', async () => {
  setOneTapNumber('13911112222')
  await accept()
  expect(isLogin()).toBe(false)
  expect(host.navigations).toEqual([`${REGISTRATION}?phone=13911112222&registerType=2`])
})

it('returns to the login page when the back end refuses', async () => {
  host.intercept = () => envelope({ code: 500, msg: '认证失败' })
  await accept()
  expect(toastTexts()).toEqual(['认证失败'])
  expect(host.navigations).toEqual([])
})

it('keeps its one page up without the agreement and at a second trigger', async () => {
  const page = await trigger()
  page!.tapLogin(false)
  expect(oneTapState.nativeToasts).toEqual(['请先同意用户协议和隐私政策'])
  expect(await trigger()).toBe(page)
})

it('holds off for a moment after the user chose another number, and offers registration', async () => {
  (await trigger())!.tapWidget('otherLoginWay')
  // This trigger comes 0 ms after the exit and is held off; the next comes 1100 ms after it and
  // passes. The semicolon keeps the bracket below from being read as a call.
  expect(await trigger()).toBeUndefined();
  (await trigger())!.tapWidget('registerBtn')
  expect(shownAuthPage()).toBeUndefined()
  expect(host.navigations).toEqual([REGISTRATION])
})

it.each([
  ['no-mobile-data', false, ['移动数据网络未开启']],
  ['no-token', false, []],
  ['no-token', undefined, ['当前设备环境不支持一键登录']],
] as const)('with %s and messages %s shows %o, and can be tried again', async (trouble, showsMessages, toasts) => {
  // A message from the kit itself is shown even with messages off, while the general one needs
  // them on; undefined falls back to true.
  setOneTapNumber('13800000001', trouble)
  expect(await trigger(showsMessages)).toBeUndefined()
  expect(toastTexts()).toEqual(toasts)
  setOneTapNumber('13800000001')
  expect(await trigger()).toBeDefined()
})

it('on an iPhone where nobody has signed in yet waits until the user asks for it', async () => {
  setSystem('ios')
  expect(await trigger(false)).toBeUndefined()
  expect(await trigger()).toBeDefined()
  // With the old page still up, the last check would pass without a new one having opened.
  closeOneTapPage()
  storage.set('push-user', 1)
  expect(await trigger(false)).toBeDefined()
})

it('without the kit tells only the user who asked for it', async () => {
  setOneTapNumber()
  await trigger(false)
  expect(toastTexts()).toEqual([])
  await trigger(true)
  expect(toastTexts()).toEqual(['当前设备环境不支持一键登录'])
})
