/*
 * Pins the link text on a watch's card and the choice of a Huawei model from loose names.
 */
import { expect, it } from 'vitest'
import { huaweiModelIn, linkOf } from './watchEntry'

// A Bluetooth watch, 0 or 2, needs a binding and an equal, non-empty address, so two empty ones
// don't link. A 4G watch goes by its power alone.
it.each([
  [{ watchType: 0, bindStatus: 1, mac: 'A' }, 'A', '连接中'],
  [{ watchType: '2', bindStatus: '1', mac: 'A' }, 'A', '连接中'],
  [{ watchType: 0, bindStatus: 1, mac: 'A' }, 'B', '蓝牙已断开'],
  [{ watchType: 0, bindStatus: 0, mac: 'A' }, 'A', '蓝牙已断开'],
  [{ watchType: 0, bindStatus: 1, mac: '' }, '', '蓝牙已断开'],
  [{ watchType: 1, power: 40 }, '', '已连接'],
  [{ watchType: 1, power: 0 }, '', '网络已断开'],
  [{ watchType: 3 }, '', undefined],
])('the link of %j while the phone is at "%s" reads %s', (watch, curMacId, text) => {
  expect(linkOf(watch, curMacId, '连接中')?.text).toBe(text)
})

it('finds the Huawei model in any case, the particular one first', () => {
  // The first pair speaks of both models, and H9D20 wins because it is looked for first.
  expect([huaweiModelIn('HUAWEI_10', 'watch h9d20'), huaweiModelIn(null, 'huawei band'), huaweiModelIn('T1', undefined)]).toEqual(['HUAWEI-H9D20', 'HUAWEI_10', ''])
})
