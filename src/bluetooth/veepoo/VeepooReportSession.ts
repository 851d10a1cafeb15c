/*
 * Carries out one report: it asks the back end how far each data type has come, reads the days
 * from there up to today one after the other, and uploads each type as a single JSON list. Days
 * that could not be read or uploaded are noted as gaps, so that a later report returns to them.
 * The nights' plots follow last, once at least one upload has succeeded.
 */
import type { VeepooReportTask } from './reportTasks'
import type { VeepooChannel } from './VeepooCommandTransport'
import { getDateBefore } from '@/utils/DateUtils'
import { CommandErrorCode, isCommandError } from '../commands'
import { bluetoothLogger } from '../logger'
import { createAbortError, createReportError, ensureNotAllFailed, ReportErrorCode, ReportSession } from '../report'
import { saveLorenzPlots } from './lorenz'
import { daysToRead, itemsOf, veepooReportTasks } from './reportTasks'

/**
 * One day of one task. `isMissed` can be true although there are items, when midnight passed
 * during the read.
 */
interface DayRead {
  task: VeepooReportTask
  date: string
  items: object[]
  isMissed: boolean
}

const READ_PRIORITY = 10
const PAUSE_AFTER_READ_MS = 100

const logPrefixOf = ({ deviceType }: VeepooChannel) => deviceType || '维亿魄'

/** Across midnight, one day is read twice: as today and as yesterday. */
const withoutRepeats = (items: object[]) => [...new Map(items.map(item => [JSON.stringify(item), item])).values()]

/** These watches give whole days and forget nothing by being read: the offset only says how many days to ask for. */
export class VeepooReportSession extends ReportSession<VeepooChannel> {
  constructor(manager: VeepooChannel) {
    super(manager, { logPrefix: logPrefixOf(manager), abortLog: ['上报已终止并丢弃数据', { protocol: manager.deviceType || 'Veepoo' }] })
  }

  protected async report() {
    const offsetOf = await this.queryOffsets(({ response }) => bluetoothLogger.success('查询上报数据偏移量成功', { data: response.data }))
    const reads = await this.readDevice(() => this.readDays(offsetOf)).catch(failure => this.failWith(ReportErrorCode.REPORT_DEVICE_READ_FAILED, failure))

    // A task without items gets no payload. If that holds for all of them, `uploads` ends up empty
    // and the report fails below with "no new data".
    const uploads = this.buildUploads(veepooReportTasks.map(({ cmd, desc, dataType }) => {
      const items = withoutRepeats(reads.filter(({ task }) => task.cmd === cmd).flatMap(read => read.items))
      return { key: cmd, desc, dataType, currentOffset: offsetOf(dataType), payloads: items.length ? [JSON.stringify(items)] : [] }
    }))
    // Every task is noted as owed before the upload starts, so a report that breaks off on the way
    // leaves its notes behind. Afterwards only tasks with a failed upload or a missed day stay
    // noted. This comes before the check for empty uploads, so a day that proves empty is cleared
    // too.
    this.noteGaps(veepooReportTasks)
    const result = await this.uploadEach(uploads)
    this.noteGaps(veepooReportTasks.filter(task => result[task.cmd]?.status === false || reads.some(read => read.task === task && read.isMissed)))
    if (!uploads.length) {
      bluetoothLogger.success('没有新数据需要上报，跳过本次上报')
      throw createReportError(ReportErrorCode.REPORT_NO_NEW_DATA)
    }
    ensureNotAllFailed(result)

    await saveLorenzPlots(this, reads.filter(({ task, items }) => task.cmd === 'get_sleep_data' && items.length).map(night => night.date))
    return result
  }

  private async readDays(offsetOf: (dataType: string) => number) {
    const reads: DayRead[] = []
    for (const task of veepooReportTasks) {
      for (const day of daysToRead(offsetOf(task.dataType))) {
        // Fixed before the read, to be compared after it. Asked on the 13th, day 1 is the 12th;
        // once midnight has passed it is the 13th, and the read counts as missed.
        const date = getDateBefore(Date.now(), day)
        const items = await this.readDay(task, day)
        // Days are counted back from today: after midnight the oldest one is no longer among those asked for.
        const isPastMidnight = getDateBefore(Date.now(), day) !== date
        // An empty list is a valid answer; only `undefined` marks a day the watch did not give.
        reads.push({ task, date, items: items ?? [], isMissed: !items || isPastMidnight })
      }
    }
    return reads
  }

  /** Nothing for a day that the watch fails to give. */
  private async readDay(task: VeepooReportTask, day: number) {
    const { cmd, desc, matchResponse, isComplete } = task
    const scope = this.getCommandScope()
    try {
      const answer = await this.manager.executeCommand({ instruction: cmd, name: `获取${desc}`, params: { day, package: 0 }, priority: READ_PRIORITY, scope, matchResponse, isComplete })
      await this.pause(PAUSE_AFTER_READ_MS)
      return itemsOf(task, answer)
    }
    catch (error) {
      // Aborts, and commands thrown out of the queue, end the whole report. Any other failure,
      // such as a timeout, is logged and costs only this day: the method then returns `undefined`
      // and the next day is read.
      this.rethrowAbort(error)
      if (isCommandError(error, CommandErrorCode.INTERRUPTED, CommandErrorCode.CLEARED))
        throw createAbortError(this.abortReason)
      bluetoothLogger.error(`${logPrefixOf(this.manager)}健康数据读取失败`, { dataTypeName: desc, day, error })
    }
  }
}
