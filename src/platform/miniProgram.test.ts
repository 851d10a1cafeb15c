/*
 * Takes `launchMiniProgram` down both of its ways: through a stubbed `plus.share`, and through
 * `uni.navigateToMiniProgram` once the profile says "mp-weixin". `offering` builds a bridge that
 * lists the given services.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { setSystem } from '~demo/phone/profile'
import { launchMiniProgram } from './miniProgram'

type Callback = (result?: unknown) => void
const offering = (...services: object[]) => ({ share: { getServices: (success: Callback) => success(services) } })

afterEach(() => void vi.unstubAllGlobals())

it('launches through the share service of WeChat', async () => {
  const launch = vi.fn((_, success: Callback) => success())
  // The other service stands first, so the right one must be found by its id and not by its place.
  vi.stubGlobal('plus', offering({ id: 'qq' }, { id: 'weixin', launchMiniProgram: launch }))
  await launchMiniProgram('gh_1', 'pages/a')
  expect(launch.mock.calls[0][0]).toEqual({ id: 'gh_1', path: 'pages/a' })
})

it('uses WeChat\'s own call inside WeChat, and passes its refusal on', async () => {
  setSystem('ios', { uniPlatform: 'mp-weixin' })
  const navigateToMiniProgram = vi.fn(({ fail }) => fail({ errMsg: 'navigateToMiniProgram:fail invalid appid' }))
  vi.stubGlobal('uni', { ...uni, navigateToMiniProgram })
  // The stub refuses with a plain record; `toThrow` matches because its `errMsg` has become the
  // message of an `Error`.
  await expect(launchMiniProgram('wx1', 'pages/a', { phone: '1' })).rejects.toThrow('invalid appid')
  expect(navigateToMiniProgram.mock.calls[0][0]).toMatchObject({ appId: 'wx1', path: 'pages/a', extraData: { phone: '1' }, envVersion: 'release' })
})

// Each row gets one step further before it fails: no bridge, no list of services, a service that
// can't launch, and a launch that is refused.
it.each([
  ['plus undefined', undefined],
  ['openQRCodeModal4', { share: { getServices: (_: Callback, fail: Callback) => fail() } }],
  ['openQRCodeModal2', offering({ id: 'weixin' })],
  ['openQRCodeModal3', offering({ id: 'weixin', launchMiniProgram: (_: unknown, __: Callback, fail: Callback) => fail() })],
])('fails with "%s"', async (step, bridge) => {
  vi.stubGlobal('plus', bridge)
  await expect(launchMiniProgram('gh_1', 'pages/a')).rejects.toThrow(step)
})
