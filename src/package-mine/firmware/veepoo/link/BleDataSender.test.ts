/*
 * Checks how BleDataSender cuts, repeats, drops and clears packets, using the demo phone and an X5
 * watch. link runs before each test and leaves a connected device, a fresh sender without an MTU
 * and an empty record of writes. The tests move time on with runFor, so each expectation sits just
 * before or at the moment a pause ends.
 */
import { beforeEach, expect, it } from 'vitest'
import { systemIdOf } from '~demo/devices/central'
import { connect, failBleCall, openAdapter } from '~demo/phone/ble'
import { setPermission } from '~demo/phone/permissions'
import { setSystem } from '~demo/phone/profile'
import { toastTexts } from '~tests/unit/host'
import { recordWrites, runFor, settled, startWithWatch } from '~tests/unit/watches'
import { BleDataSender } from './BleDataSender'
import { RCSP_SERVICE, WRITE_CHARACTERISTIC } from './uuids'

let sender: BleDataSender
let writes: string[]
let deviceId: string

async function link(system: Parameters<typeof setSystem>[0] = 'android') {
  setSystem(system)
  const watch = startWithWatch('X5')
  deviceId = systemIdOf(watch.mac)
  setPermission('bluetooth', 'granted')
  await openAdapter()
  await settled(connect(deviceId, 1000))
  writes = recordWrites(watch)
  sender = new BleDataSender()
}

const send = (size: number, first = 1) => sender.sendData(deviceId, RCSP_SERVICE, WRITE_CHARACTERISTIC, new Uint8Array(size).fill(first))
/**
 * A packet is recorded as two digits a byte with one separator between bytes, so n bytes take 3n -
 * 1 characters: "01" gives (2 + 1) / 3 = 1.
 */
const sizes = () => writes.map(write => (write.length + 1) / 3)

beforeEach(() => link())

// An MTU of 247 leaves 244 bytes, so 1000 bytes make four full packets and a rest of 24. 512 is
// capped at the same 244, 20 leaves 17, and an unknown MTU gives 23.
it.each([
  [1000, 247, [244, 244, 244, 244, 24]],
  [488, 512, [244, 244]],
  [40, 20, [17, 17, 6]],
  [40, undefined, [23, 17]],
  [0, 247, []],
])('cuts %i bytes for an MTU of %s', async (size, mtu, packets) => {
  if (mtu)
    sender.setMtu(deviceId, mtu)
  expect(send(size)).toBe(size > 0)
  await runFor(10)
  expect(sizes()).toEqual(packets)
})

it('writes a packet again, later each time, before the next one', async () => {
  failBleCall('write', 10008, 2)
  send(1, 1)
  send(1, 2)
  // Two failures cost pauses of 50 and 100 ms, so the third try comes at 150 and the second packet
  // follows at once.
  await runFor(149)
  expect(writes).toEqual([])
  await runFor(1)
  expect(writes).toEqual(['01', '02'])
})

it('goes on after eleven tries, and after a write without an answer', async () => {
  failBleCall('write', 10008, 11)
  send(1, 1)
  send(1, 2)
  // The first try and ten repeats all fail. Their pauses double from 50 to 25,600 ms and add up to
  // 51,150, after which the packet is dropped.
  await runFor(51_150)
  expect(writes).toEqual(['02'])
  failBleCall('write', 'no answer')
  send(1, 3)
  send(1, 4)
  await runFor(4999)
  expect(writes).toEqual(['02'])
  await runFor(1)
  expect(writes).toEqual(['02', '04'])
})

it.each([[10003, 1], [10006, 0]])('gives everything up when the link is gone with %i', async (code, toasts) => {
  failBleCall('write', code)
  // With 23 bytes a packet these are five packets. Only the first write fails, yet the other four
  // are given up with it.
  send(100)
  await runFor(60_000)
  expect(writes).toEqual([])
  expect(toastTexts().filter(text => text === '设备已断开')).toHaveLength(toasts)
  send(1, 5)
  await runFor(10)
  expect(writes).toEqual(['05'])
})

it('sends nothing more once it is cleared, not even what it would write again', async () => {
  failBleCall('write', 10008)
  send(100)
  // The sender is now within its 50 ms pause before the repeat, which clear has to end without
  // another write.
  await runFor(10)
  sender.clear()
  send(1, 6)
  await runFor(60_000)
  expect(writes).toEqual(['06'])
})

it('waits for no answer on iOS', async () => {
  await link('ios')
  sender.setMtu(deviceId, 512)
  failBleCall('write', 'no answer')
  send(400)
  // The payload stays 185 whatever the MTU, so 400 bytes make 185, 185 and 30. The first is lost,
  // and the others leave at 30 and 60 ms.
  await runFor(29)
  expect(sizes()).toEqual([])
  await runFor(31)
  expect(sizes()).toEqual([185, 30])
})
