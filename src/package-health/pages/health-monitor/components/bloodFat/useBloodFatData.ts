/*
 * Feeds a blood fat view from two separate requests: the latest estimate, loaded on mount and
 * turned into circles, and the trend of a chosen period, turned into report blocks. Both follow
 * the order of `bloodFats`, which is how names and values are matched by index. Until a period has
 * been answered, `blockOf` makes the same blocks without a report, so the view has its full layout
 * from the start.
 */
import type { Ref } from 'vue'
import type { MonitorChartData } from '../report/chartData'
import type { MonitorReportQuery } from '../report/reportQuery'
import type { Latest } from '../vitalSign/latest'
import type { BloodFat } from './bloodFats'
import type { PeriodType } from '@/domain/vitals/metricCodes'
import type { BloodFatTrend, LatestEstimate } from '@/domain/vitals/monitorReports'
import type { BloodFatKey } from '@/domain/vitals/vitalSigns'
import type { MetricCell } from '@/features/vitals/DataMetric/metricCell'
import type { Modal } from '@/hooks/useModalPromise'
import { computed, onMounted } from 'vue'
import { ApiModel } from '@/api/model'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { bucketByPeriod, HOURLY } from '@/domain/vitals/monitorSlots'
import { bloodFatRangeText, getBloodFatStatus, getBloodFatStatusText, hasBloodFatBounds } from '@/domain/vitals/vitalSigns'
import { keepFresh } from '@/hooks/keepFresh'
import { useLoaded } from '@/hooks/useLoaded'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { circleText } from '../circleText'
import { modellingNotice } from '../modelling'
import { openAbnormalList } from '../openAbnormalList'
import { chartDataOf } from '../report/chartData'
import { reportParams } from '../report/reportQuery'
import { useCalibrationButtons } from '../useCalibrationButtons'
import { latestEstimate } from '../vitalSign/latest'
import { bloodFats } from './bloodFats'

/** One blood fat over the chosen period. */
export interface BloodFatReportBlock extends BloodFat {
  /** The normal range. */
  scopeDesc: string
  counts: MetricCell[]
  chartData: MonitorChartData
}

/** A fat that the record lacks does not take the record's time. */
function circleOf(estimate: LatestEstimate<BloodFatKey> | null, key: BloodFatKey): Latest {
  // Without the fat's key only the status is handed on, so neither a value nor a time from the
  // record can show up in this circle.
  const latest = latestEstimate(estimate?.data && key in estimate.data ? estimate : { status: estimate?.status }, key)
  // A 0 or a missing value reads "--" and must not be judged, or "not measured" could be flagged.
  // Here 1 means abnormal, whereas in the count cells of `blockOf` the abnormal cell has status 0.
  return { ...latest, isAbnormal: circleText(latest.value) !== '--' && getBloodFatStatus(latest.value, key) === 1 }
}

function blockOf(userId: number | string, fat: BloodFat, report?: { trend: BloodFatTrend | null, period: PeriodType }): BloodFatReportBlock {
  // No report, a null trend and a trend without this fat all end here as four undefined values.
  const { list, normalCount, abnormalCount, abnormalList } = report?.trend?.[fat.key] ?? {}
  // A count needs readings behind it: 0 with an empty list shows "--", but 0 among real readings
  // shows 0.
  const shown = (count: typeof normalCount) => list?.length ? count ?? '--' : '--'
  const click = () => openAbnormalList(abnormalList ?? [], { navTitle: fat.name, dataType: VitalSignType.BloodFat, bloodFatType: fat.bloodFatType, userId })
  // Slots depend on the period's type, so without a report there are none and the chart gets an
  // empty list.
  const slots = report ? bucketByPeriod(report.period, list, 'value', HOURLY) : []
  return {
    ...fat,
    scopeDesc: bloodFatRangeText(fat.key),
    counts: [
      { label: '正常', value: shown(normalCount), unit: '次', status: 1 },
      { label: fat.abnormalLabel, value: shown(abnormalCount), unit: '次', status: 0, statusText: '异常', click },
    ],
    chartData: chartDataOf(slots, VitalSignType.BloodFat, value => hasBloodFatBounds(fat.key) ? getBloodFatStatusText(getBloodFatStatus(value, fat.key)) : '', fat.key),
  }
}

/** A view is made for one person, who does not change while it lives. */
export function useBloodFatData(userId: number | string, dialog: Ref<Modal | undefined>) {
  const { data: latest, status: latestStatus, load: loadLatest } = useLoaded(async () => {
    const { data } = await ApiModel.health.GetBloodFatLastData({ id: userId })
    return { data: bloodFats.map(({ key }) => circleOf(data, key)) }
  }, [])
  onMounted(loadLatest)

  // The blocks are built inside the request, so a trend is always cut into slots by the period it
  // was asked for.
  const { answer: report, status, choose: loadData, refresh: refreshReport } = usePeriodAnswer(async (period: MonitorReportQuery) => {
    const { data: trend } = await ApiModel.health.getBloodFatTrend(reportParams(period, userId))
    return bloodFats.map(fat => blockOf(userId, fat, { trend, period: period.type }))
  })

  const refresh = () => Promise.all([loadLatest(), refreshReport()])
  keepFresh(refresh)

  const calibrates = useCalibrationButtons(userId)
  // All circles come from one answer, so the first speaks for the record. Before that answer the
  // status is NaN and the button stays away.
  const buttons = computed(() => [
    calibrates('血脂校准', 'bloodfat-calib'),
    ...Number(latest.value[0]?.modelStatus) === 1 ? [{ label: '建模说明', run: () => dialog.value?.showModal(modellingNotice('血脂')) }] : [],
  ])

  // `lacksLatest` needs a failed load and an empty list: a failure with values still at hand does
  // not count.
  return {
    circles: computed(() => bloodFats.map(({ name }, index) => ({ name, ...latest.value[index] }))),
    lacksLatest: computed(() => latestStatus.value === 'failed' && !latest.value.length),
    buttons,
    blocks: computed(() => report.value ?? bloodFats.map(fat => blockOf(userId, fat))),
    status,
    loadData,
    refresh,
  }
}
