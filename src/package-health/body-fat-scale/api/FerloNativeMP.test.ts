/*
 * Checks the phone adapter by itself, without the API above it: which advertisements it lets
 * through, when it leaves a running discovery alone, how long it waits and how it cleans up.
 * `startAdapter` gives each test an initialised adapter, and faked timers let waits of several
 * seconds pass at once.
 */
import type { ScaleSdkError } from '../vocabulary/errors'
import type { ScaleDevice } from './device'
import { beforeEach, expect, it, vi } from 'vitest'
import { linkTo, openLink, putInAir, systemIdOf } from '~demo/devices/central'
import { plainDevice } from '~demo/devices/plainDevice'
import { failBleCall, startDiscovery } from '~demo/phone/ble'
import { advertisedUuids } from '~demo/phone/bleAdvertiser'
import { setSystem } from '~demo/phone/profile'
import { runFor, settled } from '~tests/unit/virtualTime'
import { FerloNativeMP } from './FerloNativeMP'

beforeEach(() => {
  vi.useFakeTimers()
  setSystem('ios')
})

async function startAdapter() {
  const native = new FerloNativeMP()
  const onNativeBleDeviceFound = vi.fn()
  native.setListener({ onNativeBleDeviceFound })
  await native.init()
  return { native, onNativeBleDeviceFound }
}

it('reports a device that advertises data, or has the one maker\'s name', async () => {
  // A device with a name and no advertised data, so that the name alone decides whether it is
  // reported.
  const silent = (mac: string, name: string) => ({ ...plainDevice(mac), advertisement: { name } })
  putInAir(silent('AA:00:00:00:00:01', 'Deviror-CS11'))
  putInAir(silent('AA:00:00:00:00:02', 'Headphones'))
  const { native, onNativeBleDeviceFound } = await startAdapter()
  await native.startScan()
  await runFor(400)
  const found = onNativeBleDeviceFound.mock.calls.map(([{ bluetoothName, manufacturer }]) => [bluetoothName, manufacturer.length > 0])
  expect(found).toContainEqual(['Deviror-CS11', false])
  expect(found).toContainEqual(['VE-Vadiz', true])
  expect(found).not.toContainEqual(['Headphones', false])
})

it('asks for a discovery that already runs only by force', async () => {
  const { native } = await startAdapter()
  await startDiscovery()
  await runFor(100)
  failBleCall('startDiscovery', 10008, 9)
  // Answered from the known state without asking the phone, so the failure set above shows only in
  // the forced call.
  expect(await native.startScan()).toEqual({ available: true, discovering: true })
  await expect(native.startScan({ force: true })).rejects.toMatchObject({ errCode: 10008 })
})

it('gives a scale time before its services and each notification', async () => {
  const { native } = await startAdapter()
  const failures: string[] = []
  const note = (error: ScaleSdkError) => failures.push(error.detail.code)
  native.findService('nobody').catch(note)
  native.enableNotify('nobody', 'FFF0', 'FFF1').catch(note)
  // Notifications wait 1000 ms and services 3000. The checks fall on either side of each: at 950
  // and 1050, then at 2950 and 3150.
  await runFor(950)
  expect(failures).toEqual([])
  await runFor(100)
  expect(failures).toEqual(['NOTIFY_BLE_DEVICE_CHARACTERISTICS_FAILED'])
  await runFor(1900)
  expect(failures).toHaveLength(1)
  await runFor(200)
  expect(failures.at(-1)).toBe('GET_BLE_DEVICE_SERVICES_FAILED')
})

it('closes the link of a connection that it has given up on', async () => {
  const { native } = await startAdapter()
  const scale = putInAir(plainDevice('AA:00:00:00:00:01'))
  failBleCall('connect', 'no answer')
  const connecting = native.createBleConnection({ deviceId: systemIdOf(scale.mac) } as ScaleDevice, 5000)
  // The adapter gives up at 6000 ms, the 5000 asked for and 1000 of grace, so a link opened at
  // 5500 is up when it does.
  await runFor(5500)
  openLink(scale)
  await settled(connecting)
  // The closing is not awaited by the connect, so it gets a moment to finish.
  await runFor(100)
  expect(linkTo(scale.mac)).toBeUndefined()
})

it('advertises 16 bytes as a service', async () => {
  const { native } = await startAdapter()
  const server = (await native.createBleServer())!
  await native.doAdvertising(server, Array.from({ length: 16 }, (_, index) => index))
  // The bytes 0 to 15 in their order, cut into groups of 4, 2, 2, 2 and 6.
  expect([...advertisedUuids]).toEqual(['00010203-0405-0607-0809-0A0B0C0D0E0F'])
  await native.closeServer(server)
  expect(advertisedUuids.size).toBe(0)
})
