import type { ListedPeriod, PeriodKind } from '@/components/pickers/periodKinds'
import type { TrendPeriod } from '@/domain/records/trendAnswers'
import dayjs from 'dayjs'
import { PeriodType, periodTypes } from '@/domain/vitals/metricCodes'
import { getDateBefore, getPeriodBefore, getWeekRangesBefore, getYearList, toDateText, today } from '@/utils/DateUtils'

const WEEK_COUNT = 101

export function periodFrom(kind: PeriodKind, start: string): TrendPeriod {
  return { type: periodTypes[kind], date: start, endDate: kind === 'week' ? toDateText(dayjs(start).add(6, 'day')) : '' }
}

/** The current week is the last seven days, whatever day it is. */
export function currentPeriod(kind: PeriodKind) {
  return periodFrom(kind, getPeriodBefore(today.value, 0, periodTypes[kind]) ?? getDateBefore(today.value, 6))
}

export const periodText = ({ type, date, endDate }: TrendPeriod) => type === PeriodType.Week ? `${date}至${endDate}` : date

/** Whole weeks from Monday to Sunday, or years. Days and months are picked from the calendar. */
export function listedPeriods(kind: PeriodKind): ListedPeriod[] | undefined {
  const texts = kind === 'week' ? getWeekRangesBefore(today.value, WEEK_COUNT) : kind === 'year' ? getYearList(today.value).map(String) : undefined
  return texts?.map(text => ({ text, start: text.split('至')[0] }))
}
