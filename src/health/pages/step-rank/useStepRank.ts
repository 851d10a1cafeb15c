import { onLoad } from '@dcloudio/uni-app'
import { computed, reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { WATCH_TYPE } from '@/domain/account/user'
import { RankScope, rankScopeLabels } from '@/domain/activities/ranks'
import { defaultAvatar } from '@/features/account/avatar'
import { isOwn, profileOf } from '@/features/account/personOf'
import { keepFresh } from '@/hooks/keepFresh'
import { useLoaded } from '@/hooks/useLoaded'
import { useUserStore } from '@/store/modules/user'
import { readQuery } from '@/utils/route'

export function useStepRank() {
  const store = useUserStore()
  const userId = ref<number>()
  const tabIndex = ref(0)
  const ranked = useLoaded(async () => ({ data: await profileOf(userId.value) }))
  const avatar = computed(() => ranked.data.value ? ranked.data.value.avatarUrl || defaultAvatar(ranked.data.value.sex) : '')

  const boardOf = (type: RankScope) => reactive(useLoaded(() => ApiModel.health.GetStepRank({ type, userId: userId.value ?? 0 })))
  const national = boardOf(RankScope.National)
  const community = boardOf(RankScope.Community)

  const hasOwnStats = computed(() => isOwn(userId.value) && Number(store.userInfo.watchType ?? WATCH_TYPE.NONE) === WATCH_TYPE.BLUETOOTH)
  const tabs = computed(() => [
    ...hasOwnStats.value ? [{ key: 'mine', name: '我的', board: undefined }] : [],
    { key: 'nationalRank', name: rankScopeLabels[RankScope.National], board: national },
    { key: 'communityRank', name: community.data?.community || rankScopeLabels[RankScope.Community], board: community },
  ])
  /** None on the tab of the user's own statistics. */
  const shown = computed(() => tabs.value[tabIndex.value]?.board)

  const loadBoards = () => Promise.all([national.load(), community.load()])
  keepFresh(loadBoards)

  onLoad((query) => {
    userId.value = Number(readQuery(query).userId) || store.userInfo.id || 0
    loadBoards()
    ranked.load()
  })

  function selectTab(index: number) {
    tabIndex.value = index
    return shown.value?.load()
  }

  return { userId, isOwn: computed(() => isOwn(userId.value)), avatar, tabs, tabIndex, shown, selectTab }
}
