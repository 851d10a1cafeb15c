import type { OtaProgress, OtaStage, OtaStartOptions, OtaStatus } from '@/bluetooth/driver/ota'
import { logOtaError } from './errors'

/** One run of an upgrade, from its start until its outcome is told. */
export interface OtaTask {
  readonly options: OtaStartOptions
  stopped: boolean
  /** The upgrade itself has ended, well or not: there is nothing left to stop. */
  isOver: boolean
  /** Of the latest report. */
  stage: OtaStage
  /** The highest percentage told so far. */
  readonly highest: Partial<Record<OtaStage, number>>
  readonly cancelCallbacks: Set<() => void>
  /** What a stop ends every wait with. */
  cancelError: () => Error
}

export function createOtaTask(options: OtaStartOptions, cancelError: () => Error): OtaTask {
  return { options, cancelError, stopped: false, isOver: false, stage: 'connect', highest: {}, cancelCallbacks: new Set() }
}

/** Ends the wait that the run is in. False when it was stopped before. */
export function stopOtaTask(task: OtaTask) {
  if (task.stopped)
    return false
  task.stopped = true
  const callbacks = [...task.cancelCallbacks]
  task.cancelCallbacks.clear()
  for (const callback of callbacks) {
    try {
      callback()
    }
    catch (error) {
      logOtaError('停止OTA任务取消回调失败', error)
    }
  }
  return true
}

export function assertNotStopped(task: OtaTask) {
  if (task.stopped)
    throw task.cancelError()
}

/** Returns the function that removes the callback again. After a stop, it runs at once. */
export function onTaskCancel(task: OtaTask, callback: () => void) {
  if (task.stopped)
    callback()
  else
    task.cancelCallbacks.add(callback)
  return () => void task.cancelCallbacks.delete(callback)
}

interface Limit<Result> {
  ms: number
  /** Gives the wait's result, or throws why it failed. */
  atLimit: () => Result
}

type Begin<Result> = (resolve: (result: Result) => void, reject: (error: unknown) => void) => (() => void) | void

/**
 * Every wait of a run is one of these, so that a stop ends it at once. It settles by the callbacks that `begin` gets,
 * at its limit or with the task; then it calls what `begin` has returned, which takes back listeners and the like.
 */
export async function waitInTask<Result>(task: OtaTask, begin: Begin<Result>, limit?: Limit<Result>): Promise<Result> {
  assertNotStopped(task)
  return new Promise((resolve, reject) => {
    let isSettled = false
    let end: (() => void) | void
    let timer: ReturnType<typeof setTimeout> | undefined
    const forget = onTaskCancel(task, () => settle(() => reject(task.cancelError())))

    function settle(tell: () => void) {
      if (isSettled)
        return
      isSettled = true
      clearTimeout(timer)
      forget()
      end?.()
      tell()
    }

    function reachLimit() {
      try {
        const result = limit!.atLimit()
        settle(() => resolve(result))
      }
      catch (error) {
        settle(() => reject(error))
      }
    }

    if (limit)
      timer = setTimeout(reachLimit, limit.ms)
    end = begin(result => settle(() => resolve(result)), error => settle(() => reject(error)))
    if (isSettled)
      end?.()
  })
}

/** The call itself goes on after the limit or a stop; what comes of it then is ignored. */
export function callInTask<Result>(task: OtaTask, call: () => Promise<Result>, limit?: Limit<Result>) {
  return waitInTask<Result>(task, (resolve, reject) => void call().then(resolve, reject), limit)
}

export function pauseTask(task: OtaTask, ms: number) {
  return waitInTask<void>(task, () => {}, { ms, atLimit: () => {} })
}

/** Calls a callback of whoever started or stopped the upgrade. What it throws is none of the engine's business. */
export function tellCaller<Payload>(callback: ((payload: Payload) => void) | undefined, payload: Payload) {
  try {
    callback?.(payload)
  }
  catch (error) {
    logOtaError('OTA 回调执行异常', error)
  }
}

/** Ignored once the upgrade itself has ended: a vendor's library may still talk then. */
export function reportProgress(task: OtaTask, progress: number, stage: OtaStage, status: OtaStatus = 'progress') {
  if (task.isOver)
    return
  const percent = Math.min(100, Math.max(0, Math.round(Number(progress) || 0)))
  const highest = Math.max(percent, task.highest[stage] ?? 0)
  task.stage = stage
  task.highest[stage] = highest
  tellCaller<OtaProgress>(task.options.onProgress, { progress: highest, stage, status })
}
