import type { Ref } from 'vue'
import type { MonitorReportQuery } from '../report/reportQuery'
import type { Latest } from './latest'
import type { VitalSignTab } from './views'
import type { MetricCell } from '@/features/vitals/DataMetric/metricCell'
import type { Modal } from '@/hooks/useModalPromise'
import { computed, onMounted } from 'vue'
import { ApiModel } from '@/api/model'
import { isOwn } from '@/features/account/personOf'
import { keepFresh } from '@/hooks/keepFresh'
import { useLoaded } from '@/hooks/useLoaded'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { appCache } from '@/utils/cache'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'
import { modellingNotice } from '../modelling'
import { openAbnormalList } from '../openAbnormalList'
import { reportParams } from '../report/reportQuery'
import { useCalibrationButtons } from '../useCalibrationButtons'
import { isAbnormal, statisticCells, summarise } from './summary'
import { vitalSignViews } from './views'

export interface VitalSignViewProps {
  type: VitalSignTab
  userId: number | string
  /** Of the person shown; "1" is a man. */
  sex: number | string
}

/** A view is made for one sign of one person: its properties don't change while it lives. */
export function useVitalSignView({ type, userId, sex }: VitalSignViewProps, dialog: Ref<Modal | undefined>) {
  const view = vitalSignViews[type]

  const { data: latest, status: latestStatus, load: loadLatest } = useLoaded(async () => {
    const reading = await view.loadLatest(userId)
    return { data: { ...reading, isAbnormal: isAbnormal(view, reading.value, sex) } }
  }, {} as Latest)
  onMounted(loadLatest)

  const { answer: summary, status, choose: loadData, refresh: refreshReport } = usePeriodAnswer(async (period: MonitorReportQuery) => {
    const { data } = await view.loadReport(reportParams(period, userId))
    return summarise(view, data ?? {}, period.type, sex)
  })
  const refresh = () => Promise.all([loadLatest(), refreshReport()])
  keepFresh(refresh)

  function abnormalCell(list: 'hightList' | 'lowList'): MetricCell[] {
    const label = view[list]
    const click = () => openAbnormalList(summary.value?.[list] ?? [], { navTitle: label!, dataType: view.dataType, sex, userId })
    return label ? [{ label, value: summary.value?.[list].length ?? '--', unit: '次', status: 0, click }] : []
  }
  const counts = computed<MetricCell[]>(() => [
    { label: '正常', value: summary.value?.normalCount ?? '--', unit: '次', status: 1 },
    ...abnormalCell('hightList'),
    ...abnormalCell('lowList'),
  ])

  async function showHemoglobin() {
    const answer = await ApiModel.health.GetHemoglobinData({ userId }).catch(() => undefined)
    if (!answer)
      return
    if (answer.data?.code === 2)
      dialog.value?.showModal({ content: `您当前糖化血红蛋白值为\n${Number(answer.data.hemoglobin).toFixed(2)}%`, showCancel: false, confirmText: '我知道了' })
    else
      toast(answer.data?.code === 1 ? '未满90天，暂未出具糖化血红蛋白信息！' : '暂无数据')
  }

  const opens = (label: string, page: string, query = {}) => ({ label, run: () => openPage(`/package-health/pages/${page}/index`, { ...query, userId }) })
  const calibrates = useCalibrationButtons(userId)
  const buttons = computed(() => {
    switch (type) {
      case 'dbp':
        return [calibrates('血压校准', 'dbp-calib')]
      case 'sugar':
        return [{ label: '动态血糖', run: refresh }, { label: '糖化血红蛋白', run: showHemoglobin }, calibrates('血糖校准', 'sugar-calib')]
      case 'uric':
        return [
          opens('尿酸信息', 'perfect-uric-acid', { type: 1 }),
          calibrates('尿酸校准', 'uric-calib'),
          ...Number(latest.value.modelStatus) === 1 ? [{ label: '建模说明', run: () => dialog.value?.showModal(modellingNotice('尿酸')) }] : [],
        ]
      default:
        return []
    }
  })

  const withholdsTemperatures = type === 'temp' && isOwn(userId) && (appCache.get('user-info') || undefined)?.deviceType === 'Q2'

  return {
    view,
    latest,
    lacksLatest: computed(() => latestStatus.value === 'failed' && latest.value.value === undefined),
    buttons,
    counts,
    statistics: computed(() => statisticCells(view, summary.value)),
    chartData: computed(() => summary.value?.chartData),
    scopeDesc: view.scopeDesc?.(sex),
    extraTip: withholdsTemperatures ? '监测环境及方式异常的情况下，不出具具体的温度值。' : '',
    status,
    loadData,
    refresh,
  }
}
