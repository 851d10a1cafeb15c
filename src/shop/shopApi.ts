import type { Paged } from '@/api/types'
import type { SorelButler, SorelServiceOrder } from '@/domain/membership/homeServices'
import type { MembershipLevelList } from '@/domain/membership/membership'
import type { PayOrderResult } from '@/domain/pay/payment'
import type { SignCategory, SignedService, SignedServiceDetail } from '@/domain/services/signedService'
import type { ShopAddress } from '@/domain/shop/address'
import type { Goods } from '@/domain/shop/article'
import type { CartChange, CartGroup } from '@/domain/shop/cart'
import type { GoodsListItem } from '@/domain/shop/goods'
import type { ExpressCompany, ExpressTrace, MallOrder, MallOrderRow, RefundApply } from '@/domain/shop/order'
import type { MallPayRequest, PointsOrder } from '@/domain/shop/purchase'
import { createEndpoints, encoded } from '@/api/endpoints'

const { get, post } = createEndpoints({ missingParams: {} })

interface AddressKey { addrId: number, userId?: number }

interface MallOrderQuery {
  userId?: number
  pageNum: number
  pageSize: number
  prodName: string
  /** Empty for all. */
  status: string
}

interface GoodsReview {
  prodId?: string
  orderItemId?: string
  userId?: number
  content: string
  describeScore: number
  serviceScore: number
  logisticsScore: number
  imgUrlList: string[]
}

interface ReturnParcel {
  orderNumber: string
  expressNo: string
  expressName: string
  phone: string
  buyerMsg: string
  /** Addresses, joined by commas. */
  photoFiles: string
}

/** What the shop's pages ask of the back end. */
export const shopApi = {
  getAddressList: post<ShopAddress[], { userId?: number }>('address/list'),
  addAddressInfo: post<void, ShopAddress>('address/addAddr'),
  updateAddress: post<void, ShopAddress>('address/updateAddr'),
  deleteAddress: post<void, AddressKey>('address/deleteAddr'),
  setDefaultAddress: post<void, AddressKey>('address/defaultAddr'),

  getGoodsDetail: get<Goods, { prodId: number }>(({ prodId }) => encoded`prod/info/${prodId}`),
  getDiscountProductList: get<GoodsListItem[], void>('prod/discountProduct'),

  addGoodsForShopCart: post<void, CartChange>('shopCart/operate'),
  getShopCartList: post<CartGroup[], { prodName: string }>('shopCart/info'),
  deleteShopCartData: post<void, number[]>('shopCart/deleteItem'),
  saveCartAllChoose: post<void, { checked: number }>('shopCart/selectAll'),

  /** 1: the user has no unused code of these goods. */
  checkeVirtuallyGoods: post<number, { userId?: number, orderType: number, orderItems: { prodId: number }[] }>('shopOrder/checkVirtuallyOrder'),
  buyForIntegralGoods: post<void, PointsOrder>('shopOrder/integralOrder'),
  newPayShopGoods: post<PayOrderResult, MallPayRequest>('shopOrder/payMallOrder'),

  getOrderList: post<Paged<MallOrderRow>, MallOrderQuery>('shopOrder/myOrders'),
  getShopOrderDetail: get<MallOrder, { orderNumber: string }>('shopOrder/orderDetail'),
  confirmOrder: get<void, { orderNumber: string }>('shopOrder/confirmOrders'),
  refundApply: post<void, RefundApply>('shopOrder/refundApply'),
  orderEvaluate: post<void, GoodsReview>('prod/prodComm/insert'),
  submitRefundGoodsInfo: post<void, ReturnParcel>('refund/refundGood'),

  queryExpressInfo: get<ExpressTrace[] | null, { expressNo: string }>('express/queryExpress'),
  identifyTrackingNumber: get<ExpressCompany[] | null, { expressNo: string }>('express/autonumber'),
  getExpressCompany: post<Paged<ExpressCompany>, { pageNum: number, pageSize: number, commanyName: string }>('express/expressPageList'),

  getSignedCategory: post<SignCategory[] | null, void>('customer/sign/category/signList'),
  getSignedServiceList: post<Paged<SignedService> | SignedService[], { categoryId: number | '', pageNum: number, pageSize: number }>('customer/sign/service/findUserSignRecordeList'),
  getSignedServiceCount: get<number, void>('customer/sign/service/findUserSignRecordeCount'),
  getSignedProjectDetails: get<SignedServiceDetail | null, { id: number }>('customer/sign/service/signRecodeDetail'),

  getUserLevelList: get<MembershipLevelList | null, void>('customer/user/getUserLevelList'),

  getSorelServiceOrderList: post<SorelServiceOrder[] | null, void>('customer/service/order/list'),
  getSorelServiceOrderDetail: get<SorelServiceOrder | null, { orderId: number }>('customer/service/order/detail'),
  findButlerByOrderId: get<SorelButler[] | null, { orderId: number }>('customer/service/order/findButlerListByOrderId'),
  submitChooseButler: post<void, { orderId: number, butlerId: number }>('customer/service/order/submitButler'),
  confirmButler: get<void, { orderId: number }>('customer/service/order/confirmedButler'),
}
