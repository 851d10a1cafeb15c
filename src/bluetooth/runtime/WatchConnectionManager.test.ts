/*
 * Runs the connection manager against fake drivers on a fake clock and checks the states it
 * reports, the calls the drivers get and how overlapping requests end. `bench` builds a manager
 * that records its drivers and states; `connected` goes on from there to a linked T1 with empty
 * records. The tests then let time pass with `pass`, send driver events and compare the records,
 * which shows the order of steps as well as the outcome.
 */
import type { WatchManager } from '../driver/contract'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { WatchConnectState } from '@/domain/watch/connectState'
import { FakeDriver } from '~tests/unit/fakeDriver'
import { bluetoothLogger } from '../logger'
import { WatchConnectionManager } from './WatchConnectionManager'

const { WAITING, CONNECTING, CONNECTED, RE_CONNECT, IN_DISCONNECTING } = WatchConnectState
const T1 = { watchType: 0, deviceType: 'T1', deviceId: 'AA' }
const X3 = { watchType: 0, deviceType: 'X3', deviceId: 'BB' }

const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms)
const after = (ms: number) => new Promise<void>(resolve => setTimeout(resolve, ms))
/**
 * Handles the rejection as soon as it is called, so that work failing before its `await` is not
 * reported as unhandled.
 */
const failureOf = (work: Promise<unknown>) => work.then(() => 'resolved', error => error.message)
const outOfReach = () => Promise.reject(new Error('连接超时'))

/** Every driver that gets built has `traits`. */
function bench(traits: Partial<WatchManager> = {}) {
  const drivers: FakeDriver[] = []
  const states: number[] = []
  const destroyAdapter = vi.fn(async () => {})
  const manager = new WatchConnectionManager({
    createConnector({ deviceType }) {
      // `traits` comes last and replaces the fake's own methods, so a replaced method leaves no
      // entry in `calls`.
      drivers.push(Object.assign(new FakeDriver(), { deviceType }, traits))
      return drivers.at(-1)
    },
    destroyAdapter,
    syncState: state => states.push(state),
  })
  return { manager, drivers, states, destroyAdapter }
}

async function connected(traits?: Partial<WatchManager>) {
  const parts = bench(traits)
  await parts.manager.connect(T1)
  const [driver] = parts.drivers
  // Emptied in place, as the fake and the manager's hook go on writing to these arrays. Tests thus
  // see what follows the connection.
  driver.calls.length = parts.states.length = 0
  return { ...parts, driver }
}

beforeEach(() => void vi.useFakeTimers())

describe('connecting', () => {
  it('makes one link for all who ask for the same watch', async () => {
    const { manager, drivers, states } = bench()
    const first = manager.connect(T1)
    // `toBe` asks for the very same promise; a different name does not make it another watch.
    expect(manager.connect({ ...T1, deviceName: 'other name' })).toBe(first)
    expect([await first, await manager.connect(T1)]).toEqual([{ deviceId: 'AA' }, { deviceId: 'AA' }])
    expect(drivers.map(driver => driver.calls)).toEqual([['connect AA']])
    expect(states).toEqual([CONNECTING, CONNECTED])
  })

  it('reports a failed first attempt and tries again only when asked', async () => {
    const connectDevice = vi.fn<WatchManager['connectDevice']>().mockImplementationOnce(outOfReach)
    const { manager, drivers, states } = bench({ connectDevice })
    await expect(manager.connect(T1)).rejects.toThrow('连接超时')
    // The state is WAITING by now, so this drop schedules nothing.
    drivers[0].drop()
    await pass(60_000)
    expect(states).toEqual([CONNECTING, WAITING])

    await manager.connect(T1)
    expect([manager.getState(), drivers.length]).toEqual([CONNECTED, 1])
  })

  // The second case keeps the kind and changes just the `deviceId`, which still means a full
  // disconnect and a new driver.
  it.each([{ ...T1, deviceType: 'Q3' }, { ...T1, deviceId: 'CC' }])('ends the old driver before it connects %j', async (other) => {
    const { manager, driver, drivers, states } = await connected()
    await manager.connect(other)
    expect(driver.calls).toEqual(['beforeDisconnect switch-device', 'close', 'destroy switch-device'])
    expect(drivers[1].calls).toEqual([`connect ${other.deviceId}`])
    expect(states).toEqual([IN_DISCONNECTING, WAITING, CONNECTING, CONNECTED])

    // A late event of the old driver: its listeners are gone, so it must not disturb the new link.
    driver.drop()
    expect([manager.getState(), manager.getProfile()]).toEqual([CONNECTED, other])
  })
})

