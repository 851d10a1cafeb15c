/*
 * Works through the read tasks of one phase, one after another, with retries for each. A failure
 * that outlasts its retries is classified: it ends the phase, skips the rest of its type, or costs
 * just that slice. An abort passes through every level by way of rethrowAbort, so the caller gets
 * no partial answers then.
 */
import type { ExecuteHuaweiCommand } from '../HuaweiCommandTransport'
import type { HuaweiDataType } from './dataTypes'
import type { ReadTask } from './plan'
import type { ReportingManager } from '@/bluetooth/report'
import type { AbortableSession } from '@/bluetooth/report/AbortableSession'
import dayjs from 'dayjs'
import { bluetoothLogger } from '@/bluetooth/logger'
import { classifyFailure, failureLogFields, isWorthRetrying } from './failures'
import { readSlice } from './reads'

export interface HuaweiReportingManager extends ReportingManager {
  executeCommand: ExecuteHuaweiCommand
}

export interface Reader {
  session: AbortableSession<HuaweiReportingManager>
  manager: HuaweiReportingManager
}

/**
 * Two pauses make three tries in all.
 */
const RETRY_DELAYS_MS = [1000, 2000]

const localTime = (time: number) => dayjs(time).format('YYYY-MM-DD HH:mm:ss')

async function readWithRetries({ type, params }: ReadTask, { session, manager }: Reader) {
  const { method, fetchTimeoutMs: timeout, desc: readName } = type
  for (let retries = 0; ; retries++) {
    try {
      return await readSlice(type, options => manager.executeCommand({ ...options, method, params, timeout, readName, scope: session.getCommandScope() }))
    }
    catch (failure) {
      // Must come before the retry decision, or an aborted session would go on asking the watch.
      session.rethrowAbort(failure)
      if (retries === RETRY_DELAYS_MS.length || !isWorthRetrying(failure))
        throw failure
    }
    await session.pause(RETRY_DELAYS_MS[retries])
  }
}

/** Reads a phase's slices in order, and gives those that the watch has answered, with or without data. Only an abort rejects. */
export async function executeTasks(label: string, tasks: ReadTask[], reader: Reader) {
  // A key with undefined means that the watch answered without data; a missing key means that the
  // slice failed or was skipped. The caller relies on this difference.
  const answered = new Map<ReadTask, object | undefined>()
  const skippedTypes = new Set<HuaweiDataType>()
  let failed = 0

  /** False when the phase can't go on. */
  function onFailure(task: ReadTask, error: unknown) {
    const { type, params: { startTime, endTime } } = task
    const span = { startTime, endTime, startLocal: localTime(startTime), endLocal: localTime(endTime) }
    bluetoothLogger.error('华为健康数据读取失败', { phase: label, dataTypeName: type.desc, taskNo: `${tasks.indexOf(task) + 1}/${tasks.length}`, ...span, ...failureLogFields(error) })
    failed++
    const consequence = classifyFailure(error)
    if (consequence === 'stop-phase')
      bluetoothLogger.warn(`${label}[${type.desc}] 遇到不可恢复错误，停止本阶段剩余任务`)
    if (consequence === 'stop-type') {
      skippedTypes.add(type)
      bluetoothLogger.warn(`${label}[${type.desc}] 连续超时，跳过本阶段剩余同类任务`)
    }
    return consequence !== 'stop-phase'
  }

  try {
    for (const task of tasks) {
      if (skippedTypes.has(task.type))
        continue
      try {
        answered.set(task, await readWithRetries(task, reader))
        // The answer is already stored, so an abort during this pause is the only thing left to
        // handle below.
        if (task.type.interval)
          await reader.session.pause(task.type.interval)
      }
      catch (failure) {
        reader.session.rethrowAbort(failure)
        if (!onFailure(task, failure))
          break
      }
    }
    return answered
  }
  finally {
    // Runs after an abort too. Whatever was neither answered nor failed counts as skipped: of 7
    // tasks with 4 answered and 1 failed, 2 were skipped.
    const success = [...answered.values()].filter(Boolean).length
    bluetoothLogger.log(`${label} 数据获取任务汇总`, { total: tasks.length, success, noData: answered.size - success, failed, skipped: tasks.length - answered.size - failed })
  }
}
