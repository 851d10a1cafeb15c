import { maskIdCard } from '../membership/idCard'

/** How an order is paid. The last three never pass through the pay sheet. */
export type PayChannel = 'WEIXIN_APP' | 'WEIXIN_XCX' | 'ALIPAY_APP' | 'EXCHANGE_CODE' | 'INTEGRAL' | 'EXPERIENCE' | 'CASH'

/** The back end lists the channels per kind of goods. */
export const GOODS_TYPE = { RIGHTS: 2, TONGUE_DIAGNOSIS: 13, CONSULTATION_CARD: 14, CANCER_SCREENING: 15, SHOP: 100 } as const

export interface PayTypeItem {
  payType: PayChannel
  payName: string
  icon: string
  /** Equal to `payType`. */
  id?: PayChannel
}

/** The page's own order request. `total` is the amount that the sheet shows. */
export interface PaymentOrder {
  total?: number | string | null
  goodsId?: number | string
  /** Whom it is bought for, if that is not simply the user. */
  idCard?: string
  extraInfo?: { idCard?: string }
  /** The articles of a shop order. */
  orderItems?: { prodId: number }[]
  [field: string]: unknown
}

/** Names for what an order buys and whom it is for, by which the same is known again. They get stored. */
export function thingsIn({ goodsId = 'rights', idCard, extraInfo, orderItems }: PaymentOrder) {
  return orderItems?.map(({ prodId }) => `article ${prodId}`) ?? [`${goodsId} ${maskIdCard(idCard ?? extraInfo?.idCard ?? '')}`]
}

/** What the pay sheet adds to an order. `openId` is sent in the mini-programme only. */
export interface ChosenChannel {
  channelName: PayChannel
  openId?: string
}

export interface WechatPrepayment {
  appId: string
  noncestr: string
  packageName: string
  partnerid: string
  prepayId: string
  timestamp: string
  sign: string
}

export interface PayOrderResult {
  orderNo: string
  wxmodel?: WechatPrepayment | null
  alipayOrderInfo?: string | null
}

export interface WechatAppPayParams {
  appid: string
  noncestr: string
  package: string
  partnerid: string
  prepayid: string
  timestamp: string
  sign: string
}

export interface WechatMiniPayParams {
  nonceStr: string
  package: string
  timeStamp: string
  paySign: string
  signType: string
}

export type WechatPayParams = WechatAppPayParams | WechatMiniPayParams