describe('after a drop', () => {
  it('tries at growing intervals without end, and from the shortest again after a success', async () => {
    const { manager, driver } = await connected()
    const start = Date.now()
    const attempts: number[] = []
    const connectDevice = vi.spyOn(driver, 'connectDevice').mockImplementation(() => {
      attempts.push((Date.now() - start) / 1000)
      return outOfReach()
    })
    driver.drop()
    // The second event finds RE_CONNECT and must not add a timer.
    driver.drop()
    await pass(70_000)
    // Seconds since the drop, as running sums of the delays: 1, 1 + 2, 3 + 5, 8 + 10, 18 + 15,
    // then 15 more each time.
    expect(attempts).toEqual([1, 3, 8, 18, 33, 48, 63])
    expect(manager.getState()).toBe(RE_CONNECT)

    connectDevice.mockRestore()
    await pass(8000)
    driver.drop()
    // One second is enough only if the success has set the count back; otherwise the wait would be
    // 15 s.
    await pass(1000)
    expect([manager.getState(), driver.calls]).toEqual([CONNECTED, ['connect AA', 'connect AA']])
  })

  it('connects at once when asked, and drops the timer', async () => {
    const { manager, driver } = await connected()
    driver.drop()
    await manager.connect(T1)
    await pass(60_000)
    expect(driver.calls).toEqual(['connect AA'])
  })

  it('rests while Bluetooth is off, whatever becomes of the attempt under way', async () => {
    const { manager, driver, states } = await connected()
    // The attempt starts at 1000 ms and fails at 1500 ms, after Bluetooth has gone off, so its
    // failure must not schedule another.
    vi.spyOn(driver, 'connectDevice').mockImplementationOnce(() => after(500).then(outOfReach))
    driver.drop()
    await pass(1000)
    driver.emit('bleState', false)
    await pass(60_000)
    expect(states).toEqual([RE_CONNECT, CONNECTING, WAITING])

    driver.emit('bleState', true)
    await pass()
    expect([manager.getState(), driver.calls]).toEqual([CONNECTED, ['connect AA']])
  })

  // The timer fires at 1000 ms and the attempt then takes 500: 500 falls in the wait, 1200 in the
  // middle of the attempt.
  it.each([500, 1200])('stays off when told to disconnect %i ms later', async (delay) => {
    const { manager, driver, drivers } = await connected()
    vi.spyOn(driver, 'connectDevice').mockImplementation(() => after(500))
    driver.drop()
    await pass(delay)
    await manager.disconnect()
    await pass(60_000)
    expect([manager.getState(), manager.getProfile(), drivers.length]).toEqual([WAITING, null, 1])
  })
})

