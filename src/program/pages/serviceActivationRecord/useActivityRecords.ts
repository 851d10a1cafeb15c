import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { ApplicationType } from '@/domain/activities/serviceActivity'
import { useLoaded } from '@/hooks/useLoaded'
import { usePagedList } from '@/hooks/usePagedList'

const PAGE_SIZE = 10
export const tabs = [
  { label: '志愿者记录', type: ApplicationType.Volunteer },
  { label: '用户记录', type: ApplicationType.User },
]

export function useActivityRecords() {
  const tabIndex = ref(0)
  const type = computed(() => tabs[tabIndex.value].type)
  const { data: vitality, status: vitalityStatus, load: loadVitality } = useLoaded(() => ApiModel.programNet.getFindSumByUserId(), 0)
  const list = usePagedList(page => ApiModel.programNet.getVolunteerActivityApplyPageList({ ...page, type: type.value }), PAGE_SIZE)

  function loadTab(loadList: () => Promise<void>) {
    return Promise.all([loadList(), type.value === ApplicationType.Volunteer && loadVitality()])
  }
  loadTab(list.reload)

  function selectTab(index: number) {
    tabIndex.value = index
    return loadTab(list.restart)
  }

  return {
    ...list,
    tabIndex,
    type,
    vitalityText: computed(() => vitalityStatus.value === 'loaded' ? vitality.value : '--'),
    selectTab,
    reload: () => loadTab(list.reload),
  }
}
