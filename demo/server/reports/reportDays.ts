// The days that a report tells of. A report day ends at eleven in the morning of the day that names it.
import type { Person } from '../data/people'
import type { Metric, Reading } from '../data/readings'
import type { ReportQuery } from '@/domain/reports/reportPeriods'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { readingsOf } from '../data/readings'
import { clockText, DAY, dayOf, REPORT_DAY_LEAD, timeOn } from '../data/readings/calendar'
import { spanOfPeriod } from '../vitals/monitorPeriods'

export interface ReportDay {
  /** The calendar day that names it. */
  day: number
  from: number
  /** Included. */
  to: number
}

export type ReportPeriod = Omit<ReportQuery, 'userId'>

/** Oldest first. The last 24 hours count as one day. */
export function reportDaysOf({ dateType, startTime, endTime }: ReportPeriod): ReportDay[] {
  const now = Date.now()
  if (Number(dateType) === ReportInfoType.Hour)
    return [{ day: dayOf(now), from: now - DAY + 1, to: now }]
  const [first, last] = spanOfPeriod({ type: Number(dateType), date: startTime!, endDate: endTime }).map(dayOf)
  return Array.from({ length: last - first + 1 }, (_, index) => first + index)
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
    const date = clockText(timeOn(row.day)).slice(0, 10)
    const block = Number(dateType) === ReportInfoType.Year ? `${date.slice(0, 7)}-01` : date
    blocks.get(block)?.push(row) ?? blocks.set(block, [row])
  }
  return [...blocks].map(([date, rows]) => ({ date, rows }))
}
