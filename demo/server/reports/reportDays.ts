// The days that a report tells of. A report day ends at eleven in the morning of the day that names it.
import type { Person } from '../data/people'
import type { Metric, Reading } from '../data/readings'
import type { ReportQuery } from '@/domain/reports/reportPeriods'
import dayjs from 'dayjs'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { REPORT_DAY_START } from '@/utils/DateUtils'
import { readingsOf } from '../data/readings'
import { clockText, DAY, dayOf, HOUR, REPORT_DAY_LEAD, timeOn } from '../data/readings/calendar'
import { refuse } from '../endpoint'
import { spanOfPeriod } from '../vitals/monitorPeriods'

export interface ReportDay {
  /** The calendar day that names it. */
  day: number
  from: number
  /** Included. */
  to: number
}

/** A leap year's. */
const MOST_DAYS = 366

export type ReportPeriod = Omit<ReportQuery, 'userId'>

/** "2026-06-17" */
export const dayText = (day: number) => clockText(timeOn(day)).slice(0, 10)

/** Oldest first. 24 hours count as one day. */
export function reportDaysOf({ dateType, startTime, endTime }: ReportPeriod): ReportDay[] {
  // The older reports give a moment in place of a day, and mean the last 24 hours or the last report day before it.
  const moment = /:/.test(String(startTime)) ? +dayjs(startTime) || refuse('日期格式不正确') : undefined
  if (Number(dateType) === ReportInfoType.Hour) {
    const to = moment ?? Date.now()
    return [{ day: dayOf(to), from: to - DAY + 1, to }]
  }
  const date = moment ? dayText(dayOf(moment - REPORT_DAY_START * HOUR)) : startTime!
  const [first, last] = spanOfPeriod({ type: Number(dateType), date, endDate: endTime }).map(dayOf)
  const length = last - first + 1
  if (!(length > 0 && length <= MOST_DAYS))
    refuse('日期格式不正确')
  return Array.from({ length }, (_, index) => first + index)
    .map(day => ({ day, from: timeOn(day) - REPORT_DAY_LEAD, to: timeOn(day + 1) - REPORT_DAY_LEAD - 1 }))
}

export const spanOf = (days: ReportDay[]) => [days[0].from, days.at(-1)!.to] as const

/** One list for each day. */
export function readingsByDay<M extends Metric>(person: Person, metric: M, days: ReportDay[]) {
  const lists: Reading<M>[][] = days.map(() => [])
  for (const reading of readingsOf(person, metric, ...spanOf(days)))
    lists[Math.floor((reading.time - days[0].from) / DAY)].push(reading)
  return lists
}

/** The first day of each block of a chart: every day, or in a year each month. */
export function blocksOf<Row extends ReportDay>(days: Row[], { dateType }: ReportPeriod) {
  const blocks = new Map<string, Row[]>()
  for (const row of days) {
    const date = dayText(row.day)
    const block = Number(dateType) === ReportInfoType.Year ? `${date.slice(0, 7)}-01` : date
    blocks.get(block)?.push(row) ?? blocks.set(block, [row])
  }
  return [...blocks].map(([date, rows]) => ({ date, rows }))
}
