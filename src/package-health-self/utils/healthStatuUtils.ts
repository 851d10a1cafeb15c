// For the new reports. The older ones have functions of these names in `subpage/utils`.
import type { HealthyTrend, TrendPoint } from '@/domain/reports/healthAssessment'
import type { OrganStatusModel } from '@/domain/reports/healthStatus'
import type { StatusTrendEntry, StatusTrendPoint } from '@/domain/reports/statusTrend'
import { HealthStatusCode, organStatusOf, withoutGradeAsNoData } from '@/domain/reports/healthStatus'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { newReportPalette, statusTotalRows, trendEntryOf } from '@/domain/reports/statusTrend'

/**
 * A day with this code gets the colour of an empty block, before any palette is asked.
 */
const NOT_RECORDED = -2
const TREND_EMPTY_COLOR = '#F5F6F8'
const UNKNOWN_COLOR = '#C8C9CC'

const DAY_COUNTS: Partial<Record<HealthStatusCode, keyof HealthyTrend>> = {
  [HealthStatusCode.Healthy]: 'healthy',
  [HealthStatusCode.SubHealthy]: 'subHealthy',
  [HealthStatusCode.Ill]: 'disease',
  [HealthStatusCode.TooLittleData]: 'dataInsufficient',
  [HealthStatusCode.Modelling]: 'building',
}

/**
 * A year's strip is labelled by month, as "03", the others by day, as "03-01".
 */
const labelPattern = (reportType: number) => reportType === ReportInfoType.Year ? 'MM' : 'MM-DD'

/** A day without a time of day, which iOS could not read as a date and time. */
export const startOfDay = (date: string) => date.includes(':') ? date : `${date} 00:00:00`

/** What the back end grades, as the new reports show it. */
export const healthStatuUtils = {
  getHealthyTrendColor(code: number | string) {
    // The palette begins with the colour for -1, hence the shift by one: code 3 reads index 4. A
    // code beyond its end, or one that is no number, gets the grey.
    return Number(code) === NOT_RECORDED ? TREND_EMPTY_COLOR : newReportPalette.trend[Number(code) + 1] ?? UNKNOWN_COLOR
  },

  getTrendColor(code: number | string) {
    // The code is first turned into an organ status, so the colours differ from those above: -1 is
    // grey here and blue there.
    return Number(code) === NOT_RECORDED ? TREND_EMPTY_COLOR : newReportPalette.organ[organStatusOf({ idHealth: Number(code) })] ?? UNKNOWN_COLOR
  },

  buildHealthyTrendTotal(trend?: HealthyTrend | unknown[] | null) {
    // An array holds no totals and gives no rows. Each row's code is looked up in `DAY_COUNTS` to
    // find the field with its days; a field that is absent comes out as 0 days.
    return !trend || Array.isArray(trend) ? [] : statusTotalRows(code => trend[DAY_COUNTS[code]!] as number, newReportPalette)
  },

  buildHealthyTrendPoints(trend: HealthyTrend | TrendPoint[] | null | undefined, reportType: number = ReportInfoType.Month): StatusTrendEntry[] {
    // The points arrive either as the array itself or inside the trend object. Whatever else comes
    // gives an empty strip.
    const points = Array.isArray(trend) ? trend : trend?.points
    return (Array.isArray(points) ? points : []).map((point) => {
      const date = point.date || point.createTime || ''
      // `status` wins over `result`. A point with neither counts as 0, not as -2, so it does not
      // look like a day without a record.
      const result = Number(point.status ?? point.result ?? 0)
      // Named through the object and not through `this`, so the method also works when it is
      // passed on detached.
      return trendEntryOf({ createTime: startOfDay(date), date, result }, labelPattern(reportType), healthStatuUtils.getHealthyTrendColor(result))
    })
  },

  getHealthDaysStatus: (days: StatusTrendPoint[], pattern: string) =>
    days.map(day => trendEntryOf(day, pattern, healthStatuUtils.getHealthyTrendColor(day.result ?? 0))),

  dealHealthStatusHealthly: withoutGradeAsNoData,
  getOrganHealthStatus: organStatusOf,

  getSingleOrganHealth(points: (StatusTrendPoint & OrganStatusModel)[] | null | undefined, reportType: number) {
    // An organ's own grade stands in where the point has no `result`.
    return (Array.isArray(points) ? points : []).map(point =>
      trendEntryOf(point, labelPattern(reportType), healthStatuUtils.getTrendColor(point.result ?? point.idHealth ?? 0)))
  },
}
