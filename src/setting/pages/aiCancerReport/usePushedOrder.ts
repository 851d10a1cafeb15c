import type { TumorOrder } from '@/domain/screening/order'
import { onLoad } from '@dcloudio/uni-app'
import { ApiModel } from '@/api/model'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { readJsonQuery, readQuery } from '@/utils/route'

const ANSWERS_DELETED = 1

/** The order that the page was opened with, from the records or a push. There is none when it can't be read. */
export function usePushedOrder() {
  let pushed: TumorOrder | undefined

  const { data: order, status, load } = useLoaded(async () => {
    // A notification may bring the number alone.
    if (!pushed?.orderNo || pushed.status !== undefined)
      return { data: pushed?.orderNo ? pushed : null }
    const { data } = await ApiModel.main.getEstimateRecord({})
    return { data: data?.find(({ orderNo }) => orderNo === pushed?.orderNo) ?? null }
  })

  onLoad((query) => {
    pushed = readJsonQuery<TumorOrder>(readQuery(query).orderBean)
    load()
  })
  useAppEvent('deleteAnswerReport', () => order.value && Object.assign(order.value, { questionnaireStatus: ANSWERS_DELETED }))
  useAppEvent('deleteChecked', () => order.value && Object.assign(order.value, { images: [] }))
  return { order, status, load }
}
