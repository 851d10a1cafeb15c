// What people had ordered before the demo begins. Their points follow from it, so it imports no one's data.
import type { PayChannel } from '@/domain/pay/payment'
import dayjs from 'dayjs'
import { MONEY_SHOP, POINTS_PLUS_MONEY } from '@/domain/shop/goods'
import { ORDER_STATUS, REFUND_ONLY, RETURN_AND_REFUND } from '@/domain/shop/order'
import { DAUGHTER, FATHER, MOTHER } from '../data/cast'
import { articles } from './catalogue'

export interface PastOrder {
  userId: number
  daysAgo: number
  /**
   * A row may hold several kinds, as [[10201, 1], [10801, 2]] is one piece of the first and two of
   * the second.
   */
  items: [skuId: number, count: number][]
  status: number
  /**
   * Null means never paid; then no points were spent either.
   */
  payType: PayChannel | null
  /**
   * Set together with applyType, and only for orders in after-sales.
   */
  refundSts?: number
  applyType?: number
}

const { UNPAID, PAID, SHIPPED, RECEIVED, DONE, FAILED, CLOSED, AFTER_SALES } = ORDER_STATUS

type Row = [daysAgo: number, items: PastOrder['items'], status: number, payType: PayChannel | null]
/**
 * Leaves both refund fields out, which mallOrders reads as no refund.
 */
const ordersOf = (userId: number, rows: Row[]): PastOrder[] => rows.map(([daysAgo, items, status, payType]) => ({ userId, daysAgo, items, status, payType }))

/** One in every state that a refund can be in. */
const REFUNDS: [daysAgo: number, skuId: number, refundSts: number, applyType: number][] = [
  [3, 11101, 1, REFUND_ONLY],
  [16, 11401, 2, RETURN_AND_REFUND],
  [17, 12301, 2, REFUND_ONLY],
  [19, 11001, 3, RETURN_AND_REFUND],
  [21, 11901, 4, RETURN_AND_REFUND],
  [23, 10502, 5, RETURN_AND_REFUND],
  [26, 11501, 6, RETURN_AND_REFUND],
  [34, 10601, 7, RETURN_AND_REFUND],
  [38, 12801, 8, REFUND_ONLY],
]

/**
 * The position in this list becomes part of the order number, so a row put in the middle renumbers
 * those after it.
 */
export const pastOrders: PastOrder[] = [
  ...ordersOf(FATHER, [
    [1, [[11601, 1]], UNPAID, null],
    [1, [[10201, 1], [10801, 2]], PAID, 'WEIXIN_APP'],
    [4, [[10401, 1]], SHIPPED, 'ALIPAY_APP'],
    [9, [[12901, 1]], RECEIVED, 'WEIXIN_APP'],
    [11, [[12001, 1]], RECEIVED, 'WEIXIN_APP'],
    [14, [[20201, 1]], RECEIVED, 'ALIPAY_APP'],
    [31, [[10301, 1], [11301, 1]], DONE, 'WEIXIN_APP'],
    [45, [[20301, 1]], DONE, 'WEIXIN_APP'],
    [52, [[10901, 1]], FAILED, null],
    [63, [[12201, 1]], CLOSED, null],
  ]),
  ...REFUNDS.map(([daysAgo, skuId, refundSts, applyType]) => ({ userId: FATHER, daysAgo, items: [[skuId, 1]] as PastOrder['items'], status: AFTER_SALES, payType: 'WEIXIN_APP' as const, refundSts, applyType })),
  ...ordersOf(MOTHER, [
    [5, [[11201, 1]], SHIPPED, 'WEIXIN_APP'],
    [20, [[20501, 1]], DONE, 'WEIXIN_APP'],
  ]),
  ...ordersOf(DAUGHTER, [[2, [[12601, 1]], PAID, 'ALIPAY_APP']]),
]

/**
 * Reckoned back from today, so the past keeps its distance whenever the demo runs. The fixed hour
 * gives orders of the same day the same time.
 */
export const dayOfOrder = ({ daysAgo }: PastOrder) => dayjs().subtract(daysAgo, 'day').hour(8).minute(0).second(0)

/** What a past order took from the points and brought to them. */
export function pointsOf({ items, status, payType }: PastOrder) {
  // The product's number is the sku's without its last two digits: 11601 belongs to 116.
  const bought = items.map(([skuId, count]) => ({ count, article: articles.find(({ prodId }) => prodId === Math.floor(skuId / 100))! }))
  // Rewards come with receipt, so an order that is only paid or shipped has earned nothing yet,
  // and one in after-sales counts as 0.
  const isReceived = status === RECEIVED || status === DONE
  // Follows the same three cases as priceLine and has to stay in step with it: the money shop
  // takes no points, mixed prices take integral, and otherwise price itself is in points. Two
  // pieces at 300 points spend 600.
  return {
    spent: payType ? bought.reduce((sum, { article, count }) => sum + count * (article.prodType === MONEY_SHOP ? 0 : article.integralPayType === POINTS_PLUS_MONEY ? article.integral! : article.price), 0) : 0,
    earned: isReceived ? bought.reduce((sum, { article, count }) => sum + count * article.rewardsPoints, 0) : 0,
  }
}
