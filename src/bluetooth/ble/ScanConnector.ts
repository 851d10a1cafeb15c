/*
 * Connects a device that the caller knows by its MAC address, while the manager needs the id under
 * which the phone knows it. `connect` merges the profile into the kept request and then takes one
 * of three ways: the address as it is when there is no system name, a cached id, or a scan. The
 * scan is one promise driven by four manager events; a match stores the id and connects, and a
 * failure rejects. A direct connection that fails with certain codes drops the cached id, so that
 * the next call scans again.
 */
import type { BleManager } from './BleManager'
import type { BleConnectionProfile, BleConnectResult, ScannedBleDevice } from './types'
import { appCache } from '@/utils/cache'
import { systemName } from '@/utils/tools/system'
import { bluetoothLogger } from '../logger'
import { getMacFromAdvertisement } from './advertisement'
import { bleCodeOf, BleError, BleErrorCode } from './errors'
import { normalizeProfile } from './profile'

const SYSTEM_LABELS = { ios: 'iOS 系统', android: 'Android 系统', harmony: '鸿蒙系统' }
const BLUETOOTH_OFF = 20002
const { ADAPTER_NOT_INIT, CONNECTION_FAIL, INITIALIZATION_FAIL, INVALID_DATA, NO_CONNECTION, SCAN_RESULT_FORMAT_FAILED, SCAN_START_FAILED, SCAN_STOP_FAILED, SCAN_TIMEOUT } = BleErrorCode
/**
 * An `error` event with another code leaves the scan running: CONNECTION_FAIL (10003), for
 * example, is not listed. The type is `unknown[]` so that `includes` accepts a code that may be
 * undefined.
 */
const ENDS_THE_SEARCH: unknown[] = [ADAPTER_NOT_INIT, 20001, BLUETOOTH_OFF, INITIALIZATION_FAIL, SCAN_START_FAILED, SCAN_STOP_FAILED, SCAN_RESULT_FORMAT_FAILED, SCAN_TIMEOUT]

const cacheKey = (mac: string) => `device_mac_${mac}` as const

/** Connects a device by its MAC address: the phone's own id for it is found by a scan once, and then kept. */
export class ScanConnector {
  /**
   * Settings carry over from call to call: a field that a later profile leaves out keeps its
   * earlier value, but one present as `undefined` overwrites it. Reconnecting stays off until a
   * profile turns it on.
   */
  private request: BleConnectionProfile = normalizeProfile({ autoReconnect: false })

  constructor(private readonly manager: BleManager) {}

  async connect(profile: BleConnectionProfile) {
    // The local copy keeps this call's settings for the connect after the scan, even if another
    // call has replaced the field by then.
    const request = this.request = { ...this.request, ...profile }
    const mac = profile.deviceId ?? ''
    // The order in the spread matters: `request.deviceId` holds the MAC address, and the argument
    // must replace it. All three ways go through here, so they share the handling of failures.
    const connectTo = (deviceId: string) => this.manager.connectBleDevice({ ...request, deviceId }).catch(error => this.forgetBadId(mac, error))
    const system = systemName()
    if (!system) {
      bluetoothLogger.log('默认直接连接蓝牙设备')
      return connectTo(mac)
    }
    const cachedDeviceId = appCache.get(cacheKey(mac))
    if (cachedDeviceId) {
      bluetoothLogger.log(`${SYSTEM_LABELS[system]}，使用缓存 deviceId 直连`, { hadCache: true, cachedDeviceId })
      return connectTo(cachedDeviceId)
    }
    bluetoothLogger.log(`${SYSTEM_LABELS[system]}，${system === 'harmony' ? '缓存无效' : '无缓存'}，先扫描再连`)
    bluetoothLogger.log('开始扫描目标蓝牙设备', { targetDeviceId: mac, timeout: request.timeout, scanSource: 'common-ble' })
    // Only Android is matched by the system's device id; on the others the address is read from
    // the advertisement.
    return this.scanThenConnect(mac, system === 'android', connectTo)
  }

  /**
   * Rethrows in every case, hence `never`: the caller still sees the failure. Other codes, such as
   * CONNECT_TIMEOUT (20202), leave the cached id in place, since they don't show that the id is
   * bad.
   */
  private forgetBadId(businessDeviceId: string, error: unknown): never {
    const errorCode = bleCodeOf(error)
    if (errorCode === CONNECTION_FAIL || errorCode === INVALID_DATA) {
      appCache.remove(cacheKey(businessDeviceId))
      bluetoothLogger.error('蓝牙直连失败，已清除系统设备标识缓存', { businessDeviceId, errorCode })
    }
    throw error
  }

  private scanThenConnect(mac: string, showsMac: boolean, connectTo: (deviceId: string) => Promise<BleConnectResult>) {
    const { manager } = this
    const startedAt = Date.now()
    let scannedDeviceCount = 0
    let scanning = true
    const progress = () => ({ durationMs: Date.now() - startedAt, scannedDeviceCount })

    return new Promise<BleConnectResult>((resolve, reject) => {
      function onDevice(device: ScannedBleDevice) {
        scannedDeviceCount++
        const { name, deviceId } = device
        const macId = getMacFromAdvertisement(device)
        // The comparison is exact, letter case included. An address built from manufacturer data
        // is upper case with colons.
        if ((showsMac ? deviceId : macId) !== mac)
          return
        bluetoothLogger.success(`扫描命中目标设备(${showsMac ? 'Android' : 'iOS/Harmony'})`, { name, macId, deviceId, ...progress() })
        appCache.set(cacheKey(macId), deviceId)
        endScan('target-found')
        // In the same turn, so that there is no moment at which a disconnect finds nothing to call off.
        resolve(connectTo(deviceId))
      }

      function fail(error: unknown) {
        // A start that is refused after the search has ended must not log or stop a second time.
        if (!scanning)
          return
        bluetoothLogger.error('先扫后连流程终止', { error, ...progress() })
        endScan('scan-finished')
        reject(error)
      }

      const onError = (error: BleError) => ENDS_THE_SEARCH.includes(bleCodeOf(error)) && fail(error)
      const onAdapterState = (available: boolean) => available || fail(new BleError(BLUETOOTH_OFF, 'connect', { message: '蓝牙未开启，请先开启蓝牙' }))
      // Otherwise the caller would wait for ever, and a later scan would connect a watch that is no longer wanted.
      const onCancelled = () => fail(new BleError(NO_CONNECTION, 'connect'))

      function switchListeners(change: 'on' | 'off') {
        manager[change]('bleDevice', onDevice)
        manager[change]('error', onError)
        manager[change]('bleState', onAdapterState)
        manager[change]('bleScanCancelled', onCancelled)
      }

      function endScan(stopReason: string) {
        // The flag and the listeners go first, because the stop below may raise
        // `bleScanCancelled`, which would reject the promise before a found device could resolve
        // it.
        scanning = false
        switchListeners('off')
        // Not awaited: a stop that fails is only logged and changes nothing about the outcome.
        manager.stopBleScan().catch(error => bluetoothLogger.warn('停止扫连阶段蓝牙扫描失败', { stopReason, ...progress(), error }))
      }

      // Before the start, so that no event raised while the scan is starting is missed.
      switchListeners('on')
      manager.startBleScan().catch(fail)
    })
  }
}
