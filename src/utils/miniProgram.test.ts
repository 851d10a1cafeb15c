/*
 * Makes the launch reject with various reasons and checks the toast: a wrong id and an unknown
 * failure each have their text, a cancel stays silent.
 */
import { expect, it, vi } from 'vitest'
import { toastTexts } from '~tests/unit/host'
import { openMiniProgram } from './miniProgram'

it.each([
  ['navigateToMiniProgram:fail invalid appid', ['appId有误']],
  ['navigateToMiniProgram:fail cancel', []],
  ['plus undefined', ['暂时无法打开微信小程序，请稍后重试']],
])('answers "%s" with %j', async (reason, toasts) => {
  vi.spyOn(await import('#phone/miniProgram'), 'launchMiniProgram').mockRejectedValue(new Error(reason))
  await openMiniProgram('wx1')
  expect(toastTexts()).toEqual(toasts)
})
