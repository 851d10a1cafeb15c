import { beforeEach, expect, it, vi } from 'vitest'
import { getAdapterState } from '#phone/ble'
import { linkTo, putInAir } from '~demo/devices/central'
import { setBluetooth } from '~demo/devices/switches'
import { testPeripheral } from '~demo/devices/testPeripheral'
import { FATHERS_WATCH } from '~demo/server/data/cast'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useTestPeripheral } from './useTestPeripheral'

let lines: unknown[]

beforeEach(() => {
  vi.useFakeTimers()
  lines = []
  for (const level of ['log', 'error'] as const)
    vi.spyOn(console, level).mockImplementation((...parts: unknown[]) => void lines.push(parts[0]))
})

it.each([
  [[0x78, 0, 0x50, 0], '收缩压: 120, 舒张压: 80'],
  [[0xFF, 0xFF, 0, 1], '收缩压: 65535, 舒张压: 256'],
  [[0x78], '读取血压数据失败'],
])('logs the reading %j of its one peripheral, sends the request, and lets go when it closes', async (bytes, line) => {
  const written: number[] = []
  const { mac } = putInAir({ ...testPeripheral, onRead: () => bytes, onWrite: (_, sent) => written.push(...sent) })
  const { state, unload } = mountPage(useTestPeripheral)
  await vi.advanceTimersByTimeAsync(2000)
  await state.requestReading()
  expect([lines.slice(-2), written, linkTo(FATHERS_WATCH.mac)]).toEqual([[line, '血压数据请求命令发送成功'], [0x13], undefined])

  unload()
  await vi.advanceTimersByTimeAsync(100)
  expect([linkTo(mac), (await getAdapterState()).discovering]).toEqual([undefined, false])
})

it('only logs that Bluetooth is off', async () => {
  setBluetooth(false)
  const { state } = mountPage(useTestPeripheral)
  await vi.advanceTimersByTimeAsync(2000)
  await state.requestReading()
  expect([lines, host.toasts, host.modals]).toEqual([['蓝牙适配器初始化失败', '血压数据请求命令发送失败'], [], []])
})
