/*
 * Carries out one report of a Huawei watch: it queries the offsets, plans the reads of each data
 * type, and then reads and uploads them phase by phase. The tasks made by loadPlans are the shared
 * thread: executeTasks returns its answers keyed by them, and runPhase records the finished ones
 * in a set, from which unfinishedTypes tells which types still have a gap. Since tasks are
 * compared by identity, both phases must use the same plans. The result merges the phases, and a
 * failure in the second doesn't undo a success of the first.
 */
import type { HuaweiDataType } from './dataTypes'
import type { HuaweiReportingManager } from './executeTasks'
import type { HuaweiReportParams, ReadTask } from './plan'
import type { ReportEntry, WatchReportResult } from '@/bluetooth/report'
import { bluetoothLogger } from '@/bluetooth/logger'
import { createReportError, ensureNotAllFailed, ReportErrorCode, ReportSession } from '@/bluetooth/report'
import { emitAppEvent } from '@/events'
import { watchSession } from '@/utils/session'
import { dataTypesOf } from './dataTypes'
import { executeTasks } from './executeTasks'
import { clampOffset, planReads } from './plan'

/** A data type in one run: where it starts, in seconds, and what each phase reads of it. */
interface TypePlan extends ReturnType<typeof planReads> {
  type: HuaweiDataType
  offset: number
}

const ANNOUNCE_DELAY_MS = 500

const typesWith = (status: boolean, result: WatchReportResult) => Object.keys(result).filter(dataType => result[dataType].status === status)

/**
 * Only logs: a missing or odd age or gender doesn't stop the report. A valid value yields false,
 * which the filter drops, while an age of 200 fails the upper bound and leaves its message.
 */
function logWearerIssues({ age, gender }: HuaweiReportParams) {
  const isMissing = (value: unknown) => value === undefined || value === null
  const issues = [
    isMissing(age) ? 'age 缺失' : !(age! >= 1 && age! <= 150) && `age 无效: ${age}（应为 1～150 的数值）`,
    isMissing(gender) ? 'gender 缺失' : gender !== 0 && gender !== 1 && `gender 无效: ${gender}（应为 0 女 / 1 男）`,
  ].filter(Boolean)
  if (issues.length)
    bluetoothLogger.error('[上报参数] age/gender 校验未通过，继续执行数据获取任务', { issues, age, gender })
}

/**
 * A type counts as reported when either phase succeeded, and an error survives from whichever
 * phase had one, the later first. Success with trace "a" followed by a failure with trace "b"
 * gives status true, the failure's error and both traces.
 */
function mergeEntries(old: ReportEntry | undefined, next: ReportEntry): ReportEntry {
  if (!old)
    return next
  return { status: old.status || next.status, data: next.data, error: next.error ?? old.error, traceId: [old.traceId, next.traceId].flatMap(id => id ?? []) }
}

/**
 * The sign-in is captured before the delay and compared after it, so a user who signs in within
 * those 500 ms isn't told of the previous user's report.
 */
function emitReportDataSuccess() {
  const signIn = watchSession()
  setTimeout(() => signIn.isUnchanged() && emitAppEvent('reportDataSuccess'), ANNOUNCE_DELAY_MS)
}

/** Reports in two phases: the last day first, so that the health tab is soon fresh, then the gap back to the last upload. */
export class HuaweiReportSession extends ReportSession<HuaweiReportingManager, HuaweiReportParams> {
  /** The reads that the watch has answered and whose data, if any, the back end has taken. */
  private readonly done = new Set<ReadTask>()

  constructor(manager: HuaweiReportingManager) {
    super(manager, {
      logPrefix: '华为',
      abortLog: ['上报已终止并丢弃数据', { deviceType: 'HUAWEI' }],
      requiredFields: ['userId', 'sn', 'macId', 'deviceType'],
      deviceIdOf: ({ sn }) => sn,
    })
  }

