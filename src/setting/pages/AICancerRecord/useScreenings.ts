import type { TumorOrder } from '@/domain/screening/order'
import { onLoad, onPullDownRefresh, onShow } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { isScreeningOpen, screeningLabel, screeningPage, splitSheets } from '@/domain/screening/order'
import { usePaymentNews } from '@/features/pay/usePaymentNews'
import { onSavedLate } from '@/hooks/loadOnShow'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { openPage } from '@/utils/route'

const COLORS = { caution: 'text-caution-deep', good: 'text-good-deep', danger: 'text-danger-deep' }

export function useScreenings() {
  const { data, status, load } = useLoaded(() => ApiModel.main.getEstimateRecord({}), [])
  onLoad(load)
  useAppEvent('updateCancerList', load)
  onSavedLate(load)
  useAppEvent('deleteAnswerReportRecord', load)
  useAppEvent('deleteCheckedRecord', load)
  usePaymentNews(load)
  onPullDownRefresh(async () => {
    await load()
    uni.stopPullDownRefresh()
  })

  /** Whatever the user does about an open order, or the laboratory meanwhile, shows when he is back. */
  let hasOpenedUnfinished = false
  onShow(() => {
    if (hasOpenedUnfinished)
      load()
    hasOpenedUnfinished = false
  })

  const screenings = computed(() => data.value.map((order) => {
    const label = screeningLabel(order)
    const { pictures, pdfs } = splitSheets(order.images)
    return { ...order, label, color: label.tone ? COLORS[label.tone] : '', pictures, pdf: pdfs[0] }
  }))

  function open({ orderNo }: Pick<TumorOrder, 'orderNo'>) {
    const order = data.value.find(candidate => candidate.orderNo === orderNo)
    const page = order && screeningPage(order)
    if (!page)
      return
    hasOpenedUnfinished = isScreeningOpen(order)
    openPage(page.path, page.query)
  }

  return { screenings, status, load, open }
}
