import type { ReportView } from './reportViews'
import type { ReportPerson } from '@/domain/reports/olderReport'
import { watch } from 'vue'
import { ApiModel } from '@/api/model'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { emitAppEvent } from '@/events'
import { useEarnedPoints } from '@/features/points/useEarnedPoints'
import { usePageShown } from '@/hooks/usePageShown'
import { globalData } from '@/store/globalData'
import { Encrypt } from '@/subpage/utils/ase'
import { getDateBefore } from '@/utils/DateUtils'
import { envConfig, imgUrl } from '@/utils/envConfig'
import { buildUrl } from '@/utils/route'

interface SharedReport {
  view: ReportView
  userId: number
  period: { date: string, endDate: string }
  person?: ReportPerson
}

const CARD_PICTURE = `${imgUrl}/WeChat/newImage/bg_share_health_report.png`

/** The hosted page of what is on the screen. */
export function reportShareLink({ view, userId, period: { date, endDate } }: SharedReport) {
  const start = view.reportType === ReportInfoType.Day ? getDateBefore(date, 1) : date
  return [`${envConfig.getHost()}/shareApi`, view.share!.link, Encrypt(String(userId)), start, ...endDate ? [endDate] : []].join('/')
}

/** Sharing a report earns points. Whoever came from the task hears of them there too. */
export function useReportShare(report: SharedReport, isTask: boolean) {
  const { popup, showScore } = useEarnedPoints()
  const isShown = usePageShown()

  async function earnPoints(type: number) {
    await ApiModel.main.shareRecord()
    emitAppEvent('refresh-integral', '')
    emitAppEvent('refresh-integral-mine', '')
    const { data: score } = await ApiModel.main.userAddIntegral({ type })
    if (!score || score <= 0)
      return
    if (isTask)
      Object.assign(globalData, { showPopup: true, score })
    const tell = () => showScore(score)
    // The share screen may still cover the page.
    isShown.value ? tell() : watch(isShown, tell, { once: true })
  }

  /** What the platform's share menu sends. */
  function shareCard() {
    const { share } = report.view
    if (!share)
      return { title: '健康报告   一键看懂身体信号', path: '/package-health-self/pages/report/24-hours-new', imageUrl: CARD_PICTURE }
    earnPoints(share.pointsType).catch(failure => console.warn('分享积分领取失败', failure))
    return { title: `${report.person?.name ?? ''}${share.title}`, path: buildUrl('/package-other/pages/h5/h5', { link: reportShareLink(report) }), imageUrl: CARD_PICTURE }
  }

  return { popup, shareCard }
}
