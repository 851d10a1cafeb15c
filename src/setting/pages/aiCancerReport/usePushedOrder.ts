import type { TumorOrder } from '@/domain/screening/order'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { useAppEvent } from '@/hooks/useAppEvent'
import { readJsonQuery, readQuery } from '@/utils/route'

const ANSWERS_DELETED = 1

/** The order that the page was opened with, from the records or a push. Null when it can't be read. */
export function usePushedOrder() {
  const order = ref<TumorOrder | null>()
  onLoad((query) => {
    const pushed = readJsonQuery<TumorOrder>(readQuery(query).orderBean)
    order.value = pushed?.orderNo ? pushed : null
  })
  useAppEvent('deleteAnswerReport', () => order.value && Object.assign(order.value, { questionnaireStatus: ANSWERS_DELETED }))
  useAppEvent('deleteChecked', () => order.value && Object.assign(order.value, { images: [] }))
  return order
}
