import type { IntegralUseEntry } from '@/domain/points/points'
import type { IntegralTask } from '@/domain/points/tasks'
import type { LoadStatus } from '@/hooks/useLoaded'
import { onShow } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { USES_TAB } from '@/domain/points/points'
import { emitAppEvent } from '@/events'
import { useEarnedPoints } from '@/features/points/useEarnedPoints'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { globalData } from '@/store/globalData'
import { watchSession } from '@/utils/session'
import { storage } from '@/utils/storage'

interface TabContent {
  modeType?: number
  tasks?: IntegralTask[]
  uses?: IntegralUseEntry[]
}

async function contentOf(modeType?: number): Promise<TabContent> {
  if (modeType === undefined)
    return { tasks: [] }
  const rows = (await ApiModel.setting.getIntegralTask({ modeType })).data ?? []
  return modeType === USES_TAB ? { modeType, uses: rows as IntegralUseEntry[] } : { modeType, tasks: rows as IntegralTask[] }
}

async function storeSwitches() {
  const session = watchSession()
  const { data } = await ApiModel.setting.getShopFunctionSwitch()
  if (data && session.isUnchanged()) {
    storage.set('jfStatus', data.jfStatus)
    storage.set('jfRuleStatus', data.jfRuleStatus)
  }
}

export function useMyIntegral() {
  const account = useLoaded(() => ApiModel.main.getUserIntegralInfo({}))
  const tabs = useLoaded(() => ApiModel.setting.getIntegralTab({}), [])
  const tabIndex = ref(0)
  const modelType = computed<number | undefined>(() => tabs.data.value[tabIndex.value]?.modelType)
  const list = useLoaded(async () => ({ data: await contentOf(modelType.value) }))
  const earned = useEarnedPoints()
  const parts = [account, tabs, list]

  /** Stops at the first failure, and says whether there was none. */
  async function reload() {
    for (const part of parts) {
      await part.load()
      if (part.status.value === 'failed')
        return false
    }
    return true
  }

  function showPointsOfShare() {
    if (!globalData.showPopup || !(globalData.score > 0))
      return
    earned.showScore(globalData.score)
    Object.assign(globalData, { showPopup: false, score: 0 })
  }

  onShow(() => tabIndex.value = 0)
  loadOnShow(async () => {
    if (!await reload())
      return
    earned.announce('plain')
    showPointsOfShare()
    storeSwitches().catch(failure => console.warn('获取积分开关失败', failure))
  })
  useAppEvent('refresh-integral', account.load)

  function selectTab(index: number) {
    tabIndex.value = index
    return list.load()
  }

  const sign = computed(() => account.data.value?.sign)
  const { trigger: signIn } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!sign.value || sign.value.hasFinish)
      return
    lock()
    try {
      await ApiModel.main.signInSave({})
      await Promise.all([account.load(), earned.announce('signIn', { staysOpen: true })])
      emitAppEvent('updateInfo-mine', 'updateInfo-mine')
    }
    catch (failure) {
      console.warn('签到失败', failure)
    }
    unlock()
  })

  const rewardNotice = (type: number) => ApiModel.main.userAddIntegral({ type }).then(reload, failure => console.warn('领取积分失败', failure))

  return {
    balance: computed(() => account.status.value === 'loaded' || account.data.value ? account.data.value?.balance ?? 0 : '--'),
    canExchange: storage.get('storeStatus') === 1,
    sign,
    signIn,
    tabs: tabs.data,
    tabIndex,
    selectTab,
    /** Never that of another tab than the highlighted one. */
    content: computed(() => list.data.value?.modeType === modelType.value ? list.data.value : undefined),
    /** Why there is no `content`. */
    status: computed<LoadStatus>(() => parts.some(part => part.status.value === 'failed') ? 'failed' : 'loading'),
    reload,
    rewardNotice,
    popup: earned.popup,
    closePopup: earned.close,
  }
}
