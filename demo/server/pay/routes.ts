/*
 * Lists the ways to pay for a type of goods, and lets the demo's wallet look up an unpaid order
 * and then report its payment, which settles and delivers it.
 */
import type { Routes } from '../endpoint'
import type { PayChannel, PayTypeItem } from '@/domain/pay/payment'
import { open } from '../endpoint'
import { channelsOf, settleOrder, unpaidOrder } from './orders'

const LOOKS: Partial<Record<PayChannel, [name: string, picture: string]>> = {
  WEIXIN_APP: ['微信', 'icon_wx_pay'],
  ALIPAY_APP: ['支付宝', 'icon_alipay'],
  EXCHANGE_CODE: ['兑换码', 'icon_code_key'],
}

export const pay: Routes = {
  'GET pay/getServiceGoodsPayWayList': ({ params }) => channelsOf(Number(params.type)).map((payType): PayTypeItem => {
    // The `!` holds while `LOOKS` has a row for each channel that `channelsOf` can return.
    const [payName, picture] = LOOKS[payType]!
    return { payType, payName, icon: `/mobile/static/WeChat/images/${picture}.png` }
  }),

  // What passes between a wallet and the back end. Only demo/phone/payment.ts calls these, never the app.
  'POST demo/wallet/bill': open(({ params }) => {
    // This also runs the order's `checkSupply`, so a refusal comes before the wallet shows a
    // price.
    const order = unpaidOrder(params.orderNo)
    return order && { name: order.name, price: order.price }
  }),
  'POST demo/wallet/paid': open(({ params }) => settleOrder(params.orderNo)),
}
