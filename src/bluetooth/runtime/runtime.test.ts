/*
 * Tests the functions that the rest of the app calls, from loading the runtime to connecting,
 * calling a driver by name and unbinding. A fake driver takes the place of the real one under the
 * model T1, while the status store, the cache and the log are the app's own. The variable `driver`
 * is set by the fake's constructor, so it holds the latest instance and is of use only once a call
 * has made the runtime build one.
 */
import type { WatchManager } from '../driver/contract'
import type { UserProfile } from '@/domain/account/user'
import { beforeEach, describe, expect, expectTypeOf, it, vi } from 'vitest'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { FATHER, personById } from '~demo/server/data/people'
import { FakeDriver } from '~tests/unit/fakeDriver'
import { toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { callWatchRuntime, connectWatch, disconnectWatch, loadWatchRuntime, reportWatchData, startWatchEcg, teardownWatchEcg, unbindWatchDevice, watchInvoker } from '.'
import { refuseOta } from '../driver/ota'
import { bluetoothLogger } from '../logger'
import { watchManagerByDeviceType } from './drivers'
import * as code from './fetchRuntime'

let driver: SettingsDriver & Partial<WatchManager>

class SettingsDriver extends FakeDriver {
  /**
   * Stands for a driver without firmware upgrades: the call gives false and reports the reason to
   * `onFail`.
   */
  startOta = refuseOta

  constructor() {
    super()
    // eslint-disable-next-line ts/no-this-alias
    driver = this
  }

  /**
   * Puts the model in its answer, which shows that `createConnector` has set `deviceType` on the
   * instance.
   */
  async setStepTarget({ steps }: { steps: number }) {
    return `${this.deviceType}: ${steps}`
  }

  /**
   * Tells a call without parameters from one with `null`, which a single named parameter could
   * not.
   */
  async countArguments(...args: unknown[]) {
    return args.length
  }
}

const invoke = watchInvoker<SettingsDriver>()
/**
 * Merges into the cached user, so a test must be signed in before it calls this.
 */
const rebind = (changes: object) => appCache.set('user-info', { ...appCache.get('user-info') as UserProfile, ...changes })

// Has to run before the tests that load the runtime: once a load has succeeded, its promise is
// kept and `fetchRuntime` is not called again.
it('tells the user when the runtime can’t be loaded, and tries again', async () => {
  vi.spyOn(code, 'fetchRuntime').mockRejectedValueOnce(new Error('offline'))
  await expect(connectWatch()).rejects.toThrow('offline')
  expect(toastTexts()).toEqual(['蓝牙功能加载失败，请稍后再试'])
  const loading = loadWatchRuntime()
  // Compares the promises themselves: callers that come during a load share it.
  expect(loadWatchRuntime()).toBe(loading)
  await loading
})

describe('with a bound watch', () => {
  beforeEach(() => {
    signInAs(FATHER)
    // Replaced before the connection, because the class is looked up when the driver is built.
    watchManagerByDeviceType.T1 = SettingsDriver
  })

  it('shows the watch in the status and the log from the connection to its end', async () => {
    const status = useWatchStatusStore()
    const { bluetooth } = personById(FATHER)
    await connectWatch()
    expect(driver.calls).toEqual([`connect ${bluetooth}`])
    expect(status).toMatchObject({ isConnected: true, getConnectStatusDesc: '已连接', curMacId: bluetooth, deviceType: 'T1' })
    expect(bluetoothLogger.log().context.common).toEqual({ userId: FATHER, deviceId: bluetooth, deviceType: 'T1', watchType: 0 })

    // Gives the disconnect something to clear; both values would otherwise prove nothing below.
    status.updateStatus({ powerLevel: 80, isScanning: true })
    await disconnectWatch()
    expect(status).toMatchObject({ isConnected: false, curMacId: '', deviceType: '', powerLevel: 0, isScanning: false })
    expect(bluetoothLogger.log().context.common).toEqual({ userId: FATHER })
  })

  // Counterpart of the test above, where the disconnect sets the battery from 80 to 0: with
  // `watchType` 1 the 64 must survive.
  it('leaves the battery of a 4G watch alone, which the back end has told', async () => {
    rebind({ watchType: 1, deviceType: 'ZE12', bluetooth: null })
    useWatchStatusStore().updateStatus({ powerLevel: 64 })
    await disconnectWatch()
    expect(useWatchStatusStore().powerLevel).toBe(64)
  })

  it('shows it again when the app is back before the disconnect has ended', async () => {
    await connectWatch()
    // Both calls start at once, so the connection has to wait for the disconnect, which empties
    // the log's context. The context is complete again only because `syncState` sets it on
    // CONNECTING.
    await Promise.all([disconnectWatch(), connectWatch()])
    expect(useWatchStatusStore()).toMatchObject({ isConnected: true, deviceType: 'T1' })
    expect(bluetoothLogger.log().context.common).toMatchObject({ deviceId: personById(FATHER).bluetooth, deviceType: 'T1' })
  })

  // The first two cases are stopped before a driver is sought, hence not with the error for an
  // unsupported type from `createConnector`. Z9 passes that check and fails in the driver table.
  it.each([
    [{ watchType: 1 }, '蓝牙手表连接参数不完整'],
    [{ bluetooth: null }, '蓝牙手表连接参数不完整'],
    [{ deviceType: 'Z9' }, '未找到设备管理器：Z9'],
  ])('fails quietly to connect with %j', async (changes, message) => {
    rebind(changes)
    await expect(connectWatch()).rejects.toThrow(message)
    expect([toastTexts(), useWatchStatusStore().getConnectStatusDesc]).toEqual([[], '未连接'])
  })

  it('leaves the watch to a firmware upgrade', async () => {
    await connectWatch()
    // Set after connecting. From here on, both the disconnect and the unbinding must resolve
    // without touching the link.
    useWatchStatusStore().isupgrade = true
    driver.unbindDevice = vi.fn()
    await disconnectWatch()
    await unbindWatchDevice('AA')
    expect(useWatchStatusStore()).toMatchObject({ isConnected: true, deviceType: 'T1' })
    expect(driver.unbindDevice).not.toHaveBeenCalled()
  })

  it('calls a driver’s methods by name', async () => {
    await connectWatch()
    const result = await invoke({ method: 'setStepTarget', params: { steps: 8000 } })
    expectTypeOf(result).toBeString()
    expect(result).toBe('T1: 8000')
    // `null` is handed on as an argument and counts as 1; parameters left out are not passed at
    // all and count as 0.
    expect([await invoke({ method: 'countArguments' }), await invoke({ method: 'countArguments', params: null })]).toEqual([0, 1])
    // @ts-expect-error -- The parameters are missing.
    await expect(invoke({ method: 'setStepTarget' })).rejects.toThrow(TypeError)
    // @ts-expect-error -- The driver has no such method.
    await expect(invoke({ method: 'getOsaStatus' })).rejects.toThrow('设备 Manager 未注册方法：getOsaStatus')
    // An empty name is refused before the runtime is asked; the casts only get it past the type
    // check.
    await expect(invoke({ method: '' as never } as never)).rejects.toThrow('设备 Manager 方法名不能为空')
    await expect(callWatchRuntime('fly' as 'disconnect')).rejects.toThrow('WatchRuntime 未注册方法：fly')
  })

  it('says why a page can’t reach the watch', async () => {
    // Nothing has been connected yet, so this call accounts for the first toast; the two after the
    // drop account for the others.
    await expect(invoke({ method: 'countArguments' })).rejects.toMatchObject({ code: 'WATCH_NOT_CONNECTED', isUserNotified: true })
    await connectWatch()
    driver.drop()
    await expect(startWatchEcg()).rejects.toThrow('ECG_NOT_SUPPORTED')
    await expect(reportWatchData()).rejects.toMatchObject({ name: 'ReportError', code: 30110 })
    expect(toastTexts()).toEqual(['请先连接设备', '蓝牙连接中，请稍候', '蓝牙连接中，请稍候'])
  })

  it('reaches the driver without a link for an upgrade and for the end of an ECG', async () => {
    const onFail = vi.fn()
    // No connection comes first: this call itself must make the runtime build the driver that is
    // given a `teardownEcg` below.
    expect(await invoke({ method: 'startOta', params: { onFail } })).toBe(false)
    expect(onFail).toHaveBeenCalledWith(expect.objectContaining({ code: 'OTA_DEVICE_UNSUPPORTED' }))
    driver.teardownEcg = vi.fn()
    await teardownWatchEcg()
    expect(driver.teardownEcg).toHaveBeenCalledOnce()
    expect(await callWatchRuntime('abortReport')).toBe(false)

    // Now no driver fits the bound watch. The error says that the user has not been told, so that
    // is left to the caller.
    rebind({ watchType: 1 })
    await expect(invoke({ method: 'startOta' })).rejects.toMatchObject({ code: 'WATCH_MANAGER_UNAVAILABLE', isUserNotified: false })
    expect(toastTexts()).toEqual([])
  })

  it('unbinds the watch that is linked, and disconnects though that fails', async () => {
    await connectWatch()
    // The account has already forgotten the watch, so the driver can only be found through the
    // link.
    rebind({ watchType: -1, deviceType: null })
    driver.unbindDevice = vi.fn().mockRejectedValue(new Error('timeout'))
    // Resolves although the driver rejects; the link is closed all the same, as the last line
    // shows.
    await unbindWatchDevice('AA')
    expect(driver.unbindDevice).toHaveBeenCalledWith('AA')
    expect(driver.calls).toContain('destroy unbind-device')
  })

  it('shows a scan for the watch as searching', () => {
    const status = useWatchStatusStore()
    // Mocked on the prototype because the instance is only made while connecting.
    vi.spyOn(SettingsDriver.prototype, 'connectDevice').mockImplementation(async () => {
      expect(status.getConnectStatusDesc).toBe('连接中')
      status.isScanning = true
      expect(status.getConnectStatusDesc).toBe('搜索中')
    })
    // Returned so that the test waits for the checks inside the mock.
    return connectWatch()
  })
})
