import type { TongueOrder } from '@/domain/tongue/order'
import { onShow } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { tongueOrderFrom, TongueOrderStatus } from '@/domain/tongue/order'
import { usePaymentNews } from '@/features/pay/usePaymentNews'
import { useAppEvent } from '@/hooks/useAppEvent'
import { usePagedList } from '@/hooks/usePagedList'

export interface TongueOrderFilter {
  status?: number
  /** The id of an order that is not listed. */
  without?: number
}

export function useTongueOrders(filter: TongueOrderFilter) {
  // The answer is a plain list, and its length tells whether more follows: an order is left out only afterwards.
  const { items, reload, lookAgain, ...list } = usePagedList<TongueOrder>(async (page) => {
    const { data } = await ApiModel.main.getTongueOrderList({ ...page, status: filter.status })
    return { data: { records: (data || []).map(tongueOrderFrom) } }
  }, 10)
  const orders = computed(() => items.value.filter(({ id }) => id !== filter.without))
  reload()
  useAppEvent('refreshTongueList', reload)
  useAppEvent('tongue-submitted', reload)
  usePaymentNews(lookAgain)

  // An order that was not finished has probably moved on when the user comes back from it.
  let hasOpenedUnfinished = false
  onShow(() => {
    if (hasOpenedUnfinished)
      reload()
    hasOpenedUnfinished = false
  })

  function noteOpened({ status }: TongueOrder) {
    hasOpenedUnfinished = status !== TongueOrderStatus.Finished
  }

  return { ...list, orders, reload, noteOpened }
}
