import type { WatchConnectRequest } from '@/domain/watch/connectState'
import { bluetoothLogger } from '@/bluetooth/logger'
import { isClearingOwed, oweClearing } from '@/bluetooth/owedClearings'
import { clearWatchHistoryData, connectWatch, disconnectWatch, objectionToWatch, pendingUnbinding } from '@/bluetooth/runtime'
import { emitAppEvent, onAppEvent } from '@/events'
import { useUserStore } from '@/store/modules/user'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { isLogin } from '@/utils/session'
import { isAndroid } from '@/utils/tools/system'

let runningTask: Promise<void> | undefined
/** The source of a binding that the running task may not know of. It gets a run of its own. */
let lateBinding: string | undefined
/** The app was hidden, or its user changed, after the last request. */
let isCalledOff = false
/** How many pages have the phone's Bluetooth to themselves. */
let reservations = 0
let stopListening: (() => void) | undefined
/** The user has asked for the watch himself, in one of the requests that the running task answers. */
let hasTapped = false

/** The app asks for the watch at every return, and its owner is not to read this each time. */
function tellObjection(objection: string) {
  if (objection === appCache.get('told-objection') && !hasTapped)
    return
  appCache.set('told-objection', objection)
  uni.showModal({ title: '温馨提醒', content: `${objection}，请使用${isAndroid() ? '其他' : ' Android '}设备连接`, showCancel: false, confirmText: '确定' })
}

/** The Bluetooth watch that the back end has on record now, when it may be connected. */
async function watchToConnect(source: string) {
  if (!isLogin())
    return void bluetoothLogger.log('跳过手表蓝牙连接：用户未登录', { source })
  try {
    await useUserStore().getUserSettings({ loading: false })
  }
  catch (failure) {
    return void bluetoothLogger.error('刷新手表绑定信息失败', { source, error: failure })
  }

  const { bluetooth: deviceId, deviceType, watchType } = appCache.get('user-info') || {}
  if (watchType !== 0 || !deviceType || !deviceId)
    return void bluetoothLogger.log('跳过手表蓝牙连接：未绑定有效蓝牙手表', { source, watchType, deviceType, deviceId })
  const objection = await objectionToWatch(deviceType).catch(() => '')
  if (objection) {
    tellObjection(objection)
    return void bluetoothLogger.log(`跳过手表蓝牙连接：${objection}`, { source, deviceType })
  }
  if (useWatchStatusStore().isupgrade)
    return void bluetoothLogger.log('跳过手表蓝牙连接：OTA 升级中', { source })
  if (isCalledOff)
    return void bluetoothLogger.log('跳过手表蓝牙连接：应用已进入后台', { source })
  if (reservations)
    return void bluetoothLogger.log('跳过手表蓝牙连接：其他设备正在使用蓝牙', { source })
  return { deviceId, deviceType, watchType }
}

/** Logs its failures and never rejects. */
async function connectBoundWatch({ source }: { source: string }) {
  const unbinding = pendingUnbinding()
  if (unbinding)
    await unbinding
  const watch = await watchToConnect(source)
  if (!watch)
    return
  const context = { source, deviceType: watch.deviceType, deviceId: watch.deviceId }
  bluetoothLogger.setContext(watch).log('开始连接手表蓝牙', context)
  try {
    await connectWatch()
  }
  catch (error) {
    return void bluetoothLogger.error(`手表蓝牙连接失败：${(error as Error | undefined)?.message || '未知错误'}`, { ...context, error })
  }
  // A new link clears by itself, but this one may have been up already. The driver logs how it went.
  if (isClearingOwed(watch.deviceId))
    await clearWatchHistoryData().catch(() => {})
}

async function runTask(firstSource: string) {
  try {
    for (let source: string | undefined = firstSource; source; source = lateBinding) {
      lateBinding = undefined
      await connectBoundWatch({ source })
    }
  }
  finally {
    runningTask = undefined
    hasTapped = false
  }
}

/** One connection task runs at a time: a further request joins it. */
export function requestWatchConnect(request?: WatchConnectRequest) {
  const source = request?.source || 'unknown'
  isCalledOff = false
  hasTapped ||= !!request?.isTap
  if (request?.clearHistoryAfterConnect === true) {
    oweClearing(request.deviceId)
    lateBinding = source
  }
  if (runningTask)
    bluetoothLogger.log('手表蓝牙连接任务执行中，合并本次触发', { source })
  return runningTask ??= runTask(source)
}

/** Stops a task that is still waiting for the back end. */
export function callOffWatchConnect() {
  isCalledOff = true
}

/** For a page that measures with another device: no watch is connected until it calls the returned function, which asks for the watch again. */
export function reserveBluetooth(source: string) {
  reservations++
  return () => {
    reservations--
    if (!isCalledOff)
      emitAppEvent('watch-bluetooth-connect', { source })
  }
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
