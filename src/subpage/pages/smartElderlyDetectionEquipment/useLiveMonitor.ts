import type { ElderlyBodyData } from '@/domain/care/bodyData'
import type { LoadStatus } from '@/hooks/useLoaded'
import { onHide, onLoad, onShow } from '@dcloudio/uni-app'
import { computed, ref, shallowRef } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { liveSeries, sampleTimeText } from '@/domain/care/bodyData'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { usePageShown } from '@/hooks/usePageShown'
import { usePageTimer } from '@/hooks/usePageTimer'
import { getNormalRangeText } from '@/subpage/utils/normalRangeText'
import { readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'

const POLL_MS = 12_000

const CHARTS = [
  { title: '心率', dataType: VitalSignType.HeartRate, list: 'hrList', fallbackMax: 140 },
  { title: '呼吸率', dataType: VitalSignType.Respiration, list: 'respList', fallbackMax: 25 },
] as const

const TIMES = [
  { label: '上床时间', picture: 'shangchuang.png', field: 'onBedTime' },
  { label: '入睡时间', picture: 'rushui.png', field: 'sleepStart' },
] as const

export function useLiveMonitor() {
  let deviceId = ''
  const body = shallowRef<ElderlyBodyData>({})
  /** "loaded" from the first answer on. */
  const status = ref<LoadStatus>('loading')
  const isShown = usePageShown()
  const timer = usePageTimer()
  let lastAsked = 0
  let lastShown = 0

  // Not `useLoaded`: on a line that takes longer than the pause between polls, it would drop every answer.
  async function poll() {
    timer.cancelAll()
    timer.after(POLL_MS, poll)
    const call = ++lastAsked
    if (!lastShown)
      status.value = 'loading'
    try {
      const { data } = await ApiModel.main.getDeviceBodyData({ deviceId })
      if (call > lastShown) {
        lastShown = call
        body.value = data ?? {}
        status.value = 'loaded'
      }
    }
    catch (failure) {
      if (isShown.value)
        explainFailure(failure, '获取设备数据失败')
      if (!lastShown)
        status.value = 'failed'
    }
  }

  onLoad(query => deviceId = readQuery(query).id ?? '')
  onShow(poll)
  onHide(timer.cancelAll)

  const times = computed(() => TIMES.map(({ field, ...look }) => {
    const time = body.value[field]
    return { ...look, text: time ? sampleTimeText(time, 'MM-DD HH:mm') : '--' }
  }))
  const charts = computed(() => CHARTS.map(({ title, dataType, list, fallbackMax }) =>
    ({ title, dataType, caption: getNormalRangeText(dataType, storage.get('sex')), series: liveSeries(body.value[list] ?? [], fallbackMax) })))

  return { body, times, charts, status, poll }
}
