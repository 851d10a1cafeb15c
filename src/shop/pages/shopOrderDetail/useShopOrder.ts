import type { ExpressTrace, MallOrder, MallOrderItem } from '@/domain/shop/order'
import type { Modal } from '@/hooks/useModalPromise'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { withoutIndicator } from '@/api/background'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { ORDER_STATUS, REFUND_ONLY, RETURN_AND_REFUND, SCREENING_CODE, TONGUE_SERVICE } from '@/domain/shop/order'
import { isRefundable, orderedVariety, refundAmount, REFUNDED, refundNotice } from '@/domain/shop/orderTexts'
import { TongueOrderStatus } from '@/domain/tongue/order'
import { emitAppEvent } from '@/events'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { usePageShown } from '@/hooks/usePageShown'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useTimeLeft } from '@/hooks/useTimeLeft'
import { shopApi } from '@/shop/shopApi'
import { useShopChat } from '@/shop/useShopChat'
import { copyToClipboard } from '@/utils/clipboard'
import { toDateObject } from '@/utils/DateUtils'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'

const APPROVED = 2

/** What the user can do with the order as it stands. */
function actionsOf(order: MallOrder) {
  const { status, refundSts, orderItemDtos: [line] } = order
  const isTongueService = line?.virtuallyType === TONGUE_SERVICE
  const isAfterSales = status === ORDER_STATUS.AFTER_SALES
  return {
    /** An order can be paid only at once. */
    orderAnew: status === ORDER_STATUS.UNPAID,
    refund: status === ORDER_STATUS.PAID && isRefundable(order),
    receive: status === ORDER_STATUS.SHIPPED,
    trace: (status === ORDER_STATUS.PAID || status === ORDER_STATUS.SHIPPED) && !!order.dvyFlowId,
    review: status === ORDER_STATUS.RECEIVED,
    returnGoods: status === ORDER_STATUS.RECEIVED && isRefundable(order),
    followMoney: isAfterSales && refundSts === REFUNDED,
    sendParcel: isAfterSales && refundSts === APPROVED && line?.orderRefundDTO?.applyType === RETURN_AND_REFUND,
    askService: isAfterSales,
    enterService: isTongueService && !isAfterSales,
    notice: isTongueService ? '温馨提示：积分商品不允许退换' : refundNotice(order),
  }
}

export function useShopOrder() {
  const query = usePageQuery()
  const { data: order, status, load } = useLoaded(() => shopApi.getShopOrderDetail({ orderNumber: query.value?.orderNo ?? '' }).catch(toastFailure('获取订单详情失败')))
  onLoad(load)
  useAppEvent('refresh-shop-order-detail', load)

  const line = computed(() => order.value?.orderItemDtos[0])
  const actions = computed(() => order.value && actionsOf(order.value))

  const deadline = computed(() => {
    const { status, deliveryDay } = order.value ?? {}
    return status === ORDER_STATUS.SHIPPED && deliveryDay ? toDateObject(deliveryDay).getTime() : 0
  })
  const timeToReceipt = useTimeLeft(deadline)

  /** The order has changed: here and in the list under this page. */
  async function reload() {
    emitAppEvent('refresh-shop-order', '')
    await load()
  }

  async function lookForPayment() {
    await load()
    // The list need not begin anew before.
    if (order.value?.status !== ORDER_STATUS.UNPAID)
      withoutIndicator(() => emitAppEvent('refresh-shop-order', ''))
  }

  const { trigger: receive } = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    await shopApi.confirmOrder({ orderNumber: order.value!.orderNumber }).finally(unlock)
    toast('确认收货成功', { icon: 'success' })
    await reload()
  })

  const refundSheet = ref<Modal>()
  const applyType = ref(REFUND_ONLY)
  const { trigger: applyForRefund } = useSubmitGuard(async ({ lock, unlock }) => {
    const item = line.value
    const wants = await refundSheet.value?.showModal({
      title: actions.value?.returnGoods ? '选择售后类型' : '确认退款商品和支付金额',
      confirmText: '确认',
    }).catch(() => false)
    if (!wants || !item || !order.value)
      return
    lock()
    await shopApi.refundApply({
      orderNumber: order.value.orderNumber,
      orderItemId: item.orderItemId,
      refundAmount: refundAmount(order.value),
      applyType: applyType.value,
      goodsNum: item.prodCount,
    }).finally(unlock)
    toast('已申请退款，等待审核通过')
    await reload()
  })

  const traceSheet = ref<Modal>()
  const traces = ref<ExpressTrace[]>([])
  const isDelivery = ref(true)
  async function openTraces(parcel: 'delivery' | 'return') {
    isDelivery.value = parcel === 'delivery'
    const expressNo = isDelivery.value ? order.value?.dvyFlowId : line.value?.orderRefundDTO?.expressNo
    const { data } = await shopApi.queryExpressInfo({ expressNo: expressNo ?? '' })
    if (!data?.length)
      return toast('暂无可查看的物流信息')
    traces.value = data
    await traceSheet.value?.showModal({ title: '详细信息', showCancel: false, confirmText: '关闭' }).catch(() => {})
  }

  const moneySheet = ref<Modal>()

  const isShown = usePageShown()

  async function enterService() {
    const { orderNumber: orderNo } = order.value!
    const { data } = await ApiModel.main.getTongueOrderInfo({ orderNo })
    const page = data?.status === TongueOrderStatus.Paid ? 'editTongueBaseDetailInfo' : 'tongueDetailInfo'
    if (isShown.value)
      openPage(`/health/pages/${page}/${page}`, { orderNo })
  }

  async function useCode() {
    if (line.value?.virtuallyType !== SCREENING_CODE)
      return
    const { data: goods } = await ApiModel.main.getPayGoods()
    if (!goods)
      return toast('商品已下架')
    if (isShown.value)
      openPage('/setting/pages/aiCancerExchange/aiCancerExchange', { goodsId: goods.id, code: line.value?.redemptionCode })
  }

  const openShopChat = useShopChat()

  return {
    order,
    status,
    load,
    lookForPayment,
    line,
    actions,
    timeToReceipt,
    refundSheet,
    applyType,
    applyForRefund,
    traceSheet,
    traces,
    isDelivery,
    openTraces,
    moneySheet,
    followMoney: () => moneySheet.value?.showModal({ title: '钱款去向详情', showCancel: false, confirmText: '我知道了' }).catch(() => {}),
    receive,
    orderAnew: (item: MallOrderItem) => openPage('/shop/pages/goodsDetail/goodsDetail', { shopType: order.value?.orderType, goodsId: item.prodId, variety: orderedVariety(item), count: item.prodCount }),
    review: () => openPage('/shop/pages/evaluateGoods/evaluateGoods', { orderNo: order.value?.orderNumber, prodId: line.value?.prodId, orderItemId: line.value?.orderItemId }),
    sendParcel: () => openPage('/shop/pages/addLogistics/addLogistics', { phone: order.value?.userAddrDto?.mobile, orderNum: order.value?.orderNumber }),
    askService: () => openShopChat(),
    enterService,
    useCode,
    copyCode: () => copyToClipboard(line.value?.redemptionCode ?? '').then(() => toast('复制成功', { icon: 'success' })),
  }
}
