/*
 * Connects the home service endpoints to the functions that hold the orders.
 */
import type { Routes } from '~demo/server/endpoint'
import { butlers } from './butlers'
import { answerOf, chooseButler, confirmButler, homeServiceOf, homeServicesOf, shownButler } from './homeServices'

/**
 * Routes with an orderId go through homeServiceOf first, which refuses an order that isn't the
 * user's. That is why the list of butlers looks up the order without using it. Choosing and
 * confirming return nothing, so their answer carries null as data.
 */
export const homeServiceRoutes: Routes = {
  'POST customer/service/order/list': ({ user }) => homeServicesOf(user).map(answerOf),
  'GET customer/service/order/detail': ({ user, params }) => answerOf(homeServiceOf(user, params.orderId)),
  'GET customer/service/order/findButlerListByOrderId': ({ user, params }) => homeServiceOf(user, params.orderId) && butlers.map(shownButler),
  'POST customer/service/order/submitButler': ({ user, params }) => chooseButler(homeServiceOf(user, params.orderId), params.butlerId),
  'GET customer/service/order/confirmedButler': ({ user, params }) => confirmButler(homeServiceOf(user, params.orderId)),
}
