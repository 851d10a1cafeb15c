/*
 * Runs the writes and reads of `bleManager` against a simulated device under fake timers. Before
 * each test the device is put in the air and connected, and `start` is taken after that, so the
 * times in `wire` count from the standing link. The tests compare what reached the device, and
 * when, with what the callers were told.
 */
import type { WriteOptions } from './types'
import { beforeEach, expect, it, vi } from 'vitest'
import { linkTo, putInAir } from '~demo/devices/central'
import { plainDevice, plainProfile } from '~demo/devices/plainDevice'
import { dropNow, setSilent } from '~demo/devices/switches'
import { failBleCall } from '~demo/phone/ble'
import { freshBleManager, heard, outcome } from '~tests/unit/ble'
import { bleManager } from './BleManager'

let device: ReturnType<typeof plainDevice>
let start: number

const connect = () => bleManager.connectBleDevice({ ...plainProfile, deviceId: device.mac })
const write = (hexValue: string, options: WriteOptions = {}) => bleManager.writeData({ hexValue, ...options })
const wire = () => device.written.map(({ hex, at }) => `${hex} @${at - start}`)

beforeEach(async () => {
  vi.useFakeTimers()
  freshBleManager()
  device = putInAir(plainDevice())
  await outcome(connect())
  start = Date.now()
})

it('writes in order and a second apart, and resolves before the pause', async () => {
  const writes = [write('01'), write('02 03 04 05 06', { chunked: true, chunkSize: 2 }), write('07')]
  expect(await outcome(writes[0], 0)).toBe('done')
  await vi.advanceTimersByTimeAsync(5000)
  // The three pieces of the second write share one time, because the pause of 1000 ms follows a
  // whole write and not a piece.
  expect(wire()).toEqual(['01 @0', '02 03 @1000', '04 05 @1000', '06 @1000', '07 @2000'])
})

it('sends urgent writes at once and in their order, but never between the pieces of another', async () => {
  void write('01 02', { chunked: true, chunkSize: 1 })
  void write('03')
  void write('A1', { urgent: true })
  void write('A2', { urgent: true })
  await vi.advanceTimersByTimeAsync(900)
  // A3 comes at 900, within the pause from 0 to 1000 that the first write began, and skips it. 03
  // has to wait for its end.
  await outcome(write('A3', { urgent: true }), 2000)
  expect(wire()).toEqual(['01 @0', '02 @0', 'A1 @0', 'A2 @0', 'A3 @900', '03 @1000'])
})

// With 2 faults, the attempts at 0 and 1000 fail and the third succeeds at 2000. With 6, the first
// attempt and all 5 retries fail by 5000, and 02 follows without a pause, since a failed write
// begins none. An unanswered attempt costs the timeout of 10000 and the retry delay of 1000.
it.each([
  [10008, 2, 'done', ['01 @2000', '02 @3000']],
  [10008, 6, '20401 写入数据失败', ['02 @5000']],
  ['no answer', 1, 'done', ['01 @11000', '02 @12000']],
] as const)('repeats a write that gives %s, %i times', async (fault, times, result, written) => {
  failBleCall('write', fault, times)
  const first = write('01')
  void write('02')
  expect([await outcome(first, 20000), wire()]).toEqual([result, written])
})

it('never lets a write for a lost link reach the next', async () => {
  failBleCall('write', 10008)
  const writes = Promise.allSettled([write('01'), write('02'), write('03', { urgent: true })])
  // The link drops while 01 waits for its retry and the other two are still queued.
  await vi.advanceTimersByTimeAsync(100)
  dropNow()
  await outcome(writes, 10)
  expect(await writes).toMatchObject(Array.from({ length: 3 }, () => ({ reason: { code: 20203 } })))
  expect(await outcome(write('04'), 0)).toBe('20203 设备未连接')
  await outcome(connect().then(() => write('05')), 10000)
  expect(device.written.map(({ hex }) => hex)).toEqual(['05'])
})

// 2A19 is missing from the profile's own service but found in 180F, so the row with the other
// device fails on the device id alone.
it.each([
  [() => write('01 2'), '20501 数据转换失败'],
  [() => write(''), '20501 数据转换失败'],
  [() => write('01', { characteristicId: 'FFF1' }), '10005 目标服务中未找到写特征值，请检查 writeCharacteristicId 或设备固件'],
  [() => bleManager.readData({}), '20004 Characteristic ID 不能为空'],
  [() => bleManager.readData({ characteristicId: '2A19' }), '10005 未找到特征值'],
  [() => bleManager.readData({ serviceId: '180A', characteristicId: '2A19' }), '10004 没有找到指定服务'],
  [() => bleManager.readData({ serviceId: '180F', characteristicId: '2A19', deviceId: 'other' }), '20203 读取设备不是当前连接设备'],
  [() => bleManager.readData({ characteristicId: 'FFF6' }), '20402 读取蓝牙特征值失败'],
])('refuses bad call %#, emits that once and keeps the link', async (call, result) => {
  const errors = heard('error')
  expect([await outcome(call(), 0), errors.length]).toEqual([result, 1])
  await outcome(write('01'))
  // The time 0 shows that a refused call leaves no pause behind.
  expect(wire()).toEqual(['01 @0'])
})

it('discovers the services before the first write when the connect did not', async () => {
  await outcome(bleManager.connectBleDevice({ ...plainProfile, deviceId: device.mac, autoScanServices: false }))
  expect([await outcome(write('01')), device.written.length]).toEqual(['done', 1])
})

it('hears a burst in order, and nothing from a silent device or after unsubscribing', async () => {
  const data = heard('bleData')
  const burst = Array.from({ length: 30 }, (_, index) => index)
  burst.forEach(index => linkTo(device.mac)!.notify('FFF7', [index]))
  setSilent(true)
  await outcome(write('01'))
  // The silence ends first, so the second write shows the effect of unsubscribing alone.
  setSilent(false)
  await bleManager.setCharacteristicNotifyState({ state: false })
  await outcome(write('02'))
  expect(data.map(({ value }) => new Uint8Array(value)[0])).toEqual(burst)
})
