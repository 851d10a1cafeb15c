import { reportMetrics } from '@/domain/reports/reportMetrics'
import { openPage } from '@/utils/route'
import { hasLoginSession } from '@/utils/session'
import { goToLogin } from '@/utils/tools/navigation'

interface AbnormalPeriod {
  /** The report's `dateType`. */
  timeType: number
  date: string
  endDate: string
  userId: number
}

/** The readings that a report's card counted as abnormal: the watch's or, for a report on them, the health records. The uric acid's limit depends on the person's sex. */
export function openAbnormalReadings(title: string, { timeType, date, endDate, userId }: AbnormalPeriod, sex?: number | string | null, ofRecords = false) {
  const metric = reportMetrics.find(metric => metric.title === title)
  if (!metric)
    return
  if (!hasLoginSession())
    return void goToLogin()
  openPage(metric.abnormalPage, { timeType, date, endDate, ...ofRecords ? { exceptionType: metric.recordType, type: 1 } : { exceptionType: metric.signType }, userId, ...title === '尿酸' && sex && { sex } })
}
