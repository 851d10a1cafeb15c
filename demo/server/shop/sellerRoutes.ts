import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { StoredOrder } from './mallOrders'
import { ORDER_STATUS } from '@/domain/shop/order'
import { refuse } from '../endpoint'
import { canBeRefunded, canBeReviewed, refund, review } from './afterSales'
import { mallOrdersOf, ship } from './mallOrders'

/** The user's newest order that waits for this, or the one with the number. */
function waiting(user: Person, orderNumber: unknown, isWaiting: (order: StoredOrder) => boolean) {
  return mallOrdersOf(user).find(order => isWaiting(order) && (!orderNumber || order.orderNumber === orderNumber)) ?? refuse('没有等待这一步的订单')
}

/** What the shop's people do. Only the controls of the simulated phone ask for it. */
export const seller: Routes = {
  'POST demo/shipOrder': ({ user, params }) => ship(waiting(user, params.orderNumber, ({ status }) => status === ORDER_STATUS.PAID)),
  'POST demo/reviewRefund': ({ user, params }) => review(waiting(user, params.orderNumber, canBeReviewed), params.isApproved),
  'POST demo/refundOrder': ({ user, params }) => refund(waiting(user, params.orderNumber, canBeRefunded)),
  'POST demo/setPointsShop': ({ user, params }) => void (user.switches = { ...user.switches, jfStatus: Number(params.isOpen) }),
}
