/*
 * Drives the one `bleManager` through connects, drops, faults and closings against demo devices,
 * with fake timers so that long timeouts cost nothing. A test changes the profile, switches the
 * demo radio or plants a fault for a named system call, then compares the settled result, the
 * events heard and the links that the demo side still holds. `outcome` turns a promise into text:
 * 'done', or the error's number and message. The last test mixes the same actions at random and
 * checks that the session and the radio agree.
 */
import type { BleConnectionProfile } from './types'
import { beforeEach, expect, it, vi } from 'vitest'
import { linkTo, putInAir } from '~demo/devices/central'
import { plainDevice, plainProfile } from '~demo/devices/plainDevice'
import { dropNow, seedRadio, setBluetooth, setOutOfRange } from '~demo/devices/switches'
import { closeAdapter, failBleCall, getAdapterState, isAdapterOpen } from '~demo/phone/ble'
import { setLocationService } from '~demo/phone/permissions'
import { randomFor } from '~demo/server/data/random'
import { freshBleManager, heard, outcome } from '~tests/unit/ble'
import { bleManager } from './BleManager'

const [MAC, OTHER] = ['AA:BB:CC:DD:EE:01', 'AA:BB:CC:DD:EE:02']

const connect = (changes: BleConnectionProfile = {}) => bleManager.connectBleDevice({ ...plainProfile, deviceId: MAC, ...changes })
/**
 * Asks the demo side, not the session, so a link that the manager has forgotten still shows.
 */
const linked = () => [MAC, OTHER].filter(linkTo)

beforeEach(() => {
  vi.useFakeTimers()
  freshBleManager()
  putInAir(plainDevice(MAC))
  putInAir(plainDevice(OTHER))
})

// The last two rows differ only in `autoSubscriptionNotify`: with it off, `validateIds` drops the
// notify id and `connect` skips the subscription, so the missing FFF1 does no harm.
it.each([
  [{ serviceId: '' }, '20004 已配置写/通知特征但缺少 serviceId'],
  [{ serviceId: 'FFE0' }, '10004 当前连接设备不包含目标服务，请确认已连接正确设备'],
  [{ writeCharacteristicId: 'FFF1' }, '10005 目标服务中未找到写特征值，请检查 writeCharacteristicId 或设备固件'],
  [{ notifyCharacteristicId: 'FFF1' }, '10005 目标服务中未找到通知特征值，请检查 notifyCharacteristicId'],
  [{ notifyCharacteristicId: 'FFF1', autoSubscriptionNotify: false }, 'done'],
])('checks the ids of the profile: %o', async (changes, result) => {
  expect(await outcome(connect(changes))).toBe(result)
  expect(linked()).toEqual(result === 'done' ? [MAC] : [])
})

// A failed system connect keeps its own number, here 10012, while failures on the link get the
// number of the step, such as 20301 for 10008 from `getServices`. The last row never gets an
// answer and ends only through the confirm timer.
it.each([
  ['connect', 10012, '10012 操作超时'],
  ['getServices', 10008, '20301 扫描服务失败'],
  ['getCharacteristics', 10008, '20303 获取特征值失败'],
  ['setNotify', 10008, '20304 订阅通知失败'],
  ['getServices', 'no answer', `20202 等待蓝牙连接就绪确认超时：${MAC}`],
] as const)('leaves no link behind when %s gives %s', async (call, fault, result) => {
  const [errors, states] = [heard('error'), heard('bleConnectState')]
  failBleCall(call, fault)
  expect(await outcome(connect(), 10100)).toBe(result)
  expect([errors.length, linked(), states.filter(({ state }) => state === 2)]).toEqual([1, [], []])
  expect(await outcome(connect())).toBe('done')
})

// An unanswered request is given up after `MTU_TIMEOUT`, 2000 ms, which fits in the 3000 ms
// allowed here.
it.each([10008, 'no answer'] as const)('connects although the MTU request gives %s', async (fault) => {
  failBleCall('setMtu', fault)
  expect(await outcome(connect(), 3000)).toBe('done')
})

it('connects although the services come late, and one of them has no characteristics', async () => {
  const device = plainDevice(MAC)
  putInAir({ ...device, services: { 1801: {}, ...device.services } })
  // Two refusals with 10004 count as empty lists, so the third ask, after two pauses of 500 ms,
  // finds the services: 1000 ms of the 2000 allowed.
  failBleCall('getServices', 10004, 2)
  failBleCall('getCharacteristics', 10005)
  expect(await outcome(connect(), 2000)).toBe('done')
})

it('lets a newer connect replace a waiting one, whose timer then does nothing', async () => {
  setOutOfRange(true)
  const first = connect()
  await outcome(first, 5000)
  // The reset at the start of `connect` clears the first attempt's confirm timer, so that timer
  // can't end this one.
  const second = connect({ deviceId: OTHER })
  expect(await outcome(first, 9000)).toBe('20206 连接请求已被新的连接取代')
  setOutOfRange(false)
  expect([await outcome(second, 20000), linked()]).toEqual(['done', [OTHER]])
})

