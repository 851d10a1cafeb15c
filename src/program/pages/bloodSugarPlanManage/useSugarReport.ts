import type { PeriodKind } from '@/components/pickers/periodKinds'
import type { BoundMeter } from '@/domain/devices/meters'
import { computed, ref, shallowRef } from 'vue'
import { ApiModel } from '@/api/model'
import { MeterKind } from '@/domain/devices/meters'
import { BloodSugarType } from '@/domain/records/glucoseReports'
import { periodTypes } from '@/domain/vitals/metricCodes'
import { keepCurrent } from '@/hooks/keepCurrent'
import { useAnswer } from '@/hooks/useAnswer'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { buildSugarTrendChartData } from '@/program/utils/dealChartData'
import { periodAround } from '@/program/utils/sugarPeriods'
import { today } from '@/utils/DateUtils'
import { sugarSummaryOf } from './sugarSummary'

/** The chart and the statistics of one period. Which kind of reading they start on depends on the person's monitor, so that is asked for first. */
export function useSugarReport(userId: () => string) {
  const monitor = shallowRef<BoundMeter>()
  const sugarType = ref(BloodSugarType.Fingertip)
  const kind = ref<PeriodKind>('day')
  const period = shallowRef(periodAround('day', today.value))
  const hasAsked = ref(false)

  const report = usePeriodAnswer(async (_: void) => {
    hasAsked.value = true
    const [type, { start: date, end: endDate }] = [periodTypes[kind.value], period.value]
    const { data } = await ApiModel.programNet.findBloodSugarChartsData({ userId: userId(), type, date, endDate, tagType: 1, bloodSugarType: sugarType.value })
    const statistics = data ?? {}
    const chartData = statistics.dataList?.length ? buildSugarTrendChartData(statistics.dataList, statistics.min ?? 0, statistics.max ?? 0, type) : undefined
    return { statistics, chartData }
  })

  function chooseSugarType(chosen: BloodSugarType) {
    sugarType.value = chosen
    report.choose()
  }

  function choosePeriod(chosen: PeriodKind, moment = today.value) {
    kind.value = chosen
    period.value = periodAround(chosen, moment)
    report.choose()
  }

  keepCurrent(period, () => periodAround(kind.value, today.value), () => choosePeriod(kind.value))

  const monitors = useAnswer(() => ApiModel.main.getBindDeviceList({ deviceType: MeterKind.ContinuousGlucoseMonitor, userId: userId() }), (bound) => {
    const isFirstSeen = !monitor.value && !!bound?.length
    monitor.value = bound?.[0] ?? monitor.value
    if (isFirstSeen)
      chooseSugarType(BloodSugarType.Continuous)
    else
      report.reload()
  })

  return {
    monitor,
    sugarType,
    kind,
    period,
    status: computed(() => !hasAsked.value && monitors.status.value === 'failed' ? 'failed' : report.status.value),
    chartData: computed(() => report.answer.value?.chartData),
    summary: computed(() => sugarSummaryOf(report.answer.value?.statistics)),
    /** A day of fingertip readings is too few for a line. */
    showsLine: computed(() => kind.value !== 'day' || sugarType.value === BloodSugarType.Continuous),
    chooseSugarType,
    choosePeriod,
    load: monitors.load,
  }
}
