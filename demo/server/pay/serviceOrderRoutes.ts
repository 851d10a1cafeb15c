/*
 * Lists a user's paid service orders in the form the app expects, newest first, either all of them
 * or only the consultation cards. Both routes check the requested user id with `requireSelf`
 * before they read anything.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { Order } from './orders'
import type { ServiceOrder } from '@/domain/shop/serviceOrder'
import { GOODS_TYPE } from '@/domain/pay/payment'
import { isConsultationCard } from '@/domain/shop/serviceOrder'
import { pageOf } from '../endpoint'
import { requireSelf } from '../family/family'
import { isExchanged } from '../membership/codes/codes'
import { picture } from '../pictures/address'
import { orders, SIGN_PACKAGE } from './orders'

const ICONS: Record<number, string> = { [GOODS_TYPE.TONGUE_DIAGNOSIS]: 'tongue', [GOODS_TYPE.CANCER_SCREENING]: 'microscope', [GOODS_TYPE.CONSULTATION_CARD]: 'stethoscope' }

/**
 * An order without a `goodsType`, such as the past '体检报告解读', counts as 0 here, as it does in the
 * filter of `serviceOrdersOf`.
 */
function serviceOrder({ orderNo, name, price, goodsType = 0, channelName, exchangeCode, payTime, createTime }: Order): ServiceOrder {
  // Other goods can carry an exchange code too, because they were paid for with it. Only for a
  // card does the code's state decide `isExchange`.
  const isCard = goodsType === GOODS_TYPE.CONSULTATION_CARD
  return {
    orderNo,
    goodsName: name,
    // Without one, the app has its own.
    goodsImageUrl: ICONS[goodsType] ? picture('goods', ICONS[goodsType]) : '',
    price,
    payChannel: channelName,
    exchangeCode: exchangeCode ?? '',
    subject: isCard ? '8' : String(goodsType),
    isExchange: Number(isCard && isExchanged(exchangeCode)),
    payTime,
    createTime,
  }
}

/** The shop's own orders and the packages stand in lists of theirs. */
const serviceOrdersOf = (user: Person) => orders.filter(order => order.userId === user.id && order.payTime && ![GOODS_TYPE.SHOP, SIGN_PACKAGE].includes(order.goodsType ?? 0)).reverse().map(serviceOrder)

export const serviceOrders: Routes = {
  'POST customer/order/orderPageList': ({ user, params }) => {
    requireSelf(user, params.userId)
    return pageOf(serviceOrdersOf(user), params)
  },
  'POST dhh/findOneCardSolutionOrderPage': ({ user, params }) => {
    requireSelf(user, params.userId)
    // The filter comes before the paging, so that pages are cut from cards alone.
    return pageOf(serviceOrdersOf(user).filter(isConsultationCard), params)
  },
}
