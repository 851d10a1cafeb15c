import type { ListedServiceActivity } from '@/domain/activities/serviceActivity'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { listedActivity } from '@/domain/activities/serviceActivity'
import { loadOnShow } from '@/hooks/loadOnShow'
import { usePagedList } from '@/hooks/usePagedList'
import { usePageQuery } from '@/hooks/usePageQuery'
import { openPage } from '@/utils/route'

const PAGE_SIZE = 10

export function useServiceActivities() {
  const query = usePageQuery()
  const { items, ...list } = usePagedList(page => ApiModel.programNet.getServiceActivityList({ ...page, isApp: 1 }), PAGE_SIZE)
  loadOnShow(list.reload)

  const userId = () => query.value?.userId
  return {
    ...list,
    activities: computed(() => items.value.map(listedActivity)),
    open: (activity: ListedServiceActivity) => openPage('/program/pages/serviceActivityDetail/serviceActivityDetailPage', { userId: userId(), data: activity }),
    openRecords: () => openPage('/program/pages/serviceActivationRecord/serviceActivationRecordPage', { userId: userId() }),
  }
}
