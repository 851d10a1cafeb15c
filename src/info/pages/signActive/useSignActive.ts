import type { ActivityReward, CheckinActivity, ClockInRecord, RewardGoods } from '@/domain/activities/checkIn'
import { computed, ref, watch } from 'vue'
import { prizesInReach } from '@/domain/activities/checkIn'
import { loadOnShow } from '@/hooks/loadOnShow'
import { usePagedList } from '@/hooks/usePagedList'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { activityRewardClient } from '@/info/activityRewardClient'

const PAGE_SIZE = 10

export function useSignActive() {
  const { items, status, moreStatus, reload, loadMore } = usePagedList(activityRewardClient.findMyActivityList, PAGE_SIZE)

  /** By an activity's place in the list: the prizes of the step that the user has tapped. */
  const chosenPrizes = ref<Record<number, RewardGoods[]>>({})
  watch(items, () => chosenPrizes.value = {})
  const activities = computed(() => items.value.map((activity, index) => ({ activity, prizes: chosenPrizes.value[index] ?? prizesInReach(activity.ladderList) })))

  const sheet = ref<'records' | 'rewards'>()
  const chosen = ref<CheckinActivity>()
  const records = ref<ClockInRecord[]>([])
  const rewards = ref<ActivityReward[]>([])

  /** It opens with its rows, and not at all when they can't be had. */
  const { trigger: openSheet } = useSubmitGuard(async ({ lock, unlock }, kind: 'records' | 'rewards', activity: CheckinActivity) => {
    const { activityId } = activity
    const wasOpen = !!sheet.value
    lock()
    try {
      if (kind === 'records')
        records.value = (await activityRewardClient.findActivityClockInList({ activityId })).data ?? []
      else
        rewards.value = (await activityRewardClient.findActivityRewardsList({ activityId })).data ?? []
      chosen.value = activity
      // The user may have closed it while its rows were loaded again.
      if (!wasOpen || sheet.value)
        sheet.value = kind
    }
    catch (failure) {
      console.warn('加载失败', failure)
    }
    unlock()
  })

  loadOnShow(() => {
    reload()
    // The user may come back from redeeming one of the codes.
    if (sheet.value && chosen.value)
      openSheet(sheet.value, chosen.value)
  })

  return {
    activities,
    status,
    moreStatus,
    reload,
    loadMore,
    choosePrizes: (index: number, prizes: RewardGoods[]) => chosenPrizes.value[index] = prizes,
    sheet,
    chosen,
    records,
    rewards,
    openSheet,
    closeSheet: () => sheet.value = undefined,
  }
}