  protected async report(params: HuaweiReportParams) {
    logWearerIssues(params)
    const plans = await this.loadPlans(params)
    // The first phase moves the back end's offset past days that only the second one reads.
    this.noteGaps(this.unfinishedTypes(plans))

    const recent = await this.runPhase(1, plans)
    // Three cases follow. Any uploaded type is announced; failures alone end the report before the
    // second phase; an empty result means that the last day held no data, and the second phase
    // still looks further back.
    const isRecentUploaded = typesWith(true, recent).length > 0
    const failedDataTypes = typesWith(false, recent)
    if (isRecentUploaded) {
      emitReportDataSuccess()
    }
    else if (failedDataTypes.length) {
      bluetoothLogger.warn(`[Phase1] 已获取 ${failedDataTypes.length} 类可上报数据但全部失败，跳过 Phase2`, { failedCount: failedDataTypes.length, failedDataTypes })
      throw createReportError(ReportErrorCode.REPORT_UPLOAD_ALL_FAILED, { result: recent })
    }

    // A copy, because the loop below still needs the first phase's own entries for merging.
    const result = { ...recent }
    for (const [dataType, entry] of Object.entries(await this.runPhase(2, plans)))
      result[dataType] = mergeEntries(recent[dataType], entry)
    // Runs again now that tasks have been marked as done, so types which both phases have
    // completed are no longer among the gaps.
    this.noteGaps(this.unfinishedTypes(plans))

    if (!Object.keys(ensureNotAllFailed(result)).length)
      throw createReportError(ReportErrorCode.REPORT_NO_NEW_DATA)
    if (isRecentUploaded && typesWith(false, result).length)
      bluetoothLogger.warn('存在部分类型上报失败，Phase 1 已成功')
    bluetoothLogger.log('两阶段健康数据上报完成', { successfulTypeCount: typesWith(true, result).length })
    return result
  }

  private async loadPlans(params: HuaweiReportParams) {
    const offsetOf = await this.queryOffsets(({ request, response }) => {
      bluetoothLogger.success('查询华为健康数据偏移量成功', { request, response })
      if (!response.data?.length)
        bluetoothLogger.log('偏移列表为空，各类型按最多 7 天回溯正常获取（Phase1 + Phase2）')
    })
    // One moment for all types, so that their windows end together and fit the same clamped floor.
    const now = Date.now()
    return dataTypesOf(params.deviceType).map((type): TypePlan => {
      const offset = clampOffset(offsetOf(type.dataType), now)
      return { type, offset, ...planReads(type, offset, now, params) }
    })
  }

  /**
   * A type without any task counts as finished, and a single unanswered or not uploaded slice is
   * enough to keep it unfinished.
   */
  private unfinishedTypes(plans: TypePlan[]) {
    return plans.filter(({ phase1, phase2 }) => [...phase1, ...phase2].some(task => !this.done.has(task))).map(plan => plan.type)
  }

  /** The watch is free for the pages' commands while a phase uploads. */
  private async runPhase(number: 1 | 2, plans: TypePlan[]): Promise<WatchReportResult> {
    const key = `phase${number}` as const
    const phase = `Phase${number}`
    const tasks = plans.flatMap(plan => plan[key])
    if (!tasks.length)
      return {}

    // Only the reading happens inside readDevice; the upload below starts after it has returned.
    const answered = await this.readDevice(() => executeTasks(`[${phase}]`, tasks, { session: this, manager: this.manager }))
    // A slice that failed or was skipped has no answer and one without data has undefined, so both
    // drop out of the payloads here.
    const groups = this.buildUploads(plans.map(({ type: { dataType, desc }, offset, [key]: own }) => ({
      dataType,
      desc,
      currentOffset: offset,
      payloads: own.map(task => answered.get(task)).filter(Boolean).map(data => JSON.stringify(data)),
    })))
    const result = await this.uploadEach(groups, { phase })

    const uploaded = typesWith(true, result)
    // No data means nothing is owed, so that task is done at once; a task with data is done only
    // if its type was uploaded. Failed and skipped tasks are not in the map and stay open, even
    // when other slices of their type got through.
    answered.forEach((data, task) => (!data || uploaded.includes(task.type.dataType)) && this.done.add(task))
    if (uploaded.length && uploaded.length < groups.length)
      bluetoothLogger.warn(`[${phase}] 上报部分成功，成功 ${uploaded.length}/${groups.length} 类`)
    return result
  }
}
