import type { TumorOrder } from '@/domain/screening/order'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { useAppEvent } from '@/hooks/useAppEvent'
import { readJsonQuery, readQuery } from '@/utils/route'

const ANSWERS_DELETED = 1

/** A notification may bring the number alone. */
async function wholeOrder(pushed: TumorOrder) {
  if (pushed.status !== undefined)
    return pushed
  // The request client has told the user of a failure.
  const answer = await ApiModel.main.getEstimateRecord({}).catch(() => undefined)
  return answer?.data?.find(({ orderNo }) => orderNo === pushed.orderNo) ?? null
}

/** The order that the page was opened with, from the records or a push. Null when it can't be read. */
export function usePushedOrder() {
  const order = ref<TumorOrder | null>()
  onLoad(async (query) => {
    const pushed = readJsonQuery<TumorOrder>(readQuery(query).orderBean)
    order.value = pushed?.orderNo ? await wholeOrder(pushed) : null
  })
  useAppEvent('deleteAnswerReport', () => order.value && Object.assign(order.value, { questionnaireStatus: ANSWERS_DELETED }))
  useAppEvent('deleteChecked', () => order.value && Object.assign(order.value, { images: [] }))
  return order
}
