/*
 * Keeps the shop's orders and moves them through their states. A priced quote becomes an unpaid
 * draft, and payment books stock, cart and points on it. Shipping and receipt follow, except for
 * virtual goods, which count as received once paid. The table starts with the orders of the past,
 * rebuilt through the same drafting code. Reading a user's orders also receives overdue parcels,
 * so state can change on a read. What leaves here is a copy without the shop's own fields.
 */
import type { Person } from '../data/people'
import type { Order } from '../pay/orders'
import type { PricedLine, Quote } from './pricing'
import type { ShopAddress } from '@/domain/shop/address'
import type { MallOrder, MallOrderItem, MallOrderRow, OrderRefund } from '@/domain/shop/order'
import dayjs from 'dayjs'
import { SERVICE_CODE } from '@/domain/membership/codes'
import { ORDER_STATUS, RETURN_AND_REFUND, SCREENING_CODE, TONGUE_SERVICE } from '@/domain/shop/order'
import { personById } from '../data/people'
import { refuse } from '../endpoint'
import { codesOf, grantCode, isExchanged } from '../membership/codes/codes'
import { rewardShopping, spendPoints } from '../points/points'
import { table } from '../state'
import { openTongueOrder } from '../tongue/orders'
import { addressesOf } from './addresses'
import { emptyCart, skuById } from './cart'
import { prodFormOf } from './goods'
import { dayOfOrder, pastOrders } from './pastOrders'
import { costsOnlyPoints, priceLine, quoteOf, toYuan } from './pricing'

interface StoredLine extends MallOrderItem {
  skuId: number
}

/** Its amounts are those of the goods: freight comes on top. */
export interface StoredOrder extends Omit<MallOrder, 'orderItemDtos'> {
  userId: number
  createTime: string
  /** What it takes from the balance. */
  points: number
  shippedAt: string | null
  lines: StoredLine[]
  refund: OrderRefund | null
  basketIds: unknown[]
}

const { UNPAID, PAID, SHIPPED, RECEIVED, DONE } = ORDER_STATUS
/**
 * Fixed width with the largest unit first, so that comparing two such texts as strings also
 * compares their times.
 */
const TIME = 'YYYY-MM-DD HH:mm:ss'
export const now = () => dayjs().format(TIME)
/**
 * Counted from the day of dispatch; once it has passed, mallOrdersOf receives the parcel unasked.
 */
const DAYS_TO_RECEIPT = 10

/**
 * Shared by past and new orders, so that a line's number is unique across orders; reviews find
 * their order by it. The first line gets 5001.
 */
let newestLineId = 5000

/**
 * Where only points are due, the points become the line's amount and integral stays 0, so they
 * aren't shown twice. Properties keep just the values: 'a:b;c:d' becomes 'b d'.
 */
function storedLine(orderNumber: string, { article, sku, count, cents, points }: PricedLine, onlyPoints: boolean): StoredLine {
  return {
    orderItemId: ++newestLineId,
    orderNumber,
    skuId: sku.skuId,
    prodId: article.prodId,
    prodName: article.prodName,
    pic: article.pic,
    prodCount: count,
    productTotalAmount: onlyPoints ? points : toYuan(cents),
    integral: onlyPoints ? 0 : points,
    properties: sku.properties.split(';').map(pair => pair.split(':')[1]).join(' '),
    skuPropVos: null,
    orderForm: prodFormOf(article),
    virtuallyType: article.virtuallyType ?? null,
    redemptionCode: null,
  }
}

/**
 * Books nothing and doesn't add the order to the table; that is the caller's part. With goods for
 * 207.80 and freight of 8, total is 207.8 and freightAmount 8.
 */
export function draftOrder(user: Person, orderNumber: string, quote: Quote, address: ShopAddress | null, basketIds: unknown[] = []): StoredOrder {
  const onlyPoints = costsOnlyPoints(quote)
  const amount = onlyPoints ? quote.points : toYuan(quote.cents)
  return {
    userId: user.id,
    orderNumber,
    orderType: quote.orderType,
    integralPayType: quote.lines[0].article.integralPayType ?? null,
    status: UNPAID,
    refundSts: null,
    total: amount,
    actualTotal: amount,
    freightAmount: toYuan(quote.freightCents),
    integral: onlyPoints ? 0 : quote.points,
    rewardsPoints: quote.lines.reduce((sum, { sku, count }) => sum + (sku.rewardsPoints ?? 0) * count, 0),
    payType: null,
    payTime: null,
    createTime: now(),
    points: quote.points,
    shippedAt: null,
    deliveryDay: null,
    dvyFlowId: null,
    dvyFlowCommany: null,
    // As it was when he ordered, whatever becomes of it.
    userAddrDto: address && { ...address },
    lines: quote.lines.map(line => storedLine(orderNumber, line, onlyPoints)),
    refund: null,
    basketIds,
  }
}

export const isVirtual = ({ lines }: StoredOrder) => Boolean(lines[0].virtuallyType)

/**
 * Changes the stored order in place. The parcel number is the order number with its first two
 * characters replaced by QN.
 */
export function ship(order: StoredOrder, sentAt = dayjs()) {
  Object.assign(order, {
    status: SHIPPED,
    shippedAt: sentAt.format(TIME),
    dvyFlowId: `QN${order.orderNumber.slice(2)}`,
    dvyFlowCommany: '青鸟速递',
    deliveryDay: sentAt.add(DAYS_TO_RECEIPT, 'day').format(TIME),
  })
}

