import type { LoadStatus } from '@/hooks/useLoaded'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { isGradedByBounds, useNormalRanges } from '@/features/vitals/useNormalRanges'
import { useLoaded } from '@/hooks/useLoaded'
import { appCache } from '@/utils/cache'
import { readQuery } from '@/utils/route'

export function useHealthMonitor() {
  const userId = ref<number | ''>('')
  const sex = ref('1')
  const chosenType = ref<string>()

  const ownId = (appCache.get('user-info') || undefined)?.id
  const ranges = useNormalRanges(() => Number(userId.value), () => userId.value === ownId)

  const { data: functions, status, load: loadFunctions } = useLoaded(() => ApiModel.health.GetHealthFunctionList({ id: userId.value }))
  const hasRanges = ref(false)

  async function load() {
    hasRanges.value = false
    await Promise.all([loadFunctions(), ranges.load().then(() => hasRanges.value = true)])
  }

  const tabs = computed(() => [...functions.value?.healthMonitoringList ?? [], ...functions.value?.algoSimulationList ?? []].filter(tab => tab.type !== 'step'))

  // Worked out from the type, so that the requested view is the first to be mounted when the tabs arrive.
  const tabIndex = computed({
    get: () => Math.max(0, tabs.value.findIndex(tab => tab.type === chosenType.value)),
    set: index => chosenType.value = tabs.value[index].type,
  })
  const type = computed(() => tabs.value[tabIndex.value]?.type)
  /** Two views read the person's bounds when they are made, and an address leads here past the health tab. Without them a high reading would pass for a normal one. */
  const boundsStatus = computed((): LoadStatus => {
    if (!isGradedByBounds(type.value))
      return 'loaded'
    return !hasRanges.value ? 'loading' : ranges.lacksBoundsOf(type.value) ? 'failed' : 'loaded'
  })

  onLoad((rawQuery) => {
    const query = readQuery(rawQuery)
    userId.value = Number(query.userId) || ownId || ''
    sex.value = query.sex || '1'
    chosenType.value = query.tabType
    ranges.startOver()
    load()
  })

  return { userId, sex, tabs, tabIndex, type, boundsStatus, status, load }
}
