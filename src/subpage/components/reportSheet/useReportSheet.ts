import type { OlderPeriod, OlderReportPage, ReportView } from './reportViews'
import type { HealthReportInfo, ReportCategoryCounts, ReportPerson } from '@/domain/reports/olderReport'
import { computed, reactive, shallowRef, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { gradeOfStatus, HealthStatusCode } from '@/domain/reports/healthStatus'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { keepCurrent } from '@/hooks/keepCurrent'
import { keepFresh } from '@/hooks/keepFresh'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { healthStatuUtils } from '@/subpage/utils/healthStatuUtils'
import { formatNow } from '@/utils/DateUtils'
import { reportViews } from './reportViews'

interface LoadedReport {
  info: HealthReportInfo
  /** What the analysis cards are about. */
  period: OlderPeriod
}

/** Throws for an answer without what the report stands on: it must not read as a healthy day. An empty list may come as null. */
function requireParts(info: HealthReportInfo | null, isOneDay: boolean): HealthReportInfo {
  const parts = isOneDay ? [info?.user, info?.healthy, info?.sleep?.model, info?.adorn] : [info?.user, info?.analyse, info?.healthTotal !== undefined, info?.healthTrend !== undefined]
  if (!info || parts.some(part => !part))
    throw new Error('The report lacks a part')
  return info
}

/** One older report on one person. */
export function useReportSheet(page: OlderReportPage, userId: number) {
  const view: ReportView = reportViews[page]
  const { reportType } = view
  const isOneDay = reportType === ReportInfoType.Day || reportType === ReportInfoType.Hour
  const firstPeriod = computed(view.firstPeriod)
  const period = shallowRef(firstPeriod.value)
  /** He stays on the screen while another period is loading. */
  const person = shallowRef<ReportPerson>()

  async function request(chosen: OlderPeriod): Promise<LoadedReport> {
    const { data } = reportType === ReportInfoType.Hour
      ? await ApiModel.main.get24HourHealhtData({ id: userId })
      : await ApiModel.main.getReportInfo({ id: userId, type: reportType, ...chosen })
    const info = requireParts(data, isOneDay)
    const date = reportType === ReportInfoType.Hour ? formatNow('YYYY-MM-DD HH:mm:ss') : isOneDay ? info.healthy?.createTime || chosen.date : chosen.date
    return { info, period: { ...chosen, date } }
  }

  const main = usePeriodAnswer((chosen: OlderPeriod) => request(chosen).catch((failure) => {
    console.error('获取报告数据失败:', failure)
    throw failure
  }))
  const counts = usePeriodAnswer(async (chosen: OlderPeriod): Promise<ReportCategoryCounts> => (await ApiModel.main.getReportAvg({ id: userId, type: reportType, ...chosen })).data ?? {})
  // Whatever they were before is older than the report that now stands around them.
  watch(counts.status, now => now === 'failed' && (counts.answer.value = undefined))

  async function show(chosen: OlderPeriod, ask: 'choose' | 'refresh' = 'choose') {
    period.value = chosen
    await main[ask](chosen)
    const loaded = main.answer.value
    if (period.value !== chosen || main.status.value !== 'loaded' || !loaded)
      return
    person.value = loaded.info.user ?? undefined
    counts[ask](loaded.period)
  }
  if (userId) {
    show(period.value)
    keepCurrent(period, () => firstPeriod.value, show)
    if (reportType === ReportInfoType.Hour)
      keepFresh(() => show({ ...period.value }, 'refresh'))
  }

  const info = computed(() => main.answer.value?.info)
  const shownPeriod = computed(() => info.value ? main.answer.value!.period : period.value)
  const status = computed(() => Number((isOneDay ? info.value?.healthy?.result : info.value?.analyse?.status) ?? 0))
  const grade = computed(() => gradeOfStatus(status.value))

  return reactive({
    view,
    userId,
    isOneDay,
    /** A loaded day has the report's own time. */
    period: shownPeriod,
    periodText: computed(() => view.periodText(shownPeriod.value)),
    loadStatus: main.status,
    person,
    info,
    counts: counts.answer,
    countsStatus: counts.status,
    reloadCounts: counts.reload,
    status,
    grade,
    /** Nobody is healthy for want of data or of a text. */
    withoutAdvice: computed(() => status.value === HealthStatusCode.Healthy ? '身体健康，请继续保持' : status.value > HealthStatusCode.Healthy ? '--' : grade.value.name),
    bodyStatus: computed(() => isOneDay ? healthStatuUtils.dealHealthStatusHealthly(info.value?.healthy) : healthStatuUtils.dealHealthStatus(info.value?.analyse)),
    choose: (start: string) => show(view.periodFrom!(start)),
    reload: () => show({ ...period.value }),
  })
}
