import type { ResponseEnvelope } from '@/api/types'
import type { PayChannel, PaymentOrder, PayOrderResult, PayTypeItem } from '@/domain/pay/payment'
import { computed, ref, shallowRef } from 'vue'
import { thingsIn } from '@/domain/pay/payment'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { toast } from '@/utils/toast'
import { isMiniProgram } from '@/utils/tools/system'
import { useCheckout, wechatChannel } from '../useCheckout'
import { usePayment, WECHAT_PAY_TYPE } from '../usePayment'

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
  const { getPayTypeList } = usePayment()
  const wechat = wechatChannel()
  const wallets: PayChannel[] = isMiniProgram() ? [wechat] : [wechat, 'ALIPAY_APP']

  const visible = ref(false)
  const order = shallowRef<PaymentOrder>({})
  const chosen = ref<PayChannel>(wechat)

  const { data: channels, status: channelStatus, load: loadChannels } = useLoaded(async () => {
    const items = goodsType ? await getPayTypeList(goodsType) : payTypes
    return { data: items.map(item => item.payType === 'WEIXIN_APP' ? { ...item, payType: wechat, id: wechat } : item) }
  }, [])

  /** Never a channel that the list leaves out, unless there is no list. */
  const selected = computed(() => (channels.value.find(item => item.payType === chosen.value) ?? channels.value[0])?.payType ?? chosen.value)
  const amount = computed(() => Number(order.value.total) ? order.value.total : props.orderPrice ?? '--')
  const confirmText = computed(() => selected.value === 'EXCHANGE_CODE' ? '去兑换' : '确认支付')

  const checkOut = useCheckout()
  /** While `busy` nothing can be changed, so what gets paid is what was on the screen. */
  const { trigger: orderAndPay, locked: busy } = useSubmitGuard((guard, channel: PayChannel) => checkOut(guard, {
    channel,
    things: thingsIn(order.value),
    order: chosenChannel => orderApi({ ...order.value, ...chosenChannel }),
    onWalletAsked: () => visible.value = false,
    onPaid(answer) {
      // After a late answer the sheet may be open again.
      visible.value = false
      return successCallBack?.(answer)
    },
  }))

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
