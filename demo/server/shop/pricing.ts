// The shop reckons for itself what an order costs: what the app has shown is only compared with it.
import type { Person } from '../data/people'
import type { Article } from './catalogue'
import type { Sku } from './skus'
import { MONEY_SHOP, POINTS_PLUS_MONEY, POINTS_SHOP } from '@/domain/shop/goods'
import { switchesOf } from '../data/people'
import { refuse } from '../endpoint'
import { balanceOf } from '../points/points'
import { MOST_PIECES, skuById } from './cart'
import { articles } from './catalogue'
import { skuOfferedTo } from './goods'

export interface PricedLine {
  article: Article
  sku: Sku
  count: number
  /** Whole cents, so that sums stay exact. */
  cents: number
  /**
   * For the whole count, as cents is, and not for one piece.
   */
  points: number
}

export interface Quote {
  orderType: number
  lines: PricedLine[]
  cents: number
  points: number
  /**
   * Kept apart from cents, because the order shows the goods without it and refunds leave it out.
   */
  freightCents: number
}

export const toYuan = (cents: number) => cents / 100
/**
 * Rounding is needed because 19.99 * 100 gives 1998.9999999999998. Anything that isn't a number
 * becomes NaN, which fails the comparison in quoteFor.
 */
export const toCents = (yuan: unknown) => Math.round(Number(yuan) * 100)

/** Without a visitor, at the price that everyone pays. */
export function priceLine(visitor: Person | undefined, skuId: unknown, count: number): PricedLine {
  const sku = skuById(skuId)
  const article = articles.find(({ prodId }) => prodId === sku.prodId)!
  const { price, integral } = skuOfferedTo(visitor, article, sku)
  const costsOnlyPoints = article.prodType === POINTS_SHOP && article.integralPayType !== POINTS_PLUS_MONEY
  // price means points in the one case and yuan in the other. Two pieces at 9.90 yuan and 300
  // points make 1980 cents and 600 points.
  return { article, sku, count, cents: costsOnlyPoints ? 0 : toCents(price) * count, points: costsOnlyPoints ? price * count : (integral ?? 0) * count }
}

/**
 * Needs at least one line: the first decides the orderType, and the freight is the highest of
 * them, not their sum.
 */
export function quoteOf(lines: PricedLine[]): Quote {
  const sum = (figure: (line: PricedLine) => number) => lines.reduce((total, line) => total + figure(line), 0)
  return {
    orderType: lines[0].article.prodType,
    lines,
    cents: sum(({ cents }) => cents),
    points: sum(({ points }) => points),
    // Everything travels in one parcel.
    freightCents: Math.max(...lines.map(({ article }) => toCents(article.freightAmount))),
  }
}

/**
 * Freight is not looked at, so goods for 1500 points with 8 yuan of freight still count.
 */
export const costsOnlyPoints = ({ orderType, cents }: Pick<Quote, 'orderType' | 'cents'>) => orderType === POINTS_SHOP && !cents

/** Refuses what can't be delivered or afforded at this moment. */
export function checkSupply(user: Person, { lines, points }: Quote) {
  // The same sku can stand in several lines: 3 and 4 pieces are each within a stock of 5, but
  // their sum of 7 is not.
  const wanted = new Map<Sku, number>()
  lines.forEach(({ sku, count }) => wanted.set(sku, (wanted.get(sku) ?? 0) + count))
  for (const [sku, count] of wanted) {
    if (count > sku.stocks)
      refuse('商品库存不足')
  }
  if (points && !switchesOf(user).jfStatus)
    refuse('积分功能已关闭')
  if (points > balanceOf(user))
    refuse('积分不足')
}

/** What this user is to pay for an order, or a refusal. */
export function quoteFor(user: Person, params: Record<string, any>) {
  const items: Record<string, unknown>[] = Array.isArray(params.orderItems) && params.orderItems.length ? params.orderItems : refuse('请选择商品')
  const lines = items.map(({ prodId, skuId, prodCount }) => {
    const line = priceLine(user, skuId, Number(prodCount))
    const { article, count } = line
    // The app sends product and sku separately, and they must belong together.
    if (!article.isOnSale || article.prodId !== Number(prodId))
      refuse('商品已下架')
    // Refuses fractions, negative counts and NaN; virtual goods are sold one at a time.
    if (!Number.isInteger(count) || count < 1 || count > (article.virtuallyType ? 1 : MOST_PIECES))
      refuse('商品数量有误')
    return line
  })
  const shop = Number(params.orderType)
  // Only the money shop takes several lines in one order.
  if (lines.some(({ article }) => article.prodType !== shop) || (shop !== MONEY_SHOP && lines.length > 1))
    refuse('这些商品不能一起下单')

  const quote = quoteOf(lines)
  // The app sends one sum that mixes points and yuan. For 1500 points and 8 yuan it is 1508, so
  // points are scaled like yuan: 150000 + 800 equals 150800.
  const goodsTotal = costsOnlyPoints(quote) ? toCents(quote.points) : quote.cents
  if (toCents(params.total) !== goodsTotal + quote.freightCents)
    refuse('商品价格有变化，请返回重新确认')
  checkSupply(user, quote)
  return quote
}
