import { PeriodType } from '@/domain/vitals/metricCodes'
import { getLastWeekRange, getPeriodBefore } from '@/utils/DateUtils'

/** The periods of the package report, in the order of its tabs. */
export const reportPeriods = [
  { label: '周报', type: PeriodType.Week, initial: getLastWeekRange },
  { label: '月报', type: PeriodType.Month, initial: () => getPeriodBefore(Date.now(), 1, PeriodType.Month) },
  { label: '年报', type: PeriodType.Year, initial: () => getPeriodBefore(Date.now(), 1, PeriodType.Year) },
]

export type ReportPeriod = typeof reportPeriods[number]

/** A week is written as its first and last day, joined by "至". */
export function datesOf(period: string) {
  const [date, endDate = ''] = period.split('至')
  return { date, endDate }
}
