import type { ServicePlan } from '@/domain/plans/servicePlan'
import { onLoad } from '@dcloudio/uni-app'
import { ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { usePagedList } from '@/hooks/usePagedList'
import { usePageQuery } from '@/hooks/usePageQuery'
import { openPage } from '@/utils/route'

const tabs = [{ label: '全部', status: null }, { label: '执行中', status: 1 }, { label: '已完成', status: 2 }]

export function useServicePlans() {
  const query = usePageQuery()
  const userId = () => query.value?.userId ?? ''
  const tabIndex = ref(0)
  const keyword = ref('')
  /** What the list was asked for: the box may hold a newer text by the time of its next page. */
  let searched = ''

  const { items: plans, total, status, moreStatus, reload, restart, loadMore } = usePagedList<ServicePlan>(page =>
    ApiModel.main.getProfessionalList({ ...page, status: tabs[tabIndex.value].status, name: searched, userName: '', userId: userId() }), 10)
  onLoad(reload)
  watch(tabIndex, () => search(keyword.value))

  function search(text: string) {
    keyword.value = searched = text
    return restart()
  }

  const open = ({ id }: ServicePlan) => openPage('/program/pages/professionalProgramDetail/professionalProgramDetail', { id, userId: userId() })

  return { tabs, tabIndex, keyword, search, plans, total, status, moreStatus, reload, loadMore, open }
}
