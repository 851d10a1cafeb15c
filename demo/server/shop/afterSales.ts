/*
 * Takes an order through its refund: application, review, sending back where goods must return,
 * and repayment. `status` stays at AFTER_SALES from the application on, while `refundSts` tells
 * the step. `applyForRefund` and `sendBack` check the order themselves; `review` and `refund` do
 * not, so `canBeReviewed` and `canBeRefunded` have to be asked first.
 */
import type { StoredOrder } from './mallOrders'
import { ORDER_STATUS, REFUND_ONLY, RETURN_AND_REFUND } from '@/domain/shop/order'
import { personById } from '../data/people'
import { refuse } from '../endpoint'
import { orders } from '../pay/orders'
import { undoShopping } from '../points/points'
import { skuById } from './cart'
import { companies } from './express'
import { isVirtual, now } from './mallOrders'
import { toCents } from './pricing'

/** `refundSts` */
const STEP = { APPLIED: 1, APPROVED: 2, REFUSED: 3, SENT_BACK: 5, ARRIVED: 6, REFUNDED: 7 } as const
const { PAID, RECEIVED, AFTER_SALES } = ORDER_STATUS

const isReturn = ({ refund }: StoredOrder) => refund?.applyType === RETURN_AND_REFUND

/** Freight is paid back only for what was never sent. */
export function applyForRefund(order: StoredOrder, { orderItemId, refundAmount, applyType }: Record<string, unknown>) {
  if (order.status !== PAID && order.status !== RECEIVED)
    refuse('当前订单不能申请退款')
  if (isVirtual(order) || (order.points && !order.integral))
    refuse(isVirtual(order) ? '虚拟商品不允许退换' : '积分商品不允许退换')
  // Only the first line is compared, and the amount below covers the whole order.
  if (order.lines[0].orderItemId !== Number(orderItemId))
    refuse('退款商品有误')
  const isUnsent = order.status === PAID
  // Compared in cents, so that fractions of a yuan cannot make equal sums differ. With a total of
  // 199 and freight of 8, an unsent order must ask for 207 and a received one for 199.
  if (toCents(refundAmount) !== toCents(order.total) + (isUnsent ? toCents(order.freightAmount) : 0))
    refuse('退款金额有误')
  // Nothing can be returned that was never sent, so an unsent order becomes a plain refund
  // whatever was asked for.
  order.refund = { applyType: !isUnsent && Number(applyType) === RETURN_AND_REFUND ? RETURN_AND_REFUND : REFUND_ONLY, applyTime: now() }
  Object.assign(order, { status: AFTER_SALES, refundSts: STEP.APPLIED })
}

export const canBeReviewed = ({ status, refundSts }: StoredOrder) => status === AFTER_SALES && refundSts === STEP.APPLIED

export function review(order: StoredOrder, isApproved: boolean) {
  order.refundSts = isApproved ? STEP.APPROVED : STEP.REFUSED
  order.refund!.handelTime = now()
}

export function sendBack(order: StoredOrder, { expressNo, expressName, phone }: Record<string, unknown>) {
  if (order.status !== AFTER_SALES || order.refundSts !== STEP.APPROVED || !isReturn(order))
    refuse('当前订单不需要寄回商品')
  if (!String(expressNo ?? '').trim() || !phone)
    refuse('请填写物流单号和联系电话')
  const company = companies.find(({ name }) => name === expressName) ?? refuse('物流公司不存在')
  Object.assign(order.refund!, { expressNo, commanyName: company.name, shipTime: now() })
  order.refundSts = STEP.SENT_BACK
}

export function canBeRefunded(order: StoredOrder) {
  // A return waits until the goods are on their way back; a plain refund can follow the approval
  // at once.
  const steps: unknown[] = isReturn(order) ? [STEP.SENT_BACK, STEP.ARRIVED] : [STEP.APPROVED]
  return order.status === AFTER_SALES && steps.includes(order.refundSts)
}

export function refund(order: StoredOrder) {
  // The status is AFTER_SALES by now and no longer tells, so the dispatch time decides.
  const wasReceived = Boolean(order.shippedAt)
  // Pieces go back into stock unless the customer keeps them, as with a received order that is
  // refunded without a return.
  if (!wasReceived || isReturn(order))
    order.lines.forEach(({ skuId, prodCount }) => skuById(skuId).stocks += prodCount)
  undoShopping(personById(order.userId), order.points, wasReceived ? order.rewardsPoints! : 0)
  orders.filter(({ orderNo }) => orderNo === order.orderNumber).forEach(paid => paid.isRefunded = true)
  order.refundSts = STEP.REFUNDED
  order.refund!.refundTime = now()
}
