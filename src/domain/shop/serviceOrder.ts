import type { PayChannel } from '../pay/payment'

/** An order of a service: a tongue diagnosis, a screening, a card, a package. */
export interface ServiceOrder {
  orderNo: string
  goodsName: string
  goodsImageUrl?: string | null
  /** Yuan, or points when it was paid with them. */
  price: number
  payChannel: PayChannel
  /** The code it was exchanged for, or the password of a consultation card. */
  exchangeCode?: string | null
  subject?: string | null
  /** Of a card: 0 not activated, 1 activated. */
  isExchange?: number | null
  payTime?: string | null
  createTime?: string | null
}

export const isConsultationCard = ({ subject }: ServiceOrder) => String(subject) === '8'

const CHANNELS: Partial<Record<PayChannel, string>> = { ALIPAY_APP: '支付宝', WEIXIN_XCX: '微信', WEIXIN_APP: '微信', EXPERIENCE: '免费试用' }

/** Without a price for what was exchanged for a code. */
export function serviceOrderTexts({ payChannel, price, exchangeCode }: ServiceOrder) {
  if (payChannel === 'EXCHANGE_CODE')
    return { payment: `兑换码(${exchangeCode || '--'})` }
  if (payChannel === 'INTEGRAL')
    return { payment: '积分兑换', price: `${price}积分` }
  return { payment: CHANNELS[payChannel] ?? '--', price: `￥${price}` }
}
