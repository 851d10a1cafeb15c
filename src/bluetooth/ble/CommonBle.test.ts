/*
 * Runs `CommonBle` from end to end against a simulated phone under fake timers. Two devices are in
 * the air before each test, the one to connect and a stranger. Switches then take away Bluetooth,
 * the range, the location or a permission, and the tests compare the outcome of a call, the events
 * heard and the dialogs shown. Some groups repeat on three systems or on two Android levels, where
 * ids, permissions and scans behave differently.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { appCache } from '@/utils/cache'
import { sleep } from '@/utils/tools/timing'
import * as permissions from '#phone/permissions'
import { linkTo, putInAir, systemIdOf } from '~demo/devices/central'
import { plainDevice, plainProfile } from '~demo/devices/plainDevice'
import { dropNow, setBluetooth, setOutOfRange } from '~demo/devices/switches'
import { failBleCall, getAdapterState } from '~demo/phone/ble'
import { permissionLog, setLocationService, setPermission } from '~demo/phone/permissions'
import { setSystem } from '~demo/phone/profile'
import { freshBleManager, heard, outcome } from '~tests/unit/ble'
import { host } from '~tests/unit/host'
import { getMacFromAdvertisement } from './advertisement'
import { CommonBle } from './CommonBle'
import { BleError } from './errors'

const MAC = 'AA:BB:CC:DD:EE:01'
const STRANGER = 'AA:BB:CC:DD:EE:02'

let ble: CommonBle
const connect = () => ble.connect({ ...plainProfile, deviceId: MAC })
const dialogs = () => host.modals.map(({ content, confirmText }) => `${content} [${confirmText}]`)

beforeEach(() => {
  vi.useFakeTimers()
  freshBleManager()
  ble = new CommonBle()
  // The stranger goes in first, so a search that took just any device would show.
  putInAir(plainDevice(STRANGER))
  putInAir(plainDevice(MAC))
})

describe.each(['android', 'ios', 'harmony'] as const)('on %s', (system) => {
  beforeEach(() => setSystem(system))

  it('finds the bound device among others, talks to it, and needs no scan the next time', async () => {
    const [scans, states, data] = [heard('bleScanState'), heard('bleConnectState'), heard('bleData')]
    expect(await outcome(connect())).toBe('done')
    const deviceId = systemIdOf(MAC)
    // Only on Android is the system's id the address itself. On the others the device must be
    // recognised by what it advertises.
    expect(deviceId === MAC).toBe(system === 'android')
    expect([linkTo(MAC)?.mtu, linkTo(STRANGER)]).toEqual([system === 'ios' ? 23 : 248, undefined])

    await outcome(ble.writeData({ hexValue: '0aff' }))
    await outcome(ble.readData({ serviceId: '180f', characteristicId: '2a19' }))
    // The short ids asked for in lower case come back in the full 128-bit form and in upper case.
    expect(data).toMatchObject([{ deviceId, hexValue: '0A FF' }, { hexValue: '55', characteristicId: '00002A19-0000-1000-8000-00805F9B34FB' }])

    expect(await outcome(ble.close().then(() => ble.closeBluetooth()).then(connect))).toBe('done')
    dropNow()
    await vi.advanceTimersByTimeAsync(20000)
    // Two connects, each followed by its end: first by the app's close, then by the drop.
    expect(states).toMatchObject([2, 0, 2, 0].map(state => ({ state, deviceId })))
    // One scan serves both connects, since the second uses the id remembered from the first.
    expect(scans).toEqual([true, false])
  })

  it('forgets an id that no longer works, but not one whose device is only away', async () => {
    // The first connect tries the stale id, fails and forgets it, so the second searches for the
    // device again.
    appCache.set(`device_mac_${MAC}`, 'stale')
    expect(await outcome(connect())).toBe('10003 连接失败')
    expect(await outcome(connect())).toBe('done')
    setOutOfRange(true)
    // A device that is away gives a timeout and no refusal, so its id stays in the cache.
    expect(await outcome(connect(), 11000)).toBe(`20202 等待蓝牙连接就绪确认超时：${systemIdOf(MAC)}`)
    expect([appCache.get(`device_mac_${MAC}`), dialogs()]).toEqual([systemIdOf(MAC), []])
  })

  it('says once that Bluetooth is off, and hears when it is switched on', async () => {
    setBluetooth(false)
    const [errors, availability] = [heard('error'), heard('bleState')]
    expect(await outcome(connect())).toBe('20005 初始化失败')
    // The event names the cause, 20601, while the connect itself fails with the general 20005.
    expect(errors[0].code).toBe(20601)
    expect(dialogs()).toEqual(['手机蓝牙未开启，请先打开手机蓝牙 [好的]'])
    setBluetooth(true)
    await vi.advanceTimersByTimeAsync(10)
    expect(await outcome(connect())).toBe('done')
    expect(availability).toEqual([true])
  })

  it('leads to the settings when the permission is denied', async () => {
    setPermission('bluetooth', 'denied')
    // The connect fails at once, but the dialog appears only after 500 ms.
    expect(await outcome(connect(), 499)).toBe('20005 初始化失败')
    expect(dialogs()).toEqual([])
    await vi.advanceTimersByTimeAsync(1)
    expect([dialogs(), permissionLog().settingsOpened]).toEqual([['未授权蓝牙权限，请允许APP获取蓝牙权限 [去授权]'], 1])
  })

  it('lets a second scan take over, with its own duration and with repeated reports', async () => {
    const [scans, devices, errors] = [heard('bleScanState'), heard('bleDevice'), heard('error')]
    await outcome(ble.startScan({ scanDuration: 2000, allowDuplicatesKey: false }))
    // The same device is reported more than once although the options ask for no duplicates.
    expect(devices.filter(({ byteString }) => byteString === '01 02 AA BB CC DD EE 01').length).toBeGreaterThan(1)
    // The second scan comes from another instance. The 2000 ms of the first pass without an error,
    // and the timeout comes only at the 10000 ms of the second.
    await outcome(new CommonBle().startScan({ scanDuration: 10000 }), 9999)
    expect(errors).toEqual([])
    await vi.advanceTimersByTimeAsync(1)
    expect(errors).toMatchObject([{ code: 20105 }])
    // iOS ends the running discovery for the second start, hence the extra `false`. Elsewhere it
    // goes on, and just another `true` is heard.
    expect(scans).toEqual(system === 'ios' ? [true, false, true, false] : [true, true, false])
    expect(await getAdapterState()).toMatchObject({ discovering: false })
  })
})

it.each([
  ['its time is up', () => vi.advanceTimersByTimeAsync(14000), '20105 扫描超时'],
  ['Bluetooth is switched off', () => setBluetooth(false), '20002 蓝牙未开启，请先开启蓝牙'],
  ['the app disconnects', () => ble.close(), '10006 当前连接已断开'],
  ['the adapter is closed', () => ble.closeBluetooth(), '10006 当前连接已断开'],
  ['a page stops the scan', () => new CommonBle().stopScan(), '10006 当前连接已断开'],
])('ends the search for good when %s', async (_, interrupt, result) => {
  setOutOfRange(true)
  const scans = heard('bleScanState')
  const connecting = connect()
  // An error from another operation must not end the search.
  ble.emit('error', new BleError(10008, 'elsewhere'))
  expect(await outcome(connecting)).toBe('pending')
  await interrupt()
  expect([await outcome(connecting), scans.at(-1)]).toEqual([result, false])

  setBluetooth(true)
  setOutOfRange(false)
  // The device is back in range and a scan runs, yet no link may appear, since the ended search
  // must not wake up again.
  expect(await outcome(ble.startScan())).toBe('done')
  expect(linkTo(MAC)).toBeUndefined()
})

// Runtime permissions for Bluetooth came with level 31, so the two levels lie on either side of
// it.
describe.each([30, 34])('with the permissions of Android SDK %i', (androidSdkLevel) => {
  beforeEach(() => setSystem('android', { androidSdkLevel }))

  /** The system's dialog hides the app, which closes the adapter, and the user reads it slowly. */
  function answerSlowly() {
    // Kept before the spy takes its place, so the real function still gives the answer in the end.
    const ask = permissions.askAndroidPermissions
    vi.spyOn(permissions, 'askAndroidPermissions').mockImplementation(async (names) => {
      await sleep(10)
      await ble.closeBluetooth()
      await sleep(20000)
      return ask(names)
    })
  }

  it.each([
    [() => setLocationService(false), () => setLocationService(true), '手机定位未开启，请先打开手机定位 [好的]'],
    [() => setPermission('location', 'denied'), () => setPermission('location', 'granted'), '未授权定位权限，请允许APP获取定位权限 [去授权]'],
  ])('names what keeps a scan from finding anything, and connects once it is put right: %#', async (obstruct, putRight, dialog) => {
    obstruct()
    expect([await outcome(connect()), dialogs()]).toEqual(['20005 初始化失败', [dialog]])
    putRight()
    expect(await outcome(connect())).toBe('done')
  })

  it('asks before it connects a device that needs no scan', async () => {
    // On Android the address serves as the system's id, so the filled cache spares the scan, and
    // the 4 requests on level 34 come from the connect itself.
    appCache.set(`device_mac_${MAC}`, MAC)
    expect([await outcome(connect()), permissionLog().androidRequests.length]).toEqual(['done', androidSdkLevel === 34 ? 4 : 0])
  })

  it('connects when the app is back from the dialogs', async () => {
    answerSlowly()
    const errors = heard('error')
    // The adapter closes 10 ms into the dialog, which ends the first connect without an error
    // event. 20100 ms covers the slow answer of 20010.
    expect(await outcome(connect(), 20100)).toBe('10006 当前连接已断开')
    expect([await outcome(connect(), 21000), errors]).toEqual(['done', []])
  })

  it('starts a page\'s scan after the dialogs', async () => {
    answerSlowly()
    const devices = heard('bleDevice')
    // 41000 ms leaves room for two slow answers of 20010 ms each.
    expect([await outcome(ble.startScan(), 41000), devices.length > 0, dialogs()]).toEqual(['done', true, []])
  })
})

