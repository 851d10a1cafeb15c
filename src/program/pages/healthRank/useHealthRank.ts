import { onLoad } from '@dcloudio/uni-app'
import { computed, ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { RankScope, rankScopeLabels } from '@/domain/activities/ranks'
import { defaultAvatar } from '@/features/account/avatar'
import { keepFresh } from '@/hooks/keepFresh'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { readJsonQuery } from '@/utils/route'

const SCOPES = [RankScope.National, RankScope.Community]
const AVATAR_FIELDS = ['image', 'avatarUrl', 'avatar', 'headImg', 'headUrl', 'profilePhoto'] as const

type RankedUser = Partial<Record<typeof AVATAR_FIELDS[number] | 'sex', string | number | null>>

function avatarOf(user: RankedUser = {}) {
  return AVATAR_FIELDS.map(field => String(user[field] ?? '').trim()).find(Boolean) ?? defaultAvatar(user.sex)
}

export function useHealthRank() {
  const query = usePageQuery()
  const tabIndex = ref(0)
  const { data: board, status, load } = useLoaded(() => ApiModel.main.getAnalyseRank(SCOPES[tabIndex.value]))
  onLoad(load)
  keepFresh(load)

  // Either board names the user's community.
  const communityLabel = ref('--')
  watch(status, () => {
    if (status.value === 'loaded')
      communityLabel.value = board.value?.community || rankScopeLabels[RankScope.Community]
  }, { flush: 'sync' })

  function selectTab(index: number) {
    tabIndex.value = index
    board.value = undefined
    status.value = 'loading'
    return load()
  }

  return {
    avatar: computed(() => avatarOf(readJsonQuery<RankedUser>(query.value?.userInfo))),
    tabs: computed(() => [rankScopeLabels[RankScope.National], communityLabel.value]),
    tabIndex,
    board,
    status,
    load,
    selectTab,
  }
}
