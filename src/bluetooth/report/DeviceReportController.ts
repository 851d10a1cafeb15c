/*
 * Guards reporting for the whole app: a request passes the idle check and the interval check, then
 * its session becomes the active run until its pull settles. The private `active` record decides
 * who may run or abort, while the store flag only mirrors it for others. A success writes the time
 * from which the next interval is counted; a failure leaves that time alone. Whatever the outcome,
 * `finish` gives the place back, and it does so only for the session that still holds it.
 */
import type { ReportError } from './ReportError'
import type { ControlledSession, WatchReportResult } from './types'
import type { WatchReportParams } from '@/domain/watch/uploads'
import { bluetoothLogger } from '@/bluetooth/logger'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { createAbortError, createReportError, ensureNotAllFailed, normalizeReportError, REPORT_ABORT_REASON, ReportErrorCode } from './ReportError'

export const REPORT_INTERVAL = 300_000
export const REPORT_STATUS_TIMEOUT = 600_000

/** A driver's own handle on the controller: it can abort only the runs it started. */
export interface DeviceController<Options, Manager> {
  run: (options: Options, manager: Manager) => Promise<WatchReportResult>
  /** Resolves when the watch is free again; with false when there was nothing to abort. */
  abort: (reason?: string) => Promise<boolean>
}

/**
 * The flag is for display: a request is refused because of `active`, not because of this value.
 */
function setReporting(isReporting: boolean) {
  useWatchStatusStore().isReporting = isReporting
}

function ensureIntervalPassed() {
  // With no stored time the elapsed time is counted from 0, far more than five minutes, so a first
  // report passes.
  const elapsed = Date.now() - (appCache.get('REPORT_TIME') || 0)
  // A time in the future means that the phone's clock was set back; reports must not rest until it catches up.
  if (elapsed < 0 || elapsed >= REPORT_INTERVAL)
    return
  const details = { reportIntervalSeconds: REPORT_INTERVAL / 1000 }
  bluetoothLogger.error('距离上次成功上报时间过短，跳过本次上报', details)
  throw createReportError(ReportErrorCode.REPORT_INTERVAL_LIMITED, details)
}

function recordSuccess(result: WatchReportResult) {
  const summary = Object.entries(result)
    .filter(([, entry]) => entry.data)
    .map(([key, { traceId, data }]) => [key, { traceId, dataType: data.dataType || key, currentOffset: data.currentOffset, payloadCount: data.payloadList?.length ?? 0 }])
  if (summary.length)
    bluetoothLogger.success('健康数据实际上报摘要', Object.fromEntries(summary))
  // Written after the pull has ended, so the five minutes run from the end of a report, not from
  // its start.
  appCache.set('REPORT_TIME', Date.now())
  bluetoothLogger.success('健康数据上报流程完成', result)
}

function logFailure(error: ReportError) {
  if (error.code === ReportErrorCode.REPORT_NO_NEW_DATA)
    bluetoothLogger.log('健康数据上报流程结束，本次没有新数据', { error })
  else if (error.code === ReportErrorCode.REPORT_ABORTED)
    bluetoothLogger.warn('健康数据上报流程已中止', { error })
  else
    bluetoothLogger.error('健康数据上报流程发生异常', { error })
}

/** Lets one report run at a time in the whole app, and none within five minutes of the last success. */
export class DeviceReportController {
  /**
   * `owner` tells whose run it is, and `startedAt` tells when it goes stale.
   */
  private active?: { session: ControlledSession<any>, owner: symbol, startedAt: number }

  createDeviceController<Options extends WatchReportParams, Manager>(createSession: (manager: Manager) => ControlledSession<Options>): DeviceController<Options, Manager> {
    // Two symbols with the same description still differ, so each driver gets an identity of its
    // own.
    const owner = Symbol('report owner')
    return {
      run: (options, manager) => this.run(owner, () => createSession(manager), options),
      abort: reason => this.abort(owner, reason),
    }
  }

  /** As after a restart of the app. */
  reset() {
    // The aborted run may settle later; it then finds that it is no longer active, logs no failure
    // and leaves a newer run's state alone. The store flag stays as it is until the next request's
    // idle check clears it.
    this.active?.session.abort()
    this.active = undefined
  }

  /**
   * There is no await between the idle check and setting `active`, so two requests made together
   * can't both pass. Keep it so.
   */
  private async run<Options extends WatchReportParams>(owner: symbol, createSession: () => ControlledSession<Options>, options: Options) {
    this.ensureIdle()
    ensureIntervalPassed()
    const session = createSession()
    this.active = { session, owner, startedAt: Date.now() }
    setReporting(true)
    bluetoothLogger.log('健康数据上报流程开始', { isPullAll: !!options.isPullAll, deviceType: options.deviceType })

    try {
      // The pull begins in a microtask, so an abort made right after `run` returns reaches the
      // session before it does any work.
      const result = await Promise.resolve().then(() => session.pullData(options))
      if (!Object.keys(result ?? {}).length)
        throw createReportError(ReportErrorCode.REPORT_RESULT_INVALID, { result })
      // One accepted entry is enough: false and true together count as a success and start the
      // interval.
      recordSuccess(ensureNotAllFailed(result))
      return result
    }
    catch (failure) {
      // After an abort the reason given to it wins over whatever error the pull ended with.
      const error = session.isAborted ? createAbortError(session.abortReason) : normalizeReportError(failure)
      if (this.active?.session === session)
        logFailure(error)
      throw error
    }
    finally {
      this.finish(session)
    }
  }

  /** The request that finds a stale run only ends it; the next one runs. */
  private ensureIdle() {
    if (this.active) {
      // At exactly 600,000 ms the run is still left alone; at 600,001 ms it is aborted.
      if (Date.now() - this.active.startedAt > REPORT_STATUS_TIMEOUT) {
        // `active` stays set here, because the old run may still be using the watch; `finish`
        // clears it once the pull settles.
        this.active.session.abort('上报状态标记超时')
        bluetoothLogger.error('上报流程超时，已请求中止当前会话', { timeoutMs: REPORT_STATUS_TIMEOUT })
      }
      setReporting(true)
      bluetoothLogger.warn('当前正在上报中，跳过本次上报')
      throw createReportError(ReportErrorCode.REPORT_IN_PROGRESS)
    }
    if (useWatchStatusStore().isReporting) {
      setReporting(false)
      bluetoothLogger.warn('未发现活跃上报任务，重置上报状态')
    }
  }

  private finish(session: ControlledSession<any>) {
    try {
      // A throw must not escape from here: `active` would stay set and later requests would be
      // refused as in progress.
      session.releaseCommandScope?.()
    }
    catch (error) {
      bluetoothLogger.error('释放健康数据队列作用域失败', { error })
    }
    if (this.active?.session === session) {
      this.active = undefined
      setReporting(false)
    }
  }

  private async abort(owner: symbol, reason = REPORT_ABORT_REASON) {
    // With no run at all the owner is undefined, which differs from every symbol, so this covers
    // the idle case too.
    if (this.active?.owner !== owner)
      return false
    // Taken before the wait, during which the run may end and clear `active`.
    const { session } = this.active
    session.abort(reason)
    try {
      // Waits for the reading of the watch, not for the run: its promise may settle later.
      await session.waitDeviceReadFinished?.()
    }
    catch (error) {
      bluetoothLogger.error('等待健康数据读取资源释放失败', { error })
    }
    return true
  }
}

export const deviceReportController = new DeviceReportController()
