import type { TumorOrder } from '@/domain/screening/order'
import { onLoad } from '@dcloudio/uni-app'
import { ApiModel } from '@/api/model'
import { screeningPage, ScreeningStatus } from '@/domain/screening/order'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { useWayOut } from '@/hooks/useWayOut'
import { readJsonQuery, readQuery, replacePage } from '@/utils/route'

const ANSWERS_DELETED = 1

/** The order that the page was opened with, from the records or a push. There is none when it can't be read. */
export function usePushedOrder() {
  let pushed: TumorOrder | undefined
  const goOn = useWayOut()

  const { data: order, status, load } = useLoaded(async () => {
    // A notification may bring the number alone, and an unpaid order may have been paid since.
    if (!pushed?.orderNo || pushed.status)
      return { data: pushed?.orderNo ? pushed : null }
    const { data } = await ApiModel.main.getEstimateRecord({})
    const found = data?.find(({ orderNo }) => orderNo === pushed?.orderNo) ?? null
    const next = found?.status === ScreeningStatus.Paid && screeningPage(found)
    if (next)
      goOn(() => replacePage(next.path, next.query))
    return { data: found }
  })

  onLoad((query) => {
    pushed = readJsonQuery<TumorOrder>(readQuery(query).orderBean)
    load()
  })
  useAppEvent('deleteAnswerReport', () => order.value && Object.assign(order.value, { questionnaireStatus: ANSWERS_DELETED }))
  useAppEvent('deleteChecked', () => order.value && Object.assign(order.value, { images: [] }))
  return { order, status, load }
}
