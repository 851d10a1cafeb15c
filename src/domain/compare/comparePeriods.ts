// Which two periods are compared. The compared one always lies before the chosen one.
import { PeriodType } from '@/domain/vitals/metricCodes'
import { getDateBefore, getLastWeekRange, getPeriodBefore, getWeekRangesBefore, getYearList, today } from '@/utils/DateUtils'

/** As the back end takes them: "2026-03-09" for a day and for a week's Monday, "2026-03" or "2026". Only weeks have ends. */
export interface ComparePeriods {
  type: PeriodType
  date: string
  endDate: string
  compareDate: string
  compareEndDate: string
}

/** `id` is the person's. */
export type CompareQuery = ComparePeriods & { id: number | string }

export type CompareSide = 'chosen' | 'compared'

/** The periods that a picker lists, or the limits of its calendar. */
export interface PeriodOffer {
  list?: { text: string, start: string }[]
  min?: string
  max?: string
}

const EARLIEST_DAY = '1900-02-01'
const WEEKS_OFFERED = 101

const periodNames: Record<PeriodType, string> = { [PeriodType.Day]: '日期', [PeriodType.Week]: '周', [PeriodType.Month]: '月', [PeriodType.Year]: '年' }

export function captionOf(type: PeriodType, side: CompareSide) {
  return periodNames[type] && `${side === 'chosen' ? '选择' : '对比'}${periodNames[type]}`
}

export function periodOf({ date, endDate, compareDate, compareEndDate }: ComparePeriods, side: CompareSide) {
  return side === 'chosen' ? { start: date, end: endDate } : { start: compareDate, end: compareEndDate }
}

const mondayOf = (week: string) => week.split('至')[0]
const endOf = (type: PeriodType, start: string) => type === PeriodType.Week ? getDateBefore(start, -6) : ''
const periodBefore = (type: PeriodType, start: string) => type === PeriodType.Week ? getDateBefore(start, 7) : getPeriodBefore(start, 1, type)!

/** The last complete day, week or month, but the year that is running. */
function latestPeriod(type: PeriodType) {
  if (type === PeriodType.Week)
    return mondayOf(getLastWeekRange())
  return type === PeriodType.Year ? getPeriodBefore(today.value, 0, 4) : periodBefore(type, today.value)
}

function periodsOf(type: PeriodType, date: string, compareDate = periodBefore(type, date)): ComparePeriods {
  return { type, date, endDate: endOf(type, date), compareDate, compareEndDate: endOf(type, compareDate) }
}

export const defaultPeriods = (type: PeriodType) => periodsOf(type, latestPeriod(type))

/** A newly chosen period is compared with the one just before it. */
export function withPeriod({ type, date }: ComparePeriods, side: CompareSide, start: string) {
  return side === 'chosen' ? periodsOf(type, start) : periodsOf(type, date, start)
}

/** It depends on today, so ask when the picker opens. */
export function offerFor({ type, date }: ComparePeriods, side: CompareSide): PeriodOffer {
  const latest = side === 'chosen' ? latestPeriod(type) : periodBefore(type, date)
  switch (type) {
    case PeriodType.Week: return { list: getWeekRangesBefore(endOf(type, latest), WEEKS_OFFERED).map(text => ({ text, start: mondayOf(text) })) }
    case PeriodType.Year: return { list: getYearList(latest).map(String).map(year => ({ text: year, start: year })) }
    default: return { min: EARLIEST_DAY, max: latest }
  }
}
