import type { HealthFunctionItem, HealthFunctionList, HealthMainInfo, HealthManageConfig } from '@/domain/vitals/healthIndex'
import type { CachedValues } from '@/utils/cache'
import { ref, shallowReactive, watch } from 'vue'
import { inBackground } from '@/api/background'
import { ApiModel } from '@/api/model'
import { bluetoothLogger } from '@/bluetooth/logger'
import { HealthStatusCode } from '@/domain/reports/healthStatus'
import { estimateRecordsOf, monitorRecordsOf, watchSummaryOf } from '@/domain/vitals/healthIndex'
import { RecordType } from '@/domain/vitals/metricCodes'
import { isAbnormalFigure } from '@/features/records/result/abnormalFigures'
import { useNormalRanges } from '@/features/vitals/useNormalRanges'
import { useAnswer } from '@/hooks/useAnswer'
import { useLoaded } from '@/hooks/useLoaded'
import { useUserStore } from '@/store/modules/user'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { knownNumber, numberOrZero } from '@/utils/numbers'
import { storage } from '@/utils/storage'

const TYPE_LISTS = ['health-monitor-view-type', 'intelligent-view-type'] as const
/** The parts of what is shown, by their keys in the cache. */
const PARTS = ['device-card-info', 'health-info', 'health-monitor', 'intelligent-reason', ...TYPE_LISTS] as const
type Part = typeof PARTS[number]

const LAST_24_HOURS = 5

/** What the back end knows of the person shown. A part that is not known yet is `undefined`. */
export function usePersonHealth(id: () => number, isSelf: () => boolean) {
  const shown = shallowReactive<Partial<Pick<CachedValues, Part>>>({})
  const config = ref<HealthManageConfig>({})
  const ranges = useNormalRanges(id, isSelf)

  /** Every start opens on the user himself, so only his values are cached. */
  function show<Key extends Part>(part: Key, value: CachedValues[Key]) {
    shown[part] = value
    if (isSelf())
      appCache.set(part, value)
  }

  function takeMainInfo(info: HealthMainInfo = {}) {
    if (isSelf())
      useWatchStatusStore().follow4GWatch(info)
    const monitorRecords = monitorRecordsOf(info)
    show('device-card-info', watchSummaryOf(info))
    show('health-monitor', monitorRecords)
    show('intelligent-reason', estimateRecordsOf(info))
    bluetoothLogger.success('健康监测数据刷新成功', { dataTypes: Object.keys(monitorRecords) })
  }

  /** One name, two things: the types for the tiles, and in plain storage the whole list for the report pages. */
  function takeTypes(key: typeof TYPE_LISTS[number], items: HealthFunctionItem[]) {
    show(key, items.map(item => item.type).filter(Boolean))
    storage.set(key, items)
  }

  function takeFunctions(list?: HealthFunctionList) {
    if (!list)
      return
    config.value = list.healthManageConfig ?? {}
    storage.set('view-type-person', id())
    takeTypes('health-monitor-view-type', list.healthMonitoringList ?? [])
    takeTypes('intelligent-view-type', list.algoSimulationList ?? [])
  }

  const person = () => ({ id: id() || '' as const })
  const mainInfo = useAnswer(() => ApiModel.health.GetHealthMainInfo(person()), takeMainInfo)
  const functions = useAnswer(() => ApiModel.health.GetHealthFunctionList(person()), takeFunctions)
  const assessment = useAnswer(
    () => ApiModel.main.getHealthAssessment({ userId: person().id, dateType: LAST_24_HOURS }),
    report => show('health-info', { healthLevel: knownNumber(report?.assessment?.status) ?? HealthStatusCode.TooLittleData, star: numberOrZero(report?.assessment?.healthScore) }),
  )
  /** All four, of which the main info has the total cholesterol only. Only the praise waits for them, and it ends when they fail. */
  const bloodFats = useLoaded(() => inBackground(() => ApiModel.health.GetBloodFatLastData(person())))
  // A former level would pass for today's.
  watch(assessment.status, status => status === 'failed' && (shown['health-info'] = undefined), { flush: 'sync' })
  const loadSettings = () => useUserStore().getUserSettings(person()).catch(failure => console.warn('加载失败', failure))

  /**
   * Shows nothing of the person shown before. A `load` must follow at once: that is what drops his late answers.
   * The lists in plain storage stay until an answer replaces them: without any, a report would show every card.
   */
  function startOver() {
    for (const part of PARTS)
      Object.assign(shown, { [part]: (isSelf() && appCache.get(part)) || undefined })
    config.value = {}
    mainInfo.status.value = functions.status.value = assessment.status.value = bloodFats.status.value = 'loading'
    ranges.startOver()
  }

  startOver()

  return {
    shown,
    config,
    /** False also while they are not known. Depends on the stored bounds. */
    areFatsNormal: () => bloodFats.status.value === 'loaded' && !isAbnormalFigure(RecordType.BloodFat, bloodFats.data.value?.data ?? {}),
    boundsVersion: ranges.version,
    lacksBoundsOf: ranges.lacksBoundsOf,
    mainInfo,
    functions,
    assessment,
    startOver,
    /** Never rejects. What the first screen needs is asked for first, and of that the main info last: nothing shows without it, so the screen is built once. */
    load: () => Promise.all([functions.load(), assessment.load(), mainInfo.load(), ranges.load(), loadSettings()]),
    loadBloodFats: bloodFats.load,
  }
}