/** The order as it has become since: only its points are already booked. */
function pastOrder(past: typeof pastOrders[number], index: number): StoredOrder {
  // Starts from a draft at today's catalogue price for everyone, then lays the recorded state over
  // it.
  const user = personById(past.userId)
  const day = dayOfOrder(past)
  const after = (days: number) => day.add(days, 'day').format(TIME)
  const order = draftOrder(user, `KV${day.format('YYYYMMDD')}9${String(index + 1).padStart(5, '0')}`, quoteOf(past.items.map(([skuId, count]) => priceLine(undefined, skuId, count))), addressesOf(user)[0])
  // Goods to be returned must have been shipped as well, though their status is now that of
  // after-sales.
  const isShipped = ([SHIPPED, RECEIVED, DONE] as number[]).includes(past.status) || past.applyType === RETURN_AND_REFUND
  // ship sets the status to SHIPPED; the recorded one replaces it in the result below. An order of
  // 4 days ago left 3 days ago and is due in 7, so it isn't received at once.
  if (isShipped && !isVirtual(order))
    ship(order, day.add(1, 'day'))
  if (isVirtual(order))
    order.lines[0].redemptionCode = codesOf(user, SERVICE_CODE.SCREENING)[0].code

  const { refundSts, applyType, status, payType } = past
  // Only from refund state 5 on has the buyer's parcel been sent; states 3 and 4 of a return have
  // no parcel number yet.
  const wasSentBack = applyType === RETURN_AND_REFUND && [5, 6, 7].includes(refundSts!)
  // The dates follow from the order day: one of 34 days ago in state 7 was applied for 31 days
  // ago, handled 30, sent back 29 and refunded 25 days ago.
  const refund = refundSts
    ? {
        applyType,
        applyTime: after(3),
        handelTime: refundSts > 1 ? after(4) : null,
        ...wasSentBack ? { commanyName: '四海快运', expressNo: `SH${day.format('YYYYMMDD')}${index}`, shipTime: after(5) } : {},
        refundTime: refundSts === 7 ? after(9) : null,
      }
    : null
  // An order without a payType was not paid and so gets no payTime.
  return { ...order, status, refundSts: refundSts ?? null, refund, payType, createTime: after(0), payTime: payType && after(0) }
}

export const mallOrders = table<StoredOrder>(() => pastOrders.map(pastOrder))

/** Takes the goods out of stock and cart, and the points from the balance. */
export function completeOrder({ orderNo, channelName: payType, payTime }: Order) {
  // The draft must be in the table before this runs, because it is found by its number alone.
  const order = mallOrders.find(({ orderNumber }) => orderNumber === orderNo)!
  const user = personById(order.userId)
  Object.assign(order, { payType, payTime, status: isVirtual(order) ? RECEIVED : PAID })
  order.lines.forEach(({ skuId, prodCount }) => skuById(skuId).stocks -= prodCount)
  spendPoints(user, order.points)
  emptyCart(user, order.basketIds)
  // Nothing will be shipped, so receive won't run for it and the reward has to be booked here.
  if (isVirtual(order))
    rewardShopping(user, order.rewardsPoints!)
  if (order.lines[0].virtuallyType === SCREENING_CODE)
    order.lines[0].redemptionCode = grantCode(user, SERVICE_CODE.SCREENING).code
  if (order.lines[0].virtuallyType === TONGUE_SERVICE)
    openTongueOrder(user, order.orderNumber, payTime)
}

/**
 * The status check also keeps the reward from being booked twice, since a received order is no
 * longer SHIPPED.
 */
export function receive(order: StoredOrder) {
  if (order.status !== SHIPPED)
    refuse('订单还没有发货')
  order.status = RECEIVED
  rewardShopping(personById(order.userId), order.rewardsPoints!)
}

/** The newest first. */
export function mallOrdersOf(user: Person) {
  const own = mallOrders.filter(({ userId }) => userId === user.id)
  // There is no timer: overdue parcels are received when someone asks for the list, before any
  // status is read from it.
  own.filter(({ status, deliveryDay }) => status === SHIPPED && dayjs().isAfter(deliveryDay)).forEach(receive)
  // Times are kept to the second. The sort leaves equal ones in place, so reversing first puts the
  // later of two orders from the same second on top.
  return own.reverse().sort((a, b) => b.createTime.localeCompare(a.createTime))
}

/**
 * Someone else's order gets the same refusal as one that doesn't exist.
 */
export const ownOrder = (user: Person, orderNumber: unknown) => mallOrdersOf(user).find(order => order.orderNumber === orderNumber) ?? refuse('订单不存在')

/**
 * isExchange is worked out anew for each answer, because a code can be used long after its order
 * was stored.
 */
const lineAnswer = ({ skuId, ...line }: StoredLine): MallOrderItem => ({ ...line, isExchange: Number(isExchanged(line.redemptionCode)) })

/**
 * The fields named here stay in the shop and the rest goes out, so a new private field of
 * StoredOrder must be added to this list. The refund belongs to the whole order but travels on its
 * first line.
 */
export function orderPage({ userId, createTime, points, shippedAt, lines, refund, basketIds, ...order }: StoredOrder): MallOrder {
  return { ...order, orderItemDtos: lines.map((line, index) => ({ ...lineAnswer(line), orderRefundDTO: index ? null : refund })) }
}

export function orderRow(order: StoredOrder): MallOrderRow {
  const { orderItemDtos, userAddrDto, deliveryDay, dvyFlowId, dvyFlowCommany, ...row } = orderPage(order)
  return { ...row, applyType: order.refund?.applyType ?? null, orderItems: order.lines.map(lineAnswer) }
}
