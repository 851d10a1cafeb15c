import { afterEach, expect, it, vi } from 'vitest'
import { launchMiniProgram } from './miniProgram'

type Callback = (result?: unknown) => void
const offering = (...services: object[]) => ({ share: { getServices: (success: Callback) => success(services) } })

afterEach(() => void vi.unstubAllGlobals())

it('launches through the share service of WeChat', async () => {
  const launch = vi.fn((_, success: Callback) => success())
  vi.stubGlobal('plus', offering({ id: 'qq' }, { id: 'weixin', launchMiniProgram: launch }))
  await launchMiniProgram('gh_1', 'pages/a')
  expect(launch.mock.calls[0][0]).toEqual({ id: 'gh_1', path: 'pages/a' })
})

it.each([
  ['plus undefined', undefined],
  ['openQRCodeModal4', { share: { getServices: (_: Callback, fail: Callback) => fail() } }],
  ['openQRCodeModal2', offering({ id: 'weixin' })],
  ['openQRCodeModal3', offering({ id: 'weixin', launchMiniProgram: (_: unknown, __: Callback, fail: Callback) => fail() })],
])('fails with "%s"', async (step, bridge) => {
  vi.stubGlobal('plus', bridge)
  await expect(launchMiniProgram('gh_1', 'pages/a')).rejects.toThrow(step)
})
