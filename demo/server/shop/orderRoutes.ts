/*
 * Answers the app's requests about orders: placing, paying with points, listing, refunding,
 * reviewing and tracing. Handlers that get a user's number first check that it is the caller's
 * own; those that get an order number look only among the caller's orders. A new order is priced,
 * given a number by the payment side, and then stored as a draft under that number. Payment later
 * calls back to complete it, while an order for points alone is completed at once.
 */
import type { Routes } from '../endpoint'
import { GOODS_TYPE } from '@/domain/pay/payment'
import { ORDER_STATUS } from '@/domain/shop/order'
import { pageOf, refuse } from '../endpoint'
import { requireSelf } from '../family/family'
import { isExchanged } from '../membership/codes/codes'
import { placeOrder, placePaidOrder } from '../pay/orders'
import { table } from '../state'
import { ownAddress } from './addresses'
import { applyForRefund, sendBack } from './afterSales'
import { companies, companyOf, tracesOf } from './express'
import { completeOrder, draftOrder, mallOrders, mallOrdersOf, orderPage, orderRow, ownOrder, receive } from './mallOrders'
import { checkSupply, costsOnlyPoints, quoteFor, toYuan } from './pricing'

/** Where the shop's parcels come from. */
const WAREHOUSE = '嘉兴市'

export const reviews = table<{ userId: number, orderItemId: number, content: string, scores: number[], photos: string[] }>()

/**
 * Counts lines and not pieces: two lines give the first name followed by 等2种商品, however many
 * pieces each has.
 */
const nameOf = ({ lines }: { lines: { article: { prodName: string } }[] }) => lines[0].article.prodName + (lines.length > 1 ? `等${lines.length}种商品` : '')

export const shopOrders: Routes = {
  'POST shopOrder/checkVirtuallyOrder': ({ user, params }) => {
    requireSelf(user, params.userId)
    // Without an item this is NaN, which equals no prodId, so the answer is 1.
    const prodId = Number(params.orderItems?.[0]?.prodId)
    const lines = mallOrdersOf(user).flatMap(order => order.lines)
    // 0 while the user holds an unused code for this product, 1 when another may be bought without
    // asking.
    return Number(!lines.some(line => line.prodId === prodId && line.redemptionCode && !isExchanged(line.redemptionCode)))
  },

  'POST shopOrder/payMallOrder': ({ user, params }) => {
    requireSelf(user, params.userId)
    const address = ownAddress(user, params.addrId)
    const quote = quoteFor(user, params)
    // Freight counts here: 1500 points with 8 yuan of freight makes 800 cents, so such an order is
    // paid for in this way. Only a sum of 0 is sent to the points route.
    const cents = quote.cents + quote.freightCents
    if (!cents)
      refuse('该商品只需用积分兑换')
    const answer = placeOrder(user, params, {
      goodsType: GOODS_TYPE.SHOP,
      name: nameOf(quote),
      price: toYuan(cents),
      // quoteFor has already checked, but other orders may have taken the stock or the points
      // before the wallet pays.
      checkSupply: () => checkSupply(user, quote),
      onPaid: completeOrder,
    })
    // Stored under the number that placeOrder gave, which is how completeOrder finds it later.
    mallOrders.push(draftOrder(user, answer.orderNo, quote, address, params.basketIds))
    return answer
  },

  'POST shopOrder/integralOrder': ({ user, params }) => {
    requireSelf(user, params.userId)
    const address = ownAddress(user, params.addrId)
    const quote = quoteFor(user, params)
    // Even an order for points alone must go through the wallet if it has freight.
    if (!costsOnlyPoints(quote) || quote.freightCents)
      refuse('该订单需要支付现金')
    const order = placePaidOrder(user, 'INTEGRAL', { goodsType: GOODS_TYPE.SHOP, name: nameOf(quote), price: quote.points })
    // Must come before completeOrder, which looks the order up in this table.
    mallOrders.push(draftOrder(user, order.orderNo, quote, address))
    completeOrder(order)
  },

  'POST shopOrder/myOrders': ({ user, params }) => {
    requireSelf(user, params.userId)
    // An empty status lets every order through. The name needs to match just one of an order's
    // lines, and the row still shows them all.
    return pageOf(mallOrdersOf(user)
      .filter(({ status }) => !params.status || status === Number(params.status))
      .filter(({ lines }) => lines.some(({ prodName }) => prodName.includes(params.prodName ?? '')))
      .map(orderRow), params)
  },

  'GET shopOrder/orderDetail': ({ user, params }) => orderPage(ownOrder(user, params.orderNumber)),
  'GET shopOrder/confirmOrders': ({ user, params }) => receive(ownOrder(user, params.orderNumber)),
  'POST shopOrder/refundApply': ({ user, params }) => applyForRefund(ownOrder(user, params.orderNumber), params),
  'POST refund/refundGood': ({ user, params }) => sendBack(ownOrder(user, params.orderNumber), params),

  'POST prod/prodComm/insert': ({ user, params }) => {
    requireSelf(user, params.userId)
    const orderItemId = Number(params.orderItemId)
    const order = mallOrdersOf(user).find(({ lines }) => lines.some(line => line.orderItemId === orderItemId)) ?? refuse('订单不存在')
    // One review sets the whole order to DONE, so a second one for the same order is refused here.
    if (order.status !== ORDER_STATUS.RECEIVED)
      refuse('该订单不能评价')
    const scores = [params.describeScore, params.serviceScore, params.logisticsScore].map(Number)
    // Written as a negation so that a missing score, which is NaN by now, fails too.
    if (!params.content || scores.some(score => !(score >= 1 && score <= 5)))
      refuse('请完成评分和评价')
    reviews.push({ userId: user.id, orderItemId, content: params.content, scores, photos: params.imgUrlList ?? [] })
    order.status = ORDER_STATUS.DONE
  },

  'GET express/queryExpress': ({ user, params }) => {
    const { expressNo } = params
    // Searches only the caller's own parcels; a number found on none of them gives an empty list.
    for (const { dvyFlowId, shippedAt, userAddrDto, refund } of mallOrdersOf(user)) {
      // Outward parcels go from the warehouse to the buyer's city; returned ones take the same way
      // in reverse.
      if (dvyFlowId === expressNo)
        return tracesOf(shippedAt!, WAREHOUSE, userAddrDto!.city!)
      // A number that no company knows leads to no parcel.
      if (refund?.expressNo === expressNo && companyOf(expressNo))
        return tracesOf(refund!.shipTime!, userAddrDto!.city!, WAREHOUSE)
    }
    return []
  },

  'GET express/autonumber': ({ params }) => [companyOf(params.expressNo) ?? []].flat(),
  'POST express/expressPageList': ({ params }) => pageOf(companies.filter(({ name }) => name.includes(params.commanyName ?? '')), params),
}
