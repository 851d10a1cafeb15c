/** Goods are sold for money in the shop, and for points, or points and money, in the points shop. */
export const MONEY_SHOP = 1
export const POINTS_SHOP = 2

export const POINTS_PLUS_MONEY = 2

export interface GoodsCategory {
  /** Empty or null for "all". */
  classifyId: number | '' | null
  classifyName: string
}

export interface GoodsQuery {
  appId?: string
  pageNum: number
  pageSize: number
  /** The shop. */
  prodType: number
  prodName: string
  classifyId: number | string | null
}

export interface GoodsListItem {
  prodId: number
  prodName: string
  pic: string
  /** Yuan, except for goods that cost only points: there it is the points. */
  price?: number | null
  oriPrice?: number | null
  /** The points part of a price in points and money. */
  integral?: number | null
  integralPayType?: number | null
  /** 1: `price` is the price for members of `levelName`, `discountRatio` tenths of the usual one. */
  isDiscount?: number
  levelName?: string
  discountRatio?: number | string
  /** The points earned by buying it. */
  rewardsPoints?: number
}

export interface RecommendedGoods extends GoodsListItem {
  /** The shop that sells it. */
  prodType: number
}

/** What is offered under the result of a reading: one article of each shop at most. */
export interface GoodsRecommendation {
  /** A word of advice. */
  msg?: string | null
  myIntegral?: number | null
  product?: RecommendedGoods | null
  productJf?: RecommendedGoods | null
}

/** Undefined for an amount that has not come: 0 would read as "free". */
function amount(value: unknown) {
  const figure = Number.parseFloat(String(value))
  return Number.isNaN(figure) ? undefined : figure
}

export function formatYuan(value: unknown) {
  return amount(value)?.toFixed(2) ?? '--'
}

export type PointsPrice = Pick<GoodsListItem, 'price' | 'integral' | 'integralPayType'>

/** An article of the points shop, measured against the user's points once both are known. `progress` goes beyond 100. */
export function pointsOffer(goods: PointsPrice, balance?: number) {
  const costsMoneyToo = goods.integralPayType === POINTS_PLUS_MONEY
  const points = amount(costsMoneyToo ? goods.integral : goods.price)
  const priceDesc = (points?.toFixed(0) ?? '--') + (costsMoneyToo ? `积分+￥${formatYuan(goods.price)}` : '积分兑换')
  if (points === undefined || balance === undefined)
    return { points, priceDesc, progress: 0, needScore: undefined, neddScoreDesc: '' }

  const needScore = balance - points
  return {
    points,
    priceDesc,
    progress: points ? balance / points * 100 : 0,
    needScore,
    neddScoreDesc: needScore < 0 ? `还需${Math.ceil(-needScore)}积分` : '可以兑换了',
  }
}
