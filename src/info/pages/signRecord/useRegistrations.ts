import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { RegistrationStatus } from '@/domain/activities/registration'
import { loadOnShow } from '@/hooks/loadOnShow'
import { usePagedList } from '@/hooks/usePagedList'

const PAGE_SIZE = 10
export const tabs: { label: string, status?: number }[] = [
  { label: '全部' },
  { label: '待使用', status: RegistrationStatus.pending },
  { label: '已使用', status: RegistrationStatus.used },
  { label: '已失效', status: RegistrationStatus.expired },
]

export function useRegistrations() {
  const tabIndex = ref(0)
  const list = usePagedList((page) => {
    const { status } = tabs[tabIndex.value]
    return ApiModel.main.getActivityList({ ...page, ...status !== undefined && { status } })
  }, PAGE_SIZE)
  loadOnShow(list.reload)

  function selectTab(index: number) {
    tabIndex.value = index
    return list.restart()
  }

  return { ...list, tabIndex, selectTab }
}
