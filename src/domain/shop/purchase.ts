import type { PayChannel } from '../pay/payment'
import type { GoodsSku } from './article'
import type { PageQuery } from '@/utils/route'
import { readJsonQuery } from '@/utils/route'
import { VIRTUAL_GOODS } from './article'
import { POINTS_PLUS_MONEY, POINTS_SHOP } from './goods'
import { toCents } from './money'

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
  userId?: number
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

/** What the confirmation of an order is opened with. */
export interface Purchase {
  shopType: number
  lines: SettleLine[]
  pieces: number
  /** Of all goods, without the freight: yuan, or points for what costs only points. */
  goodsAmount: number
  freight: number
  integralPayType: number
  /** A ready text. */
  total: string
  pointsToPay: number
  rewardPoints: number
}

const isLine = (line: Partial<SettleLine> | null) => !!line?.prodId && !!line.skuId && Number(line.prodCount) > 0

/** Undefined when the goods can't be read: nothing may be ordered then. */
export function readPurchase(query: PageQuery): Purchase | undefined {
  const number = (key: string) => Number.parseFloat(query[key] ?? '') || 0
  const lines = readJsonQuery<SettleLine[]>(query.settleList)
  if (!Array.isArray(lines) || !lines.length || !lines.every(isLine))
    return
  return {
    shopType: number('shopType'),
    lines,
    pieces: number('num'),
    goodsAmount: number('totalPrice'),
    freight: number('freightAmount'),
    integralPayType: number('integralPayType'),
    total: query.totalPriceDesc ?? '',
    pointsToPay: number('integerExchange'),
    rewardPoints: number('skuPoint'),
  }
}

export const isVirtual = ({ lines }: Purchase) => lines[0].prodForm === VIRTUAL_GOODS

/** Nothing but points, and the freight if there is any. */
export function costsOnlyPoints({ shopType, integralPayType }: Pick<Purchase, 'shopType' | 'integralPayType'>) {
  return shopType === POINTS_SHOP && integralPayType !== POINTS_PLUS_MONEY
}

/** What the wallet is asked for. */
export const amountToPay = (purchase: Purchase) => costsOnlyPoints(purchase) ? purchase.freight : toCents(purchase.goodsAmount + purchase.freight)

interface Buyer { userId?: number, addrId: number }

function orderOf({ shopType, lines, pieces, goodsAmount, freight }: Purchase, { userId, addrId }: Buyer) {
  return {
    userId,
    total: toCents(goodsAmount + freight),
    orderType: shopType,
    productNums: pieces,
    addrId,
    orderItems: lines.map(({ shopId, prodId, skuId, prodCount }) => ({ shopId, prodId, skuId, prodCount, productTotalAmount: goodsAmount })),
    freightAmount: freight,
  }
}

export function payRequestOf(purchase: Purchase, buyer: Buyer): MallPayRequest {
  const order = orderOf(purchase, buyer)
  return { ...order, actualTotal: order.total, channelName: '', basketIds: purchase.lines.map(({ basketId }) => basketId ?? null) }
}

export function pointsOrderOf(purchase: Purchase, buyer: Buyer): PointsOrder {
  const order = orderOf(purchase, buyer)
  return { ...order, actualTotal: purchase.goodsAmount, orderItems: order.orderItems.map(item => ({ ...item, channelName: 'INTEGRAL' })) }
}
