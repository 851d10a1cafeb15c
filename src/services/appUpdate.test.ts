import { beforeEach, expect, it, vi } from 'vitest'
import { releases } from '~demo/server/account/releases'
import { host } from '~tests/unit/host'

let checkForUpdate: typeof import('./appUpdate').checkForUpdate

// What has been offered is remembered for as long as the app runs.
beforeEach(async () => {
  vi.resetModules();
  ({ checkForUpdate } = await import('./appUpdate'))
  vi.spyOn(console, 'warn').mockReturnValue()
})

it.each([
  ['1.10.0', '1.9.3', 1],
  ['1.0.1', '1.0', 1],
  ['1.0', '1.0.0', 0],
  ['1.9.9', '2.0.0', 0],
  ['latest', '1.0.0', 0],
  ['2.0.0', '', 0],
])('with %s in the store and "%s" installed prompts %i times in a run', async (version, installed, prompts) => {
  releases[0].version = version
  await checkForUpdate(installed, 'android')
  await checkForUpdate(installed, 'android')
  expect(host.navigations).toEqual(Array.from({ length: prompts }).fill('navigateTo /pages/appUpdate/index'))
})

it.each(['tel://10086', 'javascript:alert(1)', 'http://store.example/app', 'https://store.example@evil.example/', undefined])('offers no update at %s', async (storeUrl) => {
  Object.assign(releases[0], { version: '9.0.0', storeUrl })
  await checkForUpdate('1.0.0', 'android')
  expect(host.navigations).toEqual([])
})

it.each([{ errMsg: 'request:fail' }, { statusCode: 404, data: '<Error/>' }])('stays silent when the file can\'t be read: %o', async (answer) => {
  host.intercept = () => answer
  await checkForUpdate('0.1.0', 'ios')
  expect([...host.navigations, ...host.toasts]).toEqual([])
})
