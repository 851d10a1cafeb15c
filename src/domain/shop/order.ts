import type { PayChannel } from '../pay/payment'
import type { ShopAddress } from './address'

/** `MallOrder.status` */
export const ORDER_STATUS = { UNPAID: 1, PAID: 2, SHIPPED: 3, RECEIVED: 4, DONE: 5, FAILED: 6, CLOSED: 7, AFTER_SALES: 8 } as const

/** `applyType` of an after-sales request. */
export const REFUND_ONLY = 1
export const RETURN_AND_REFUND = 2

/** `virtuallyType` of an order's line. */
export const SCREENING_CODE = 6
export const TONGUE_SERVICE = 8

/** What happened after the user asked for his money back. */
export interface OrderRefund {
  applyType?: number | null
  applyTime?: string | null
  /** When the shop had reviewed it. */
  handelTime?: string | null
  /** The company and the number of the parcel sent back. */
  commanyName?: string | null
  expressNo?: string | null
  shipTime?: string | null
  refundTime?: string | null
}

export interface MallOrderItem {
  orderItemId: number
  orderNumber: string
  prodId: number
  prodName: string
  pic: string
  prodCount: number
  /** Yuan, or points when the order was paid with points alone. */
  productTotalAmount: number
  integral?: number | null
  properties?: string | null
  skuPropVos?: { propValue: string }[] | null
  /** 2: virtual goods. */
  orderForm: number
  virtuallyType?: number | null
  redemptionCode?: string | null
  /** 1: the code has been used. */
  isExchange?: number | null
  orderRefundDTO?: OrderRefund | null
}

export interface MallOrderBase {
  orderNumber: string
  /** The shop. */
  orderType: number
  integralPayType?: number | null
  status: number
  /** How far a refund has come, while `status` is 8. */
  refundSts?: number | null
  /** What a refund is reckoned from. Freight comes on top. */
  total: number
  /** Yuan, or points when the order was paid with points alone. Freight comes on top. */
  actualTotal: number
  freightAmount?: number | null
  /** The points of an order paid with points and money. */
  integral?: number | null
  rewardsPoints?: number | null
  payType?: PayChannel | null
  payTime?: string | null
}

/** A row of the list of orders. */
export interface MallOrderRow extends MallOrderBase {
  applyType?: number | null
  orderItems: MallOrderItem[]
}

export interface MallOrder extends MallOrderBase {
  /** When a shipped order counts as received. */
  deliveryDay?: string | null
  userAddrDto?: Partial<ShopAddress> | null
  dvyFlowId?: string | null
  dvyFlowCommany?: string | null
  orderItemDtos: MallOrderItem[]
}

export interface RefundApply {
  orderNumber: string
  orderItemId: number
  refundAmount: number | string
  applyType: number
  goodsNum: number
}

/** One step of a parcel's way. */
export interface ExpressTrace {
  status?: string | null
  ftime?: string | null
  time?: string | null
  context?: string | null
}

export interface ExpressCompany {
  name: string
  comCode?: string
}