describe('disconnecting', () => {
  it('goes through every step though each fails', async () => {
    const fail = () => Promise.reject(new Error('stuck'))
    const { manager, destroyAdapter } = await connected({ beforeDisconnect: fail, close: fail, destroy: fail })
    destroyAdapter.mockImplementation(fail)
    const logged = vi.spyOn(bluetoothLogger, 'error')
    // Two calls share one tear-down, so four messages are logged and not eight.
    await Promise.all([manager.disconnect(), manager.disconnect()])
    expect(logged.mock.calls.map(([text]) => text)).toEqual(['主动断开前清理设备失败', '主动断开设备失败', '销毁设备 Manager 失败', '销毁蓝牙适配器失败'])
    expect(manager.getState()).toBe(WAITING)
  })

  it('gives up on a step that never ends, so that the next watch can connect', async () => {
    const { manager, driver } = await connected({ close: () => new Promise(() => {}) })
    void manager.disconnect()
    void manager.connect(X3)
    // `close` is the step that hangs; at its limit of 20,000 ms `destroy` runs and X3 gets its
    // turn.
    await pass(20_000)
    expect([driver.calls.at(-1), manager.getState(), manager.getProfile()]).toEqual(['destroy active-disconnect', CONNECTED, X3])
  })

  it('leaves the adapter open for a driver that does not use it', async () => {
    const { manager, destroyAdapter } = await connected({ usesSharedAdapter: false })
    await manager.disconnect()
    expect(destroyAdapter).not.toHaveBeenCalled()
  })

  it('frees whoever waits for an attempt that the driver never settles', async () => {
    const { manager } = bench({ connectDevice: () => new Promise(() => {}) })
    const attempt = failureOf(manager.connect(T1))
    // Lets the attempt reach `connectDevice`; without it, the disconnect would come while the
    // driver is still being fetched.
    await pass()
    await manager.disconnect()
    expect(await attempt).toBe('连接会话已失效')
  })

  it('makes no link with a driver that is ready only then', async () => {
    const { manager, drivers } = bench()
    const attempt = failureOf(manager.connect(T1))
    await manager.disconnect()
    expect([await attempt, drivers.flatMap(driver => driver.calls).filter(call => call.startsWith('connect'))]).toEqual(['连接会话已失效', []])
  })

  it('keeps the link when the driver refuses', async () => {
    const { manager, driver, states } = await connected({ assertCanDisconnect: () => Promise.reject(new Error('保护期')) })
    // The first call is refused. The second wants the watch that is still linked and gets the old
    // result; the third needs the disconnect and gets the refusal.
    const outcomes = [manager.disconnect(), manager.connect(T1), manager.connect(X3)].map(failureOf)
    expect(await Promise.all(outcomes)).toEqual(['保护期', 'resolved', '保护期'])
    await expect(manager.getManager(X3)).rejects.toThrow('保护期')
    expect([driver.calls, states]).toEqual([[], []])
  })

  it('hands out no driver meanwhile, and connects afterwards with a fresh one', async () => {
    const { manager, drivers } = await connected({ close: () => after(1000) })
    void manager.disconnect()
    await expect(manager.getManager(T1)).rejects.toThrow('设备正在断开连接')
    void manager.connect(T1)
    await pass(1000)
    expect([manager.getState(), drivers[1].calls]).toEqual([CONNECTED, ['connect AA']])
  })

  it.each([
    ['hide, show, hide', (manager: WatchConnectionManager) => Promise.all([manager.disconnect(), manager.connect(T1)])],
    ['a switch and a sign-out', (manager: WatchConnectionManager) => manager.connect(X3)],
  ])('ends disconnected after %s', async (_, begin) => {
    const { manager, drivers } = await connected({ close: () => after(1000) })
    const overtaken = failureOf(begin(manager))
    await pass(500)
    // Comes at 500 ms of the 1000 that `close` takes and joins the running disconnect. It raises
    // the request count, so the connect waiting since the start is rejected and no second driver
    // is built.
    void manager.disconnect()
    await pass(60_000)
    expect([await overtaken, manager.getState(), drivers.length]).toEqual(['连接会话已失效', WAITING, 1])
  })

  it('is not undone by Bluetooth coming on at that moment', async () => {
    const { manager, driver } = await connected()
    driver.emit('bleState', false)
    void manager.disconnect()
    // The listeners are still attached here, as the disconnect has yet to run its first step; the
    // check of `disconnecting` keeps this event from queuing a connect.
    driver.emit('bleState', true)
    await pass(60_000)
    expect(manager.getState()).toBe(WAITING)
  })
})

describe('getManager', () => {
  it('builds one driver at a time, each after the end of the one before', async () => {
    const { manager, drivers } = bench({ close: () => after(1000) })
    // The second and fourth requests reuse what the one before them built; the third waits 1000 ms
    // for T1 to close, hence one driver at 999.
    const asked = Promise.all([T1, T1, X3, X3].map(kind => manager.getManager(kind)))
    await pass(999)
    expect(drivers).toHaveLength(1)
    await pass(1)
    expect((await asked).map(driver => drivers.indexOf(driver as FakeDriver))).toEqual([0, 0, 1, 1])
    expect(drivers[0].calls).toEqual(['beforeDisconnect switch-manager', 'destroy switch-manager'])
  })

  it('refuses an incomplete request and an incomplete driver', async () => {
    const { manager } = bench({ close: undefined })
    await expect(manager.getManager({ watchType: 0, deviceType: '' })).rejects.toThrow('设备管理器参数不完整')
    await expect(manager.getManager(T1)).rejects.toThrow('设备管理器未实现统一连接契约')
  })
})
