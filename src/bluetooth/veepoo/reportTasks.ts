import type { AnswerTest } from './answers'
import type { VeepooCommand } from './commands'
import type { VeepooNotification } from '#phone/veepoo'
import { getDayStartTime } from '@/utils/DateUtils'
import { isPresent, ofType } from './answers'

type Item = Record<string, unknown>

export interface VeepooReportTask {
  cmd: VeepooCommand
  desc: string
  dataType: string
  notifyName: string
  matchResponse: AnswerTest
  isComplete: AnswerTest
  /** An answer in which no item has this field is the watch's way to say "nothing". */
  timeField: string
  toUpload: (item: Item) => Item
}

const DAY_MS = 86_400_000
/** The watch keeps no more. */
const ALL_DAYS = [0, 1, 2]
const DAILY_FIELDS = ['date', 'pulseReat', 'heartReat', 'bloodOxygen', 'bloodPressure', 'bodyTemperature', 'step', 'HRVData', 'rr50', 'meiTuo', 'pressure']

const isRecord = (value: unknown): value is Item => typeof value === 'object' && value !== null
const isAtEnd: AnswerTest = ({ Progress }) => Number(String(Progress).replace('%', '')) === 100

export const veepooReportTasks: VeepooReportTask[] = [
  {
    cmd: 'get_daily_data',
    desc: '日常健康数据',
    dataType: 'HEALTH_VITALS',
    notifyName: '读取日常数据',
    matchResponse: ofType('DAILY_DATA'),
    isComplete: answer => Array.isArray(answer.content) && isAtEnd(answer),
    timeField: 'date',
    toUpload: item => Object.fromEntries(DAILY_FIELDS.map(field => [field, item[field]])),
  },
  {
    cmd: 'get_sleep_data',
    desc: '睡眠数据',
    dataType: 'SLEEP',
    notifyName: '精准睡眠数据',
    matchResponse: ofType('SLEEP_DATA'),
    isComplete: answer => isPresent(answer.Progress) ? Array.isArray(answer.content) && isAtEnd(answer) : isRecord(answer.content),
    timeField: 'fallAsleepTime',
    toUpload: item => item,
  },
]

/** The records in the answer that completed a read. */
export function itemsOf({ notifyName, timeField, toUpload }: VeepooReportTask, { name, content }: VeepooNotification) {
  const items = [content].flat().filter(isRecord)
  return (!name || name === notifyName) && items.some(item => item[timeField]) ? items.map(toUpload) : []
}

/** In days back from today, down to the day of the last upload. The offset is in milliseconds. */
export function daysToRead(offset: number) {
  const daysSince = Math.round((getDayStartTime(Date.now()) - getDayStartTime(Number(offset))) / DAY_MS)
  return daysSince >= 0 ? ALL_DAYS.slice(0, daysSince + 1) : ALL_DAYS
}
