/*
 * Checks the texts and pictures of the three guides, then one unbinding from a refusal to the
 * departure. The Bluetooth side is mocked to fail throughout, as the back end's answer alone
 * decides whether the watch counts as unbound.
 */
import { expect, it, vi } from 'vitest'
import { unbindWatchDevice } from '@/bluetooth/runtime'
import { FATHER } from '~demo/server/data/cast'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useForgetGuide, useUnbindGuide } from './useForgetGuide'

vi.mock('@/bluetooth/runtime', () => ({ unbindWatchDevice: vi.fn(() => Promise.reject(new Error('no link'))) }))

// The unbind guide keeps the plain pictures although its fallback name says HUAWEI. In the last
// row the name gives no hint, and the device type alone brings the other pictures.
it.each([
  ['unbind', {}, 'HUAWEI xx xx xx', '/step_1.png'],
  ['ignore', {}, '当前设备', '/step_1.png'],
  ['remove', { deviceName: '手环', deviceType: 'huawei_10' }, '手环', '/huawei-step_1.png'],
] as const)('the %s guide with %j names "%s"', (purpose, query, deviceName, picture) => {
  const { guide } = mountPage(() => useForgetGuide(purpose), query).state
  expect(guide.value).toMatchObject({ firstStep: expect.stringContaining(`“${deviceName}”`), pictures: [expect.stringContaining(picture), expect.anything()] })
})

it('can be confirmed again after a refusal, unbinds once, and leaves although the watch does not answer', async () => {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
  signInAs(FATHER)
  // Three pages are needed for the step back by 2; with fewer, another way out is taken.
  host.pages = ['list', 'detail', 'guide'].map(route => ({ route }))
  const { confirm } = mountPage(useUnbindGuide, { deviceMac: 'A8' }).state
  host.intercept = () => envelope({ data: false, msg: '稍后再试' })
  await confirm()
  host.intercept = undefined
  await confirm()
  // The lock outlasts the success, so this third tap does nothing and the watch is told only once.
  await confirm()
  expect([toastTexts(), vi.mocked(unbindWatchDevice).mock.calls, logged.mock.lastCall?.[0]]).toEqual([['稍后再试', '解绑成功'], [['A8']], '解绑手表蓝牙设备失败'])
  // Timers are real here, so the wait has to outlast the time given for reading the toast.
  await vi.waitFor(() => expect(host.navigations).toEqual(['navigateBack 2']), 3000)
})
