import type { OtaTask } from './task'
import type { OtaEngine, OtaFailure, OtaStage, OtaStartOptions, OtaStopOptions } from '@/bluetooth/driver/ota'
import { checkBleEnvironment } from '@/bluetooth/ble/environment'
import { bleCodeOf, BleErrorCode } from '@/bluetooth/ble/errors'
import { withTimeout } from '@/utils/tools/timing'
import { getAdapterState, onAdapterState, openAdapter } from '#phone/ble'
import { logOtaError, OtaError } from './errors'
import { callInTask, stopOtaTask, tellCaller } from './task'

/** What an engine adds to the frame that all of them share. */
interface OtaEngineParts<Task extends OtaTask> {
  texts: { alreadyRunning: string, failed: string }
  createTask: (options: OtaStartOptions) => Task
  /** The upgrade itself. The app has let go of the watch, and the phone's Bluetooth can be used. */
  upgrade: (task: Task) => Promise<unknown>
  /** Gives up all that the run still holds, also after a success. The caller hears the outcome only afterwards. The task's waits are over by then. */
  release: (task: Task) => Promise<unknown>
  toFailure: (error: unknown, stage: OtaStage) => OtaFailure
  /** Throws to refuse a stop. Without it, a run can be stopped at any moment. */
  requestStop?: (task: Task) => void
}

const CLEANUP_STEP_MS = 1000

function unavailable(message = '系统蓝牙未开启或不可用', details: { cause?: unknown, nativeCode?: number } = {}) {
  return new OtaError('OTA_BLUETOOTH_UNAVAILABLE', message, 'connect', details)
}

/** The adapter was closed with the watch's normal link, so it may have to be opened first. */
async function ensureBluetoothAvailable() {
  const environment = await checkBleEnvironment()
  if (!environment.status)
    throw unavailable(environment.code === BleErrorCode.SYS_BLE_SWITCH_OFF ? undefined : environment.message)
  const state = await getAdapterState()
    .catch(() => openAdapter().then(getAdapterState))
    .catch(cause => Promise.reject(unavailable(undefined, { cause, nativeCode: bleCodeOf(cause) })))
  // Not every system says it.
  if (state.available === false)
    throw unavailable()
}

/** For `release`: each step gets its chance, and none holds the outcome up for long. */
export async function cleanUp(steps: Record<string, () => unknown>) {
  for (const [label, step] of Object.entries(steps)) {
    await withTimeout(Promise.resolve().then(step), CLEANUP_STEP_MS, () => new Error(`${label}超时，继续结束 OTA`))
      .catch(error => logOtaError('OTA资源清理失败', error, { label }))
  }
}

const trimmed = (value: unknown) => typeof value === 'string' ? value.trim() : ''

/** One run at a time, and exactly one outcome for each. */
export function createOtaEngine<Task extends OtaTask>(engine: OtaEngineParts<Task>): OtaEngine {
  let active: Task | undefined

  function refuse({ onProgress, onFail }: Partial<OtaStartOptions>, error: OtaError) {
    tellCaller(onProgress, { progress: 0, stage: error.stage, status: 'failed' })
    tellCaller(onFail, engine.toFailure(error, error.stage))
    return false
  }

  async function attempt(task: Task) {
    let stopWatching: (() => void) | undefined
    try {
      await callInTask(task, ensureBluetoothAvailable)
      stopWatching = onAdapterState(({ available }) => {
        if (available === false && stopOtaTask(task))
          console.log('检测到系统蓝牙已关闭，开始取消 OTA')
      })
      await engine.upgrade(task)
    }
    catch (error) {
      throw task.stopped ? task.cancelError() : error
    }
    finally {
      task.isOver = true
      stopWatching?.()
      // A wait that lost against another one ends here, with its timer.
      stopOtaTask(task)
    }
  }

  async function run(options: OtaStartOptions) {
    const task = active = engine.createTask(options)
    const failure = await attempt(task).then(() => undefined, (error) => {
      logOtaError(engine.texts.failed, error)
      return engine.toFailure(error, task.stage)
    })
    await engine.release(task).catch(error => logOtaError('OTA资源清理失败', error))
    active = undefined

    if (failure) {
      tellCaller(options.onProgress, { progress: task.highest[failure.stage] ?? 0, stage: failure.stage, status: 'failed' })
      tellCaller(options.onFail, failure)
    }
    else {
      tellCaller(options.onProgress, { progress: 100, stage: 'firmware', status: 'confirmed' })
      tellCaller(options.onSuccess, { success: true, deviceId: options.deviceId })
    }
  }

  function start(options: OtaStartOptions) {
    const { deviceId, firmwareUrl } = options ?? {}
    const given = { ...options, deviceId: trimmed(deviceId), firmwareUrl: trimmed(firmwareUrl) }
    if (active)
      return refuse(given, new OtaError('OTA_ALREADY_RUNNING', engine.texts.alreadyRunning, 'connect'))
    if (!given.deviceId || !given.firmwareUrl)
      return refuse(given, new OtaError('OTA_INVALID_ARGUMENT', 'deviceId 和 firmwareUrl 不能为空', 'download'))
    void run(given)
    return true
  }

  function requestStop(task: Task | undefined) {
    if (!task || task.isOver || task.stopped)
      throw new OtaError('OTA_NOT_RUNNING', '当前没有可停止的 OTA 任务', 'connect')
    engine.requestStop ? engine.requestStop(task) : stopOtaTask(task)
    return task
  }

  function stop({ onSuccess, onFail }: OtaStopOptions = {}) {
    try {
      const { options: { deviceId } } = requestStop(active)
      tellCaller(onSuccess, { success: true, accepted: true, deviceId })
      return true
    }
    catch (error) {
      tellCaller(onFail, engine.toFailure(error, active?.stage ?? 'connect'))
      return false
    }
  }

  return { start, stop }
}
