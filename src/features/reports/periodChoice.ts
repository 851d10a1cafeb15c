import type { Moment } from '@/components/pickers/dateWheels'
import type { ListedPeriod, PeriodKind } from '@/components/pickers/periodKinds'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { getWeekRangesBefore, getYearList, today } from '@/utils/DateUtils'

export interface PeriodChoice {
  kind: PeriodKind
  title?: string
  list?: ListedPeriod[]
  min?: Moment
  max?: Moment
}

const WEEKS = 101

/** What another period of a report is chosen from: the complete weeks, the years, or a calendar between two bounds. */
export function periodChoiceOf(reportType: number, { min, max, latestYear = today.value }: { min: string, max?: Moment, latestYear?: string }): PeriodChoice | undefined {
  switch (reportType) {
    case ReportInfoType.Day: return { kind: 'day', min, max }
    case ReportInfoType.Week: return { kind: 'week', title: '选择时间', list: getWeekRangesBefore(today.value, WEEKS).map(text => ({ text, start: text.split('至')[0] })) }
    case ReportInfoType.Month: return { kind: 'month', min, max }
    case ReportInfoType.Year: return { kind: 'year', title: '选择时间', list: getYearList(latestYear).map(year => ({ text: String(year), start: String(year) })) }
  }
}
