import type { Paged } from '@/api/types'
import { computed, ref } from 'vue'
import { usePagedList } from '@/hooks/usePagedList'

export interface SearchedPage {
  pageNum: number
  pageSize: number
  /** Both are left out while nothing is searched for, and for all months. */
  userInfo?: string
  /** "2026-03" */
  month?: string
}

/** The state of a `ReferralList`. */
export function useSearchedList<Row>(request: (page: SearchedPage) => Promise<{ data: Partial<Paged<Row>> | null }>) {
  const text = ref('')
  const month = ref('')
  const list = usePagedList(page => request({ ...page, userInfo: text.value || undefined, month: month.value || undefined }), 10)

  function search(typed: string) {
    // The keyboard's search key repeats the text that the last key has sent.
    if (typed === text.value && list.status.value !== 'failed')
      return
    text.value = typed
    return list.renew()
  }

  function chooseMonth(chosen: string) {
    month.value = chosen
    return list.restart()
  }

  return { ...list, text, month, monthLabel: computed(() => month.value ? `${month.value.replace('-', '年')}月` : '全部'), search, chooseMonth }
}
