import type { ReportKind, ReportPage, ReportPeriod } from './reportKinds'
import type { PageQuery } from '@/utils/route'
import { computed, reactive, shallowRef, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { gradeOfStatus, withoutGradeAsNoData } from '@/domain/reports/healthStatus'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { keepCurrent } from '@/hooks/keepCurrent'
import { keepFresh } from '@/hooks/keepFresh'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { formatNow } from '@/utils/DateUtils'
import { imgUrl } from '@/utils/envConfig'
import { buildUrl } from '@/utils/route'
import { hasLoginSession, readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'
import { reportKinds } from './reportKinds'

const CARD_PICTURE = `${imgUrl}/WeChat/newImage/bg_share_health_report.png`

/** The figures of one section. They may fail while the rest of the report stands. */
function useSection<Answer extends object>(request: (period: ReportPeriod) => Promise<Answer>) {
  const { answer, status, ...ways } = usePeriodAnswer(request)
  // Whatever it showed before is older than the report that now stands around it.
  watch(status, now => now === 'failed' && (answer.value = undefined))
  return { answer, status: computed(() => answer.value ? 'loaded' : status.value), ...ways }
}

/** One report on one person: the assessment comes first, and the figures of its sections only after it. */
export function useReport(page: ReportPage, query: PageQuery, onContentChange: () => unknown) {
  const kind: ReportKind = reportKinds[page]
  const { dateType } = kind
  const userId = Number(query.userId) || Number(storage.get('userId')) || 0
  const isShared = !!query.isShare
  const isOneNight = dateType === ReportInfoType.Day || dateType === ReportInfoType.Hour
  const period = shallowRef(kind.openingPeriod(query))
  const loadedAt = shallowRef('')

  const boundsOf = ({ start, end }: ReportPeriod) => start ? { startTime: start, endTime: end } : {}
  const requestOf = (chosen: ReportPeriod) => ({ userId, dateType, ...boundsOf(chosen) })

  const assessment = usePeriodAnswer(async (chosen: ReportPeriod) => (await ApiModel.main.getHealthAssessment({ ...requestOf(chosen), hasClient: 1 })).data ?? {})
  const indicators = useSection(async chosen => (await ApiModel.main.getReportIndicatorData(requestOf(chosen))).data ?? {})
  const sport = useSection(async chosen => (await ApiModel.main.getReportSportAnalysis(requestOf(chosen))).data ?? {})
  const night = useSection(async ({ start }) => (await ApiModel.program.getSleepDataByDay({ userId, date: start || formatNow('YYYY-MM-DD') })).data ?? {})
  const nights = useSection(async chosen => (await ApiModel.main.getSleepByCycle(requestOf(chosen))).data ?? {})

  async function show(chosen: ReportPeriod, ask: 'choose' | 'refresh' = 'choose') {
    period.value = chosen
    await assessment[ask](chosen)
    if (period.value !== chosen || assessment.status.value !== 'loaded')
      return
    loadedAt.value = formatNow('YYYY-MM-DD HH:mm:ss')
    onContentChange()
    for (const section of [indicators, sport, isOneNight ? night : nights])
      void section[ask](chosen)
  }
  watch(() => [indicators, sport, night, nights].map(({ status }) => status.value), onContentChange)

  const report = computed(() => assessment.answer.value ?? {})
  /** A refresh that fails leaves the report on the screen. */
  const loadStatus = computed(() => assessment.answer.value ? 'loaded' : assessment.status.value)
  const status = computed(() => Number(report.value.assessment?.status ?? 0))

  const sharePath = computed(() => buildUrl(`/package-health-self/pages/report/${page}`, {
    userId,
    isShare: true,
    invitePhone: (!isShared && readUserInfoBean()?.user?.phone) || '',
    inviteType: 1,
    ...period.value.end ? { reportStartTime: period.value.start, reportEndTime: period.value.end } : { reportTime: period.value.start },
  }))

  show(period.value)
  keepCurrent(period, () => kind.openingPeriod(query), show)
  if (dateType === ReportInfoType.Hour)
    keepFresh(() => show({ ...period.value }, 'refresh'))

  return reactive({
    kind,
    userId,
    isShared,
    isOneNight,
    period,
    periodText: computed(() => kind.periodText(period.value, assessment.answer.value ? loadedAt.value : '')),
    loadStatus,
    report,
    status,
    grade: computed(() => gradeOfStatus(status.value)),
    bodyStatus: computed(() => withoutGradeAsNoData(status.value)),
    indicators,
    sport,
    night,
    nights,
    card: computed(() => ({ type: 5 as const, title: `${report.value.name || '--'}的${kind.shareTitle}`, imageUrl: CARD_PICTURE, path: sharePath.value })),
    choose: (start: string) => show(kind.periodFrom!(start)),
    reload: () => show({ ...period.value }),
    /** What WeChat's own menu sends. */
    shareMenuCard() {
      if (kind.shareTitle && (kind.guestsMayShare || hasLoginSession()))
        return { title: '健康报告   一键看懂身体信号', path: sharePath.value, imageUrl: CARD_PICTURE }
    },
  })
}
