import type { ClockInTile } from './clockInTiles'
import type { DeviceCardInfo } from './deviceCard'
import type { SleepEvaluationPrefill } from '@/domain/plans/plans'
import type { RankSetting } from '@/domain/vitals/healthIndex'
import { onShow } from '@dcloudio/uni-app'
import { computed, nextTick, ref, shallowRef, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { onSavedLate } from '@/hooks/loadOnShow'
import { onNewDay } from '@/hooks/onNewDay'
import { useAfterFirstPaint } from '@/hooks/useAfterFirstPaint'
import { useAnswer } from '@/hooks/useAnswer'
import { useAppEvent } from '@/hooks/useAppEvent'
import { openPendingPushPage } from '@/services/push'
import { useUserStore } from '@/store/modules/user'
import { isAiButlerOn } from '@/store/userConfig'
import { appCache } from '@/utils/cache'
import { isLogin, watchSession } from '@/utils/session'
import { sleep } from '@/utils/tools/timing'
import { isAbnormalClockIn } from './clockInTiles'
import { estimatedTiles, hasAbnormalTile, measuredTiles } from './monitorTiles'
import { useFamilyTabs } from './useFamilyTabs'
import { usePersonHealth } from './usePersonHealth'
import { usePlans } from './usePlans'
import { useTileGroups } from './useTileGroups'
import { useWatchRequests } from './useWatchRequests'

/** What the page does through the components that it holds. */
interface HeldComponents {
  reloadClockIns: () => void
  openEvaluationForm: (prefill?: SleepEvaluationPrefill) => void
}

const SHORTEST_REFRESH_MS = 500

export function useHealthTab({ reloadClockIns, openEvaluationForm }: HeldComponents) {
  const family = useFamilyTabs()
  const { person, isSelf } = family
  const health = usePersonHealth(() => person.value.value, () => isSelf.value)
  const { shown } = health
  // The form waits for an answer, and the user may have turned to a member by then.
  const plans = usePlans(prefill => isSelf.value && openEvaluationForm(prefill))
  // Cached, because a ticker that comes late would push the tiles down.
  const healthTips = ref(appCache.get('health-tips') || [])
  const tips = useAnswer(() => ApiModel.health.GetHealthTips(), (list = []) => {
    healthTips.value = list.map(tip => tip.content ?? '').filter(Boolean)
    appCache.set('health-tips', healthTips.value)
  })
  const rankSetting = ref<RankSetting>()
  const ranking = useAnswer(() => ApiModel.main.findRankSetting({}), setting => rankSetting.value = setting ?? rankSetting.value)
  /** What a new reading may change. */
  const loadReadings = () => Promise.all([health.mainInfo.load(), isSelf.value && plans.load(), health.loadBloodFats()])
  const boundWatch = useWatchRequests(loadReadings)
  const hasAiButler = ref(isAiButlerOn())

  const ungraded = computed(() => shown['intelligent-view-type']?.filter(health.lacksBoundsOf))
  const clockIns = shallowRef<ClockInTile[]>()

  /** Of all that the tab shows; `undefined` while that can't be told. */
  const hasAbnormal = computed(() => {
    void health.boundsVersion.value
    const { sex } = person.value
    const [measured, estimated] = [shown['health-monitor-view-type'], shown['intelligent-view-type']]
    if (clockIns.value?.some(clockIn => isAbnormalClockIn(clockIn, sex)))
      return true
    const isTileAbnormal = measured && estimated && hasAbnormalTile([
      ...measuredTiles(shown['health-monitor'] ?? {}, measured),
      ...estimatedTiles(shown['intelligent-reason'] ?? {}, estimated, sex, ungraded.value),
    ], health.areFatsNormal())
    return isTileAbnormal || (clockIns.value && isTileAbnormal)
  })

  /** None until the back end or the cache has told: "未绑定" would be a guess. */
  const card = computed((): DeviceCardInfo | undefined => shown['device-card-info'] && {
    ...shown['device-card-info'],
    ...shown['health-info'],
    healthTips: healthTips.value,
    hasAbnormal: hasAbnormal.value,
  })

  function loadPerson() {
    // Not in the render that brings the tab back: the web then wakes a ring that has just been removed, and throws.
    nextTick(() => plans.activeSlide.value = 0)
    return Promise.all([health.load(), isSelf.value && plans.load(), ranking.load(), health.loadBloodFats()])
  }

  /** He may have been unlinked meanwhile, and the back end would refuse every question about him. */
  async function loadMember() {
    const member = person.value.value
    const session = watchSession()
    await family.load()
    if (person.value.value === member && session.isUnchanged())
      await loadPerson()
  }

  async function load() {
    const loaded = isSelf.value ? Promise.all([loadPerson(), family.load()]) : loadMember()
    tips.load()
    await loaded
  }

  async function refresh() {
    const loaded = load()
    boundWatch.askForNewReadings(isSelf.value)
    await Promise.all([loaded, sleep(SHORTEST_REFRESH_MS)])
  }

  watch(() => person.value.value, () => {
    health.startOver()
    loadPerson()
  }, { flush: 'sync' })

  const hasValues = () => !!card.value && !!shown['health-monitor-view-type']
  const isPainted = useAfterFirstPaint(hasValues)

  onShow(() => {
    if (!isLogin())
      return useUserStore().logout()
    // Sending ten requests takes a slow phone a tenth of a second: cached values are painted first.
    if (hasValues() && !isPainted.value)
      watch(isPainted, load, { once: true })
    else
      load()
    hasAiButler.value = isAiButlerOn()
    openPendingPushPage()
    boundWatch.connect('health.onShow')
    reloadClockIns()
  })

  const loadAll = () => Promise.all([load(), reloadClockIns()])
  onNewDay(loadAll)
  onSavedLate(() => Promise.all([loadReadings(), reloadClockIns()]))

  // After a sign-in the switches arrive when this tab is open already.
  useAppEvent('userConfigStored', () => hasAiButler.value = isAiButlerOn())

  return {
    isPainted,
    family,
    hasAiButler,
    card,
    cardStatus: health.mainInfo.status,
    levelStatus: health.assessment.status,
    reloadLevel: health.assessment.load,
    plans,
    isSleepMonitored: computed(() => shown['health-monitor-view-type']?.includes('sleep') ?? true),
    tileGroups: useTileGroups(() => shown['health-monitor-view-type'], () => shown['intelligent-view-type']),
    tilesStatus: health.functions.status,
    monitor: computed(() => ({ records: shown['health-monitor'], types: shown['health-monitor-view-type'] })),
    estimates: computed(() => ({
      records: shown['intelligent-reason'],
      types: shown['intelligent-view-type'],
      ungraded: ungraded.value,
      boundsVersion: health.boundsVersion.value,
    })),
    takeClockIns: (tiles?: ClockInTile[]) => clockIns.value = tiles,
    config: health.config,
    rankSetting,
    refresh,
    retry: loadAll,
    reconnect: () => boundWatch.connect('health.manualReconnect', true),
  }
}
