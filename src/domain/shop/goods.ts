/** Goods are sold for money in the shop, and for points, or points and money, in the points shop. */
export const MONEY_SHOP = 1
export const POINTS_SHOP = 2

export const POINTS_PLUS_MONEY = 2

export interface GoodsCategory {
  /** Empty for "all". */
  classifyId: number | ''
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

const amount = (value: unknown) => Number(value) || 0

export function formatYuan(value: unknown) {
  return amount(value).toFixed(2)
}

/** An article of the points shop, measured against the user's points. `progress` goes beyond 100. */
export function pointsOffer(goods: GoodsListItem, balance: number) {
  const costsMoneyToo = goods.integralPayType === POINTS_PLUS_MONEY
  const points = amount(costsMoneyToo ? goods.integral : goods.price)
  const needScore = balance - points
  return {
    points,
    priceDesc: points.toFixed(0) + (costsMoneyToo ? `积分+￥${formatYuan(goods.price)}` : '积分兑换'),
    progress: points ? balance / points * 100 : 0,
    needScore,
    neddScoreDesc: needScore < 0 ? `还需${Math.ceil(-needScore)}积分` : '可以兑换了',
  }
}
