/*
 * Holds the one connection manager that the app shares and joins it to the driver table, the
 * Bluetooth adapter, the status store and the log. The manager gets three callbacks: one builds a
 * driver, one closes the adapter, one takes the states. On its way to the store and the log, a
 * state is completed with the profile, which is read back from the same manager.
 */
import type { WatchKind } from '../driver/contract'
import { WatchConnectState } from '@/domain/watch/connectState'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { bleManager } from '../ble/BleManager'
import { bluetoothLogger } from '../logger'
import { forgetStranded } from '../strandedWatches'
import { watchManagerByDeviceType } from './drivers'
import { WatchConnectionManager } from './WatchConnectionManager'

function createConnector({ watchType, deviceType }: WatchKind) {
  // The type is checked before the table, so `{ watchType: 1, deviceType: 'T1' }` throws here
  // although T1 has a driver.
  if (watchType !== 0)
    throw new Error(`不支持的手表协议类型：${watchType}`)
  const Driver = watchManagerByDeviceType[deviceType]
  if (!Driver)
    throw new Error(`未找到设备管理器：${deviceType}`)
  // One class serves several models, so the instance has to be told which one it drives.
  return Object.assign(new Driver(), { deviceType })
}

async function destroyAdapter() {
  const startedAt = Date.now()
  try {
    await bleManager.closeBluetooth()
    bluetoothLogger.success('手表公共蓝牙适配器销毁成功', { durationMs: Date.now() - startedAt })
  }
  catch (error) {
    bluetoothLogger.error('手表公共蓝牙适配器销毁失败', { durationMs: Date.now() - startedAt, error })
    // Thrown on after logging, so that the manager also learns of the failure.
    throw error
  }
}

/**
 * `syncState` reads this constant, so it must not be called before the constructor has returned.
 */
export const watchConnectionManager: WatchConnectionManager = new WatchConnectionManager({
  createConnector,
  destroyAdapter,
  syncState,
})

function syncState(state: WatchConnectState) {
  // A watch that connects as usual has left its boot loader, and the note for its upgrade is
  // obsolete.
  if (state === WatchConnectState.CONNECTED)
    forgetStranded(watchConnectionManager.getProfile()?.deviceId ?? '')
  useWatchStatusStore().updateStatus({ connectStatus: state, ...watchShownIn(state) })
  // A disconnect that this connection had to wait for has taken the watch out of the log.
  if (state === WatchConnectState.CONNECTING) {
    const { deviceId, deviceType, watchType } = watchConnectionManager.getProfile() ?? {}
    bluetoothLogger.setContext({ deviceId, deviceType, watchType })
  }
}

function watchShownIn(state: WatchConnectState) {
  if (state === WatchConnectState.WAITING)
    return { curMacId: '', isScanning: false }
  // In other states nothing is returned, so the store keeps the address it has.
  if (state !== WatchConnectState.CONNECTING && state !== WatchConnectState.CONNECTED)
    return {}
  const profile = watchConnectionManager.getProfile()
  const { bluetooth, deviceType } = appCache.get('user-info') || {}
  return { curMacId: profile?.deviceId || bluetooth || '', deviceType: profile?.deviceType || deviceType || '' }
}
