import type { HealthManageItem } from '@/domain/clockIn/clockIn'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { readJsonQuery, readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'

type Tab = Pick<HealthManageItem, 'type' | 'name'>

/** The opener says which kinds are offered, which of them comes first, and whose records they are. */
export function useManageTabs() {
  const tabs = ref<Tab[]>([])
  const tabIndex = ref(0)
  const userId = ref(0)

  onLoad((options) => {
    const query = readQuery(options)
    const bean = readJsonQuery<(Partial<Tab> | null)[]>(query.bean)
    tabs.value = Array.isArray(bean) ? bean.map(item => ({ type: Number(item?.type) || 0, name: item?.name ?? '' })) : []
    tabIndex.value = Math.max(0, tabs.value.findIndex(tab => String(tab.type) === query.index))
    userId.value = Number.parseInt(query.userId ?? '') || Number(storage.get('userId'))
  })

  return { tabs, tabIndex, userId }
}
