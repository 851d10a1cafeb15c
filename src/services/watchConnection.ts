import type { WatchConnectRequest } from '@/domain/watch/connectState'
import { bluetoothLogger } from '@/bluetooth/logger'
import { clearWatchHistoryData, connectWatch, disconnectWatch } from '@/bluetooth/runtime'
import { onAppEvent } from '@/events'
import { useUserStore } from '@/store/modules/user'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { isLogin } from '@/utils/session'

let runningTask: Promise<void> | undefined
/** The request for a clearing that is still to be done. */
let clearing: { source: string } | undefined
/** The app was hidden, or its user changed, after the last request. */
let isCalledOff = false
let stopListening: (() => void) | undefined

/** The Bluetooth watch that the back end has on record now, when it may be connected. */
async function watchToConnect(source: string) {
  if (!isLogin())
    return void bluetoothLogger.log('跳过手表蓝牙连接：用户未登录', { source })
  try {
    await useUserStore().getUserSettings()
  }
  catch (failure) {
    return void bluetoothLogger.error('刷新手表绑定信息失败', { source, error: failure })
  }

  const { bluetooth: deviceId, deviceType, watchType } = appCache.get('user-info') || {}
  if (watchType !== 0 || !deviceType || !deviceId)
    return void bluetoothLogger.log('跳过手表蓝牙连接：未绑定有效蓝牙手表', { source, watchType, deviceType, deviceId })
  if (useWatchStatusStore().isupgrade)
    return void bluetoothLogger.log('跳过手表蓝牙连接：OTA 升级中', { source })
  // A clearing can't wait: the next connection would report a former wearer's readings.
  if (isCalledOff && !clearing)
    return void bluetoothLogger.log('跳过手表蓝牙连接：应用已进入后台', { source })
  return { deviceId, deviceType, watchType }
}

async function clearHistory(source: string) {
  clearing = undefined
  try {
    await clearWatchHistoryData()
    bluetoothLogger.success('绑表后的设备历史数据清理完成', { source })
  }
  catch (error) {
    bluetoothLogger.error('绑表后的设备历史数据清理失败', { source, error })
  }
}

/** Logs its failures and never rejects. */
async function connectBoundWatch({ source }: { source: string }) {
  const watch = await watchToConnect(source)
  if (!watch)
    return
  const context = { source, deviceType: watch.deviceType, deviceId: watch.deviceId }
  bluetoothLogger.setContext(watch).log('开始连接手表蓝牙', context)
  const isOnlyForClearing = isCalledOff
  try {
    await connectWatch()
    if (clearing)
      await clearHistory(source)
  }
  catch (error) {
    bluetoothLogger.error(`手表蓝牙连接失败：${(error as Error | undefined)?.message || '未知错误'}`, { ...context, error })
  }
  if (isOnlyForClearing && isCalledOff)
    leaveWatch()
}

const hasNewClearing = (known: typeof clearing) => !!clearing && clearing !== known

async function runTask(source: string) {
  try {
    let knownAtStart
    // A request for a clearing that came too late for one run gets another.
    do {
      knownAtStart = clearing
      await connectBoundWatch({ source: knownAtStart?.source ?? source })
    } while (hasNewClearing(knownAtStart))
  }
  finally {
    runningTask = undefined
    clearing = undefined
  }
}

/** One connection task runs at a time: a further request joins it. */
export function requestWatchConnect(request?: WatchConnectRequest) {
  const source = request?.source || 'unknown'
  isCalledOff = false
  if (request?.clearHistoryAfterConnect === true)
    clearing = { source }
  if (runningTask)
    bluetoothLogger.log('手表蓝牙连接任务执行中，合并本次触发', { source })
  return runningTask ??= runTask(source)
}

/** Stops a task that is still waiting for the back end. */
export function callOffWatchConnect() {
  isCalledOff = true
}

/** For the app's going to the background. */
export function leaveWatch() {
  callOffWatchConnect()
  disconnectWatch().catch(error => console.error('App Hide 断开蓝牙失败', error))
}

export function listenForWatchConnect() {
  stopListening?.()
  stopListening = onAppEvent('watch-bluetooth-connect', requestWatchConnect)
}