it('starts only the later of two scans, and reports a stop that fails', async () => {
  const scans = heard('bleScanState')
  expect(await outcome(Promise.all([ble.startScan(), ble.startScan()]))).toBe('done')
  // The earlier start gives up without an error, so both calls resolve but only one scan is
  // announced.
  expect(scans).toEqual([true])
  failBleCall('stopDiscovery', 10008)
  expect(await outcome(ble.stopScan())).toBe('20102 扫描停止失败')
})

it('keeps a page\'s scan going when the watch drops', async () => {
  await outcome(connect())
  await outcome(ble.startScan({ scanDuration: 10000 }))
  const errors = heard('error')
  dropNow()
  await vi.advanceTimersByTimeAsync(9000)
  // The scan's own timeout is the only error, so the drop neither ended the scan nor cleared its
  // timer.
  expect(errors).toMatchObject([{ code: 20105 }])
})

// The name decides where the address lies and in which direction it is read. T1 skips two bytes
// and pads C to 0C, ET620 reads the same place backwards, VE-Vadiz takes bytes 12 down to 7 and
// VE-GBF bytes 5 to 10. An unknown name or empty data falls back to the system's id.
it.each([
  ['T1-1234', '1 2 aa BB C DD EE FF', 'AA:BB:0C:DD:EE:FF'],
  ['ET620', '1 2 AA BB CC DD EE FF 00', 'FF:EE:DD:CC:BB:AA'],
  ['VE-Vadiz', '0 1 2 3 4 5 6 7 8 9 A B C D', '0C:0B:0A:09:08:07'],
  ['VE-GBF', '0 1 2 3 4 5 6 7 8 9 A B C D', '05:06:07:08:09:0A'],
  ['Q5', '1 2 AA BB', 'AA:BB'],
  ['Q5', '', 'system id'],
  ['Band', '1 2 AA BB CC DD EE FF', 'system id'],
])('reads the address of %s from "%s"', (name, byteString, mac) => {
  expect(getMacFromAdvertisement({ name, byteString, deviceId: 'system id' })).toBe(mac)
})