it('reports Bluetooth going off as one drop, or as the reason why a connect failed', async () => {
  await outcome(connect())
  const [states, availability] = [heard('bleConnectState'), heard('bleState')]
  // The link's end and the adapter's state may both be reported; whichever comes second finds the
  // session idle, so one drop is heard.
  setBluetooth(false)
  expect(await outcome(bleManager.readData({ serviceId: '180F', characteristicId: '2A19' }))).toMatch(/^20601/)
  expect([states.map(({ state }) => state), availability, bleManager.getBluetoothState()]).toEqual([[0], [false], false])

  setBluetooth(true)
  const connecting = connect()
  await outcome(connecting, 50)
  setBluetooth(false)
  expect(await outcome(connecting)).toMatch(/^20601/)
})

it('closes the link and the scan that it gives up for a fault of the environment', async () => {
  await outcome(connect().then(() => bleManager.startBleScan()))
  setLocationService(false)
  failBleCall('read', 10008)
  expect(await outcome(bleManager.readData({ serviceId: '180F', characteristicId: '2A19' }))).toMatch(/^20602/)
  expect([linked(), (await getAdapterState()).discovering]).toEqual([[], false])
})

// An unanswered disconnect falls back on closing the adapter, so the adapter is shut just in the
// row that ends 'done'. The session ends once in each row.
it.each([
  ['no answer', undefined, 'done'],
  ['no answer', 10008, '20205 蓝牙物理断开超时且关闭适配器失败'],
  [10008, undefined, '20205 关闭蓝牙物理连接失败'],
] as const)('ends the session when the disconnect gives %s and closing the adapter %s', async (fault, closeFault, result) => {
  await outcome(connect())
  const states = heard('bleConnectState')
  failBleCall('disconnect', fault)
  if (closeFault)
    failBleCall('closeAdapter', closeFault)
  expect(await outcome(bleManager.disconnectBleDevice(), 6000)).toBe(result)
  expect([states.map(({ state }) => state), isAdapterOpen()]).toEqual([[0], result !== 'done'])
})

it('closes a link that the system had refused to close before it connects again', async () => {
  await outcome(connect())
  failBleCall('disconnect', 10008)
  await outcome(bleManager.disconnectBleDevice())
  expect([await outcome(connect()), linked()]).toEqual(['done', [MAC]])
})

// Row one succeeds because the adapter was never opened, row two because 10000 is the number for
// an adapter not initialized, which counts as closed unless `treatNotInitAsSuccess` is off.
it.each([
  [false, 10008, {}, 'done'],
  [true, 10000, {}, 'done'],
  [true, 10000, { treatNotInitAsSuccess: false }, '10008 系统错误'],
  [true, 'no answer', {}, '10008 关闭蓝牙适配器超时'],
] as const)('closes the adapter (open: %s) when the system gives %s, with %o', async (isOpen, fault, options, result) => {
  if (isOpen)
    await bleManager.initBluetooth()
  failBleCall('closeAdapter', fault)
  expect(await outcome(bleManager.closeBluetooth(options), 10000)).toBe(result)
})

it('opens the adapter again after someone else has closed it', async () => {
  await bleManager.initBluetooth()
  await closeAdapter()
  expect(await outcome(connect())).toBe('done')
})

it('reconnects by itself only when the profile asks for it and nobody cancels', async () => {
  await outcome(connect({ autoReconnect: true, reconnectTimes: 2, reconnectInterval: 500 }))
  failBleCall('connect', 10003)
  // The first try, at 500 ms, meets the planted fault; the second, about 500 ms later, restores
  // the link within the 2000 ms.
  dropNow()
  await vi.advanceTimersByTimeAsync(2000)
  expect(linked()).toEqual([MAC])
  dropNow()
  await vi.advanceTimersByTimeAsync(100)
  bleManager.cancelAutoReconnect()
  await vi.advanceTimersByTimeAsync(2000)
  expect(linked()).toEqual([])
})

it('settles every call, and holds just the link it believes in, whatever happens when', async () => {
  const actions = [
    () => connect(),
    () => connect({ deviceId: OTHER }),
    () => bleManager.disconnectBleDevice(),
    () => bleManager.closeBluetooth(),
    () => bleManager.startBleScan(),
    () => bleManager.writeData({ hexValue: '01' }),
    dropNow,
    ...[true, false].flatMap(on => [() => setBluetooth(on), () => setOutOfRange(on)]),
  ]
  // The manager isn't renewed between seeds, so each later run starts from the link that the
  // previous one ended with.
  for (let seed = 0; seed < 300; seed++) {
    seedRadio(seed)
    const random = randomFor('ble', seed)
    const calls: Promise<unknown>[] = []
    for (let step = 0; step < 12; step++) {
      calls.push(Promise.resolve(random.pick(actions)()).catch(() => {}))
      if (random.chance(0.7))
        await vi.advanceTimersByTimeAsync(random.pick([0, 30, 100, 120, 400]))
    }
    expect(await outcome(Promise.all(calls), 30000), `seed ${seed}`).toBe('done')
    // The joined ids equal the session's id only with no link or exactly the believed one; two
    // links would give a text with a comma.
    expect(linked().join(), `seed ${seed}`).toBe(bleManager.ctx.connectionSession.deviceId)
    setBluetooth(true)
    setOutOfRange(false)
    expect(await outcome(connect()), `seed ${seed}`).toBe('done')
  }
}, 60000)
