// For the older reports. The new ones have functions of these names in `package-health-self/utils`.
import type { OrganStatusModel } from '@/domain/reports/healthStatus'
import type { StatusTrendEntry, StatusTrendPoint } from '@/domain/reports/statusTrend'
import dayjs from 'dayjs'
import { HealthStatusCode, organStatusOf, withoutGradeAsNoData } from '@/domain/reports/healthStatus'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { olderReportPalette, statusTotalRows, trendEntryOf } from '@/domain/reports/statusTrend'

const colorOf = (result?: number | null) => olderReportPalette.trend[Number(result ?? 0) + 1]
const MONTHS_OF_A_YEAR = 12

/** What the back end grades, as the older reports show it. */
export const healthStatuUtils = {
  /** The last count of a status holds. */
  getStatusNumList: (counts: { result: number, count: number }[]) =>
    statusTotalRows(code => counts.filter(({ result }) => Number(result) === code).pop()?.count, olderReportPalette),

  getHealthDaysStatus: (points: StatusTrendPoint[], pattern: string) => points.map(point => trendEntryOf(point, pattern, colorOf(point.result))),

  /** A month without a grade shows as one with too little data. Months to come are left out. */
  getHealthYearStatus(points: StatusTrendPoint[], pattern: string, year: string) {
    const entryOf = (point: StatusTrendPoint): StatusTrendEntry => {
      const entry = trendEntryOf(point, pattern, colorOf(point.result))
      return { ...entry, dateTime: `${entry.dateTime}月` }
    }
    if (points.length === MONTHS_OF_A_YEAR)
      return points.map(entryOf)
    const now = dayjs()
    const months = year === now.format('YYYY') ? now.month() + 1 : MONTHS_OF_A_YEAR
    return Array.from({ length: months }, (_, index) => {
      const date = `${year}-${String(index + 1).padStart(2, '0')}`
      const point = points.filter(point => point.date === date).pop()
      return entryOf(point ?? { createTime: `${date}-01 00:00:00`, date, healthyId: 0, result: HealthStatusCode.TooLittleData, userId: 0 })
    })
  },

  dealHealthStatus: (analyse?: { status?: number | null } | null) => withoutGradeAsNoData(analyse?.status),
  dealHealthStatusHealthly: (healthy?: { result?: number | null } | null) => withoutGradeAsNoData(healthy?.result),
  getOrganHealthStatus: organStatusOf,

  getSingleOrganHealth(points: (OrganStatusModel & StatusTrendPoint)[], reportType: number) {
    const isYear = reportType === ReportInfoType.Year
    return points.map((point) => {
      const entry = trendEntryOf(point, isYear ? 'MM' : 'MM-DD', olderReportPalette.organ[organStatusOf(point)])
      return isYear ? { ...entry, dateTime: `${entry.dateTime}月` } : entry
    })
  },
}
