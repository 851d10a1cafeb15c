import type { PeriodReportParams } from '@/domain/vitals/monitorReports'
import { PeriodType } from '@/domain/vitals/metricCodes'

/** A period as the chooser names it: a month is its first day. */
export type MonitorReportQuery = Omit<PeriodReportParams, 'id'>

/** The back end takes a month without a day. */
export function reportParams(query: MonitorReportQuery, id: PeriodReportParams['id']): PeriodReportParams {
  return { ...query, date: query.type === PeriodType.Month ? String(query.date).replace(/-\d+$/, '') : query.date, id }
}
