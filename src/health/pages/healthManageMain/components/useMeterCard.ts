import type { Ref } from 'vue'
import type { MeterCardKind, Side } from './meterCards'
import type { CardSubject, EmbeddedList } from './useCard'
import type { TrendPeriod } from '@/domain/records/trendAnswers'
import type { MetricCell } from '@/features/vitals/DataMetric/metricCell'
import type { Modal } from '@/hooks/useModalPromise'
import { computed, shallowRef } from 'vue'
import { ApiModel } from '@/api/model'
import { recordKinds } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { measureWithMeter } from '@/features/devices/measureWithMeter'
import { openFullList } from '@/features/records/RecordList/links'
import { useLoaded } from '@/hooks/useLoaded'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { openPage } from '@/utils/route'
import { meterCards } from './meterCards'
import { currentPeriod } from './trendPeriods'
import { isOwnCard, useCard } from './useCard'
import { useMeasuringPlan } from './useMeasuringPlan'

const NO_READING = { value: '--', time: '--', grade: '' }

export function useMeterCard(subject: CardSubject<MeterCardKind>, list: EmbeddedList, dialog: Ref<Modal | undefined>) {
  const { dataType, userId: id } = subject
  const view = meterCards[dataType]
  const { name, unit } = recordKinds[dataType]
  const isOwn = isOwnCard(subject)
  const plan = isOwn && dataType === RecordType.BloodPressure ? useMeasuringPlan() : undefined

  const { data: meters, status: metersStatus, load: loadMeters } = useLoaded(() => ApiModel.main.getBindDeviceList({ deviceType: view.meter, userId: id }))
  const { data: record, load: loadLatest } = useLoaded(() => ApiModel.programNet.getNewestAStripOfData({ id, dataType }))
  const latest = computed(() => record.value?.dataValue ? { ...view.latestOf(record.value), time: record.value.time } : NO_READING)

  const period = shallowRef(currentPeriod('day'))
  // One answer of the two requests, so that the tiles and the chart always tell of the same period.
  const { answer, status: trendStatus, choose, reload: loadTrend } = usePeriodAnswer(async () => {
    const query = { ...period.value, id, dataType }
    const trend = (await view.askTrend(query)).data ?? {}
    const abnormal = (await ApiModel.main.getStaticDataException(query)).data ?? {}
    return { chart: view.chartOf(trend, query), normal: trend.total?.normal ?? 0, high: view.abnormalOf('high', abnormal, trend), low: view.abnormalOf('low', abnormal, trend) }
  })

  function choosePeriod(chosen: TrendPeriod) {
    period.value = chosen
    return choose(chosen)
  }

  function abnormalTile(side: Side, label: string): MetricCell {
    const { count, list = [] } = answer.value?.[side] ?? {}
    const click = () => list.length && openPage('/subpage/pages/healthException/healthException', { list, dataType: view.sign, descTitle: label, bloodFatType: 0, userId: id })
    return { label, value: count ?? '--', unit: '次', status: 0, click }
  }

  const tiles = computed((): MetricCell[] => [
    { label: '正常', value: answer.value?.normal ?? '--', unit: '次', status: 1 },
    abnormalTile('high', `高${name}`),
    abnormalTile('low', `低${name}`),
  ])

  const { trigger: measure } = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    await measureWithMeter(view.meter, options => dialog.value?.showModal(options))
    unlock()
  })

  return {
    ...useCard(subject, list, () => [loadLatest(), loadTrend(), plan?.load(), isOwn && loadMeters()]),
    name,
    unit,
    grading: view.grading,
    latest,
    plan,
    period,
    choosePeriod,
    tiles,
    trendChart: computed(() => answer.value?.chart),
    trendStatus,
    /** Asks nobody to bind what he may have bound. */
    meterText: computed(() => isOwn ? (metersStatus.value === 'loaded' && !meters.value?.length ? '绑定设备' : '测量上传') : ''),
    measure,
    openAll: () => openFullList({ pageType: dataType, userId: id }),
  }
}
