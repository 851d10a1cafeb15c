import type { PeriodReportParams } from '@/domain/monitorReports'
import { PeriodType } from '@/domain/metricCodes'
import { useLoaded } from '@/hooks/useLoaded'

/** A period as the chooser names it: a month is its first day. */
export type MonitorReportQuery = Omit<PeriodReportParams, 'id'>

/** What `request` makes of the chosen period. The answer for a period that is no longer chosen is dropped. */
export function usePeriodReport<Report>(request: (period: MonitorReportQuery) => Promise<Report>) {
  let period: MonitorReportQuery
  const { data: report, status, load: reload } = useLoaded(async () => ({ data: await request(period) }))

  async function loadData(query: MonitorReportQuery) {
    period = query.type === PeriodType.Month ? { ...query, date: String(query.date).replace(/-\d+$/, '') } : query
    await reload()
    // The previous period's figures must not stay under this one's date.
    if (status.value === 'failed')
      report.value = undefined
  }

  return { report, status, loadData, reload }
}
