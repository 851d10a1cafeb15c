import type { ResponseEnvelope } from '@/api/types'
import type { ChosenChannel, PayChannel, PaymentOrder, PayOrderResult, PayTypeItem } from '@/domain/pay/payment'
import { computed, ref, shallowRef } from 'vue'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { useLoaded } from '@/hooks/useLoaded'
import { useUserStore } from '@/store/modules/user'
import { toast } from '@/utils/toast'
import { isMiniProgram } from '@/utils/tools/system'
import { usePayment, WECHAT_PAY_TYPE } from '../usePayment'
import { buildWechatPayParams } from '../wechatPayParams'

export type OrderAnswer = ResponseEnvelope<PayOrderResult>

export interface PaySheetProps {
  /** Creates the order. It gets what `open` was given, with the chosen channel. */
  orderApi: (request: any) => Promise<OrderAnswer>
  /** Runs once, when the wallet has reported the payment. */
  successCallBack?: (answer: OrderAnswer) => unknown
  /** Runs in place of an order when the user chooses the exchange code. */
  EXCHANGE_CODE?: () => unknown
  /** Shown when the order has no `total`. The only property whose later changes count. */
  orderPrice?: number | string
  /** The back end lists the channels of this kind of goods. */
  goodsType?: number
  /** The channels without a `goodsType`; WeChat alone when left out. */
  payTypes?: PayTypeItem[]
  /** In the mini-programme, pay at once without the sheet. */
  isShopPay?: boolean
}

export function usePaySheet(props: PaySheetProps) {
  const { orderApi, successCallBack, EXCHANGE_CODE, goodsType, payTypes = [WECHAT_PAY_TYPE], isShopPay } = props
  const { wechatPay, alipay, getPayTypeList } = usePayment()
  const wechat: PayChannel = isMiniProgram() ? 'WEIXIN_XCX' : 'WEIXIN_APP'
  const wallets: PayChannel[] = isMiniProgram() ? [wechat] : [wechat, 'ALIPAY_APP']

  const visible = ref(false)
  const order = shallowRef<PaymentOrder>({})
  const chosen = ref<PayChannel>(wechat)
  /** While an order is on its way nothing can be changed, so what gets paid is what was on the screen. */
  const busy = ref(false)
  let hasEnded = false
  onOwnerEnd(() => hasEnded = true)

  const { data: channels, status: channelStatus, load: loadChannels } = useLoaded(async () => {
    const items = goodsType ? await getPayTypeList(goodsType) : payTypes
    return { data: items.map(item => item.payType === 'WEIXIN_APP' ? { ...item, payType: wechat, id: wechat } : item) }
  }, [])

  /** Never a channel that the list leaves out, unless there is no list. */
  const selected = computed(() => (channels.value.find(item => item.payType === chosen.value) ?? channels.value[0])?.payType ?? chosen.value)
  const amount = computed(() => Number(order.value.total) ? order.value.total : props.orderPrice)
  const confirmText = computed(() => selected.value === 'EXCHANGE_CODE' ? '去兑换' : '确认支付')

  async function createOrder(channelName: PayChannel) {
    const channel: ChosenChannel = { channelName }
    if (isMiniProgram())
      channel.openId = (await useUserStore().getOpenid()).data
    return orderApi({ ...order.value, ...channel })
  }

  function startPayment(channel: PayChannel, answer: OrderAnswer) {
    const { wxmodel, alipayOrderInfo } = answer.data ?? {}
    const onPaid = () => successCallBack?.(answer)
    if (channel === wechat && wxmodel)
      return wechatPay(buildWechatPayParams(wxmodel), onPaid)
    if (channel === 'ALIPAY_APP' && alipayOrderInfo)
      return alipay(alipayOrderInfo, onPaid)
    throw new Error('订单缺少支付参数')
  }

  function reportFailure(failure: unknown) {
    console.warn('支付失败', failure)
    // A failed request has already told the user why.
    if (!(failure instanceof Object && 'config' in failure))
      toast('支付失败')
  }

  async function orderAndPay(channel: PayChannel) {
    busy.value = true
    try {
      const answer = await createOrder(channel)
      if (hasEnded)
        return
      const payment = startPayment(channel, answer).catch(reportFailure)
      // Without a sheet, the page's own button can be hit until the wallet covers it. With one we don't wait:
      // a wallet app that the user merely switches away from may never answer.
      if (visible.value)
        visible.value = false
      else
        await payment
    }
    catch (failure) {
      reportFailure(failure)
    }
    finally {
      busy.value = false
    }
  }

  async function open(newOrder: PaymentOrder) {
    if (busy.value)
      return
    order.value = { ...newOrder }
    if (isMiniProgram()) {
      chosen.value = wechat
      if (isShopPay)
        return orderAndPay(wechat)
    }
    visible.value = true
    await loadChannels()
  }

  async function confirm() {
    // The button can still be hit while the sheet slides away.
    if (!visible.value || busy.value)
      return
    if (selected.value === 'EXCHANGE_CODE') {
      visible.value = false
      EXCHANGE_CODE?.()
    }
    else if (wallets.includes(selected.value)) {
      await orderAndPay(selected.value)
    }
    else {
      toast('不支持的支付方式')
    }
  }

  function select({ payType }: PayTypeItem) {
    if (!busy.value)
      chosen.value = payType
  }

  function close() {
    if (!busy.value)
      visible.value = false
  }

  return { visible, busy, amount, channels, channelStatus, loadChannels, selected, confirmText, open, select, confirm, close }
}
