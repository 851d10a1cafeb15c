import type { PayChannel } from '../pay/payment'
import type { GoodsSku } from './article'

/** An article on its way from its page or the cart to the order. */
export interface SettleLine {
  prodId: number
  skuId: number
  shopId: number
  prodCount: number
  prodName: string
  pic: string
  skuDesc: string
  /** A ready text. */
  price: string
  isDiscount?: number
  prodForm?: number
  skuList?: GoodsSku[]
  /** Its line in the cart, if it comes from there. */
  basketId?: number
}

interface OrderedItem {
  shopId: number
  prodId: number
  skuId: number
  prodCount: number
  /** The amount of the whole order, the same in every line. */
  productTotalAmount: number
}

export interface MallPayRequest {
  userId: number
  /** The goods and the freight. */
  total: number
  actualTotal: number
  /** The shop. */
  orderType: number
  productNums: number
  addrId: number
  orderItems: OrderedItem[]
  /** Chosen on the pay sheet. */
  channelName: PayChannel | ''
  basketIds: (number | null)[]
  freightAmount: number
}

/** Goods paid with points alone. */
export interface PointsOrder extends Omit<MallPayRequest, 'channelName' | 'basketIds' | 'orderItems'> {
  orderItems: (OrderedItem & { channelName: 'INTEGRAL' })[]
}
