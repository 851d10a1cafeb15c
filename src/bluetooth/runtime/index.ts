// All that the rest of the app knows of the watches. It holds no driver: those come with `loadWatchRuntime`.
import type { Ending, WatchConnectParams } from '../driver/contract'
import type { EcgSessionHandlers } from '../driver/ecg'
import type { AnyWatchManager } from './drivers'
import type { WatchInvoker } from './invoker'
import type { WatchRuntime } from './WatchRuntime'
import type { WatchReportOptions } from '@/domain/watch/uploads'
import { appCache } from '@/utils/cache'
import { toast } from '@/utils/toast'
import { bluetoothLogger } from '../logger'
import { fetchRuntime } from './fetchRuntime'

export { WatchManagerError } from './WatchManagerError'

type Runtime = typeof WatchRuntime

let loading: Promise<Runtime> | undefined

/** After a failure, the next call tries again. */
export function loadWatchRuntime() {
  return loading ??= fetchRuntime().catch((error) => {
    loading = undefined
    bluetoothLogger.error('WatchRuntime分包加载失败', { error })
    toast('蓝牙功能加载失败，请稍后再试')
    throw error
  })
}

function refuse(logText: string, method: unknown, error: Error): never {
  bluetoothLogger.error(logText, { method, error })
  throw error
}

export async function callWatchRuntime<Name extends keyof Runtime>(method: Name, ...[params]: Parameters<Runtime[Name]>): Promise<Awaited<ReturnType<Runtime[Name]>>> {
  const operation: unknown = (await loadWatchRuntime())[method]
  if (typeof operation !== 'function')
    refuse('WatchRuntime 方法调用失败', method, new Error(`WatchRuntime 未注册方法：${method}`))
  return operation(params)
}

async function invoke({ method, params }: { method?: string, params?: unknown } = {}) {
  if (!method)
    refuse('设备Manager方法参数无效', method, new TypeError('设备 Manager 方法名不能为空'))
  return callWatchRuntime('invoke', { method, params })
}

/** Calls a method of the connected watch's driver. Without a link it tells the user and throws a `WatchManagerError`. */
export const invokeWatchManager = invoke as WatchInvoker<AnyWatchManager>

/** `invokeWatchManager` with the records of one family, for a page that serves only that: `watchInvoker<T1WatchManager>()`. */
export const watchInvoker = <Driver>() => invoke as WatchInvoker<Driver>

/** Why such a watch can't be used on this phone, by its model code or advertised name; empty when it can. */
export const objectionToWatch = (watch: string) => callWatchRuntime('objectionTo', watch)
/** Without parameters, the user's bound watch. */
export const connectWatch = (params?: Partial<WatchConnectParams>) => callWatchRuntime('connect', params)

/** A runtime that no one has loaded holds no link, and a sign-out should not wait for it. */
export const disconnectWatch = (ending?: Ending) => loading ? callWatchRuntime('disconnect', ending) : Promise.resolve()

let unbinding: Promise<unknown> | undefined

export function unbindWatchDevice(deviceId: string) {
  // Read now: whoever unbinds a watch forgets it at once.
  const { watchType, deviceType } = appCache.get('user-info') || {}
  const call = callWatchRuntime('unbindDevice', { deviceId, boundWatch: { watchType, deviceType: deviceType ?? undefined } })
  unbinding = call.catch(() => {}).then(() => unbinding = undefined)
  return call
}

/** The unbinding that is under way. Its last step closes the link, also one that was asked for meanwhile. Never rejects. */
export const pendingUnbinding = () => unbinding

export const reportWatchData = (options?: WatchReportOptions) => callWatchRuntime('reportData', options)
export const clearWatchHistoryData = () => callWatchRuntime('clearHistoryData')
export const subscribeWatchEcg = (handlers: EcgSessionHandlers) => callWatchRuntime('subscribeEcg', handlers)
export const startWatchEcg = () => callWatchRuntime('startEcg')
export const stopWatchEcg = () => callWatchRuntime('stopEcg')
export const teardownWatchEcg = () => callWatchRuntime('teardownEcg')
