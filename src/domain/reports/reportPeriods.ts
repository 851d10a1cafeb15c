import { DAY_PATTERN, formatDateByPattern } from '@/utils/DateUtils/format'
import { REPORT_DAY_START } from '@/utils/DateUtils/ranges'
import { dayBeginningAt } from '@/utils/DateUtils/today'

/** The `dateType` of a report. The reports on the last 7 and 30 days send `Week` with their own bounds. */
export enum ReportInfoType {
  Day = 1,
  Week = 2,
  Month = 3,
  Year = 4,
  /** The last 24 hours. */
  Hour = 5,
}

const latestReportDay = dayBeginningAt(REPORT_DAY_START)

/** The latest report day that has ended. */
export const getDefaultReportQueryDate = (pattern = DAY_PATTERN) => formatDateByPattern(latestReportDay.value, pattern)

/** What the back end is asked for. The 24-hour report has no bounds, a day, month or year only a start. */
export interface ReportQuery {
  userId: number
  dateType: ReportInfoType
  startTime?: string | number
  endTime?: string
}
