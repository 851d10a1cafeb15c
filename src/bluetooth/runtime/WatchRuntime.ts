import type { Ending, WatchConnectParams, WatchKind } from '../driver/contract'
import type { EcgSessionHandlers } from '../driver/ecg'
import type { WatchReportOptions } from '@/domain/watch/uploads'
import { WatchConnectState } from '@/domain/watch/connectState'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'
import { UNBIND_REASON } from '../driver/contract'
import { bluetoothLogger } from '../logger'
import { createReportError, normalizeReportError, ReportErrorCode } from '../report'
import { watchConnectionManager } from './connection'
import { objectionTo } from './objectionTo'
import { WatchManagerError } from './WatchManagerError'

/** The upgrade disconnects the watch and makes a link of its own. */
const OTA_METHODS = ['startOta', 'stopOta']
const DISCONNECT_REASON = 'runtime-disconnect'

const cachedUser = () => appCache.get('user-info') || undefined

/** The driver, also without a link; null when no watch is bound or none can be built. Never rejects. */
async function ensureManager(kind: Partial<WatchKind> = {}) {
  const profile = watchConnectionManager.getProfile()
  const watchType = kind.watchType ?? profile?.watchType ?? cachedUser()?.watchType ?? -1
  const deviceType = kind.deviceType || profile?.deviceType || cachedUser()?.deviceType
  if (watchType === -1 || !deviceType)
    return null
  return watchConnectionManager.getManager({ watchType, deviceType }).catch((error) => {
    bluetoothLogger.error('ensureManager失败', { error })
    return null
  })
}

/** Tells the user why when it gives null. */
async function getConnectedManager(kind?: Partial<WatchKind>) {
  const state = watchConnectionManager.getState()
  if (state !== WatchConnectState.CONNECTED) {
    toast(state !== WatchConnectState.WAITING || useWatchStatusStore().isScanning ? '蓝牙连接中，请稍候' : '请先连接设备')
    return null
  }
  const driver = await ensureManager(kind)
  if (!driver)
    toast('设备未准备就绪，请稍后重试')
  return driver
}

/** What the caller leaves out is taken from the user's bound watch. */
async function connect(params: Partial<WatchConnectParams> = {}) {
  const user = cachedUser()
  const deviceId = params.deviceId || user?.bluetooth
  const watchType = params.watchType ?? user?.watchType
  const deviceType = params.deviceType || user?.deviceType
  if (!deviceId || watchType !== 0 || !deviceType)
    throw new Error('蓝牙手表连接参数不完整')

  bluetoothLogger.setContext({ userId: storage.get('userId') || user?.id || '', deviceId, deviceType, watchType })
  useWatchStatusStore().updateStatus({ deviceType })
  return watchConnectionManager.connect({
    deviceId,
    watchType,
    deviceType,
    deviceName: params.deviceName || user?.watchName || undefined,
    uuid: params.uuid || user?.imei || undefined,
    isPairing: params.isPairing ?? false,
  })
}

async function disconnect({ reason = DISCONNECT_REASON }: Ending = {}) {
  const status = useWatchStatusStore()
  if (status.isupgrade)
    return void bluetoothLogger.log('OTA 升级中，保持 OTA 蓝牙连接')
  const startedAt = Date.now()
  try {
    await watchConnectionManager.disconnect({ reason })
  }
  catch (error) {
    bluetoothLogger.error('蓝牙连接断开失败', { error })
    throw error
  }
  bluetoothLogger.success('蓝牙连接断开成功', { reason, durationMs: Date.now() - startedAt })
  // The back end tells a 4G watch's battery, whatever becomes of the phone's Bluetooth.
  status.updateStatus({ deviceType: '', ...cachedUser()?.watchType !== 1 && { powerLevel: 0 } })
  bluetoothLogger.clearContext(['deviceId', 'deviceType', 'watchType', 'isPairing'])
}

async function ecgDriver() {
  const driver = await getConnectedManager()
  if (!driver?.subscribeEcg || !driver.startEcg)
    throw new Error('ECG_NOT_SUPPORTED')
  return driver
}

async function reportData(options?: WatchReportOptions) {
  const driver = await getConnectedManager().catch(error => Promise.reject(normalizeReportError(error)))
  if (!driver?.reportData)
    throw createReportError(ReportErrorCode.REPORT_NOT_SUPPORTED)
  return driver.reportData(options)
}

/** Disconnects also when the watch could not be told. */
async function unbindDevice({ deviceId, boundWatch }: { deviceId: string, boundWatch?: Partial<WatchKind> }) {
  // A reset must not come in between the parts of a new firmware.
  if (useWatchStatusStore().isupgrade)
    return void bluetoothLogger.log('OTA 升级中，解绑时不重置设备', { deviceId })
  try {
    await (await ensureManager(watchConnectionManager.getProfile() ?? boundWatch))?.unbindDevice?.(deviceId)
  }
  catch (error) {
    bluetoothLogger.error('解绑前获取设备管理器失败', { error, deviceId })
  }
  await disconnect({ reason: UNBIND_REASON })
}

async function invoke({ method, params }: { method: string, params?: unknown }): Promise<unknown> {
  const isOta = OTA_METHODS.includes(method)
  const driver = await (isOta ? ensureManager() : getConnectedManager())
  if (!driver)
    throw new WatchManagerError(isOta ? 'WATCH_MANAGER_UNAVAILABLE' : 'WATCH_NOT_CONNECTED')

  const operation: unknown = Reflect.get(driver, method)
  if (typeof operation !== 'function') {
    const error = new Error(`设备 Manager 未注册方法：${method}`)
    bluetoothLogger.error('设备 Manager 方法调用失败', { method, error })
    throw error
  }
  try {
    return await operation.apply(driver, params === undefined ? [] : [params])
  }
  catch (error) {
    bluetoothLogger.error('设备Manager方法执行异常', { method, error })
    throw error
  }
}

/** The one door to the watch. The rest of the app gets it from `loadWatchRuntime`, so that the web starts without the drivers. */
export const WatchRuntime = {
  objectionTo,
  ensureManager,
  getConnectedManager,
  connect,
  disconnect,
  clearHistoryData: async () => (await ensureManager())?.clearIfOwed?.(),
  subscribeEcg: async (handlers: EcgSessionHandlers) => (await ecgDriver()).subscribeEcg!(handlers),
  startEcg: async () => (await ecgDriver()).startEcg!(),
  // These two need no link: they also clean up after a lost one.
  stopEcg: async () => (await ensureManager())?.stopEcg?.(),
  teardownEcg: async () => (await ensureManager())?.teardownEcg?.(),
  reportData,
  abortReport: async (reason?: string) => await (await ensureManager())?.abortReport?.(reason) ?? false,
  unbindDevice,
  invoke,
}
