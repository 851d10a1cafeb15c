import type { Person } from '../data/people'
import type { Metric } from '../data/readings'
import type { PeriodReportParams } from '@/domain/vitals/monitorReports'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { readingsOf } from '../data/readings'
import { clockText, dayOf, MINUTE, timeOn } from '../data/readings/calendar'
import { refuse } from '../endpoint'

type Period = Omit<PeriodReportParams, 'id'>

const DATE_FORMS = {
  [PeriodType.Day]: /^\d{4}-\d\d-\d\d$/,
  [PeriodType.Week]: /^\d{4}-\d\d-\d\d$/,
  [PeriodType.Month]: /^\d{4}-\d\d$/,
  [PeriodType.Year]: /^\d{4}$/,
}

/** The first and the last moment of a day, a week, a month or a year. */
export function spanOfPeriod({ type, date, endDate }: Period): [from: number, to: number] {
  const [first, last] = [date, type === PeriodType.Week ? endDate : date].map(text => DATE_FORMS[type]?.test(String(text)) ? String(text) : refuse('日期格式不正确'))
  const [year, month = 1, day = 1] = last.split('-').map(Number)
  const next = type === PeriodType.Year ? Date.UTC(year + 1) : type === PeriodType.Month ? Date.UTC(year, month) : Date.UTC(year, month - 1, day + 1)
  return [timeOn(dayOf(Date.parse(first))), timeOn(dayOf(next)) - 1]
}

/** Oldest first. */
export function readingsOfPeriod<M extends Metric>(person: Person, metric: M, period: Period) {
  return readingsOf(person, metric, ...spanOfPeriod(period))
}

export const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length

/**
 * A report lists every reading, so that a week's counts and extremes are those of its days. But a chart keeps
 * only the last one listed for each day or month, which would always be one taken asleep, just before midnight.
 * So the reading nearest to the average of its day or month is listed last in it.
 */
export function typicalLast<Row extends { time: number }>(readings: Row[], type: PeriodType, sizeOf: (reading: Row) => number) {
  if (type === PeriodType.Day)
    return readings

  const slots = new Map<number | string, Row[]>()
  for (const reading of readings) {
    const slot = type === PeriodType.Year ? clockText(reading.time).slice(0, 7) : dayOf(reading.time)
    slots.get(slot)?.push(reading) ?? slots.set(slot, [reading])
  }
  return [...slots.values()].flatMap((rows) => {
    const average = mean(rows.map(sizeOf))
    const distance = (row: Row) => Math.abs(sizeOf(row) - average)
    const typical = rows.reduce((best, row) => distance(row) <= distance(best) ? row : best)
    return [...rows.filter(row => row !== typical), typical]
  })
}

/** The 144 ten-minute steps of a day, each with the average of its readings, or null. */
export function tenMinuteSteps(readings: { time: number, value: number }[]) {
  const midnight = timeOn(dayOf(readings[0].time))
  return Array.from({ length: 144 }, (_, step) => {
    const time = midnight + step * 10 * MINUTE
    const values = readings.filter(reading => time <= reading.time && reading.time < time + 10 * MINUTE).map(({ value }) => value)
    return { time, value: values.length ? Math.round(mean(values)) : null }
  })
}
