import type { TongueOrder, TongueStep } from '@/domain/tongue/order'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { awaitedStep, hasTongueOrderFailed, tongueOrderFrom, tongueOrderPage, TongueOrderStatus } from '@/domain/tongue/order'
import { emitAppEvent } from '@/events'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageTimer } from '@/hooks/usePageTimer'
import { useWayOut } from '@/hooks/useWayOut'
import { readJsonQuery, readQuery, replacePage } from '@/utils/route'
import { toast } from '@/utils/toast'

const RELOAD_MS = 10_000
const TOAST_MS = 2000

/** An order on its way from the photos to the report. While the back end works on it, it is loaded again and again. */
export function useTongueOrder() {
  const step = ref<TongueStep>('baseInfo')
  const isShare = ref(false)
  let orderNo = ''
  let isFromRecords = false
  /** False once the user has chosen a step himself. */
  let isLedOn = true
  let hasMovedOn = false

  const { after, cancelAll } = usePageTimer()
  const goOn = useWayOut()
  const { data: order, status: loadStatus, load } = useLoaded<TongueOrder | undefined>(async () => {
    const { data } = await ApiModel.main.getTongueOrderInfo({ orderNo, loading: false })
    return { data: data && tongueOrderFrom(data) }
  }, undefined)
  const isWaiting = computed(() => !!order.value && awaitedStep(order.value) === step.value)

  async function reload({ tellsFailure = true } = {}) {
    cancelAll()
    await load()
    if (order.value)
      follow(order.value, tellsFailure)
  }

  function follow(current: TongueOrder, tellsFailure: boolean) {
    if (current.status === TongueOrderStatus.Paid && !hasMovedOn) {
      // Opened as unpaid, it has been paid since.
      const { path, query } = tongueOrderPage(current)
      goOn(() => replacePage(path, query))
    }
    else if (hasTongueOrderFailed(current)) {
      hasMovedOn ||= step.value !== 'baseInfo'
      step.value = 'baseInfo'
      if (tellsFailure)
        after(0, () => toast('审核失败'))
    }
    else if (awaitedStep(current)) {
      reloadLater()
    }
    else if (current.status === TongueOrderStatus.Finished && step.value === 'inquiry' && !current.inquiryQuestion && isLedOn) {
      showReport(RELOAD_MS)
    }
    else if (current.status === TongueOrderStatus.Questionnaire && step.value === 'report' && hasMovedOn && isLedOn) {
      // He has waited for his report, which now waits for his answers.
      step.value = 'inquiry'
    }
  }

  function reloadLater() {
    hasMovedOn = true
    cancelAll()
    after(RELOAD_MS, reload)
  }

  /** Opened from the records, the page tells them at once, and opens anew. */
  function showReport(delay: number) {
    if (!isFromRecords)
      return void (step.value = 'report')
    after(delay, () => {
      emitAppEvent('refreshTongueList', '')
      goOn(() => replacePage('/health/pages/tongueDetailInfo/tongueDetailInfo', { orderNo, active: 'report' }))
    })
  }

  /** Until the next answer the page itself says what the back end is doing. */
  function waitFor(awaited: TongueStep, status: number) {
    order.value = { ...order.value!, status }
    step.value = awaited
    reloadLater()
  }

  function noteAnswers() {
    if (isFromRecords)
      showReport(TOAST_MS)
    else
      waitFor('report', TongueOrderStatus.MakingReport)
  }

  onLoad((raw) => {
    const query = readQuery(raw)
    orderNo = query.orderNo ?? ''
    isShare.value = query.isShare === 'true'
    isFromRecords = query.isProcess === 'true'
    if (query.active === 'inquiry' || query.active === 'report')
      step.value = query.active
    // A report that is finished can be read at once.
    const listed = readJsonQuery<TongueOrder>(query.data)
    if (listed?.status === TongueOrderStatus.Finished && listed.tongueResultJson)
      order.value = listed
    reload({ tellsFailure: step.value !== 'baseInfo' })
  })

  onOwnerEnd(() => {
    if (!hasMovedOn)
      return
    emitAppEvent('refreshTongueList', '')
    emitAppEvent('refresh-shop-order-detail', '')
  })

  return {
    order,
    loadStatus,
    step,
    isShare,
    isWaiting,
    reload,
    chooseStep(chosen: TongueStep) {
      // The other steps would ask for patience, but nothing goes on until there are new photos.
      if (chosen !== 'baseInfo' && order.value && hasTongueOrderFailed(order.value))
        return toast('审核失败')
      isLedOn = false
      step.value = chosen
    },
    notePhotos: () => waitFor('inquiry', TongueOrderStatus.JudgingPhotos),
    noteAnswers,
  }
}
