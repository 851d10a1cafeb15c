import type { Person } from '../data/people'
import type { ChosenChannel, PayChannel, PayOrderResult } from '@/domain/pay/payment'
import dayjs from 'dayjs'
import { GOODS_TYPE } from '@/domain/pay/payment'
import { refuse } from '../endpoint'
import { nextId, table } from '../state'
import { pastOrders } from './pastOrders'

export interface Purchase {
  goodsType?: number
  name: string
  /** In yuan, from the back end's own price list. */
  price: number
  /** Refuses the payment of what can't be delivered any more. */
  checkSupply?: () => void
  /** Delivers the goods. Runs once, when the wallet reports the payment. */
  onPaid?: (order: Order) => void
  /** The code that was exchanged for the goods. A card's delivery puts the card's password here. */
  exchangeCode?: string
}

/** What all purchases have in common. Each kind keeps the rest in a table of its own, under `orderNo`. */
export interface Order extends Purchase {
  id: number
  orderNo: string
  userId: number
  channelName: PayChannel
  createTime: string
  /** Null while it is unpaid. */
  payTime: string | null
  isRefunded?: boolean
}

/** The `goodsType` of a signed package. Its records are a list of their own. */
export const SIGN_PACKAGE = 200

export const orders = table<Order>(pastOrders)

const CHANNELS: Record<number, PayChannel[]> = {
  [GOODS_TYPE.TONGUE_DIAGNOSIS]: ['WEIXIN_APP', 'ALIPAY_APP', 'EXCHANGE_CODE'],
  [GOODS_TYPE.CANCER_SCREENING]: ['WEIXIN_APP', 'ALIPAY_APP', 'EXCHANGE_CODE'],
  [GOODS_TYPE.CONSULTATION_CARD]: ['WEIXIN_APP', 'EXCHANGE_CODE'],
}

export const channelsOf = (goodsType: number): PayChannel[] => CHANNELS[goodsType] ?? ['WEIXIN_APP', 'ALIPAY_APP']

const now = () => dayjs().format('YYYY-MM-DD HH:mm:ss')

/** The wallets' parameters carry the order number as their prepay id: by it the demo's wallet finds the order again. */
function walletParameters({ orderNo, channelName }: Order): Omit<PayOrderResult, 'orderNo'> {
  if (channelName === 'ALIPAY_APP')
    return { alipayOrderInfo: `app_id=demo&out_trade_no=${orderNo}&sign=demo-sign` }
  const packageName = channelName === 'WEIXIN_XCX' ? `prepay_id=${orderNo}` : 'Sign=WXPay'
  return { wxmodel: { appId: 'wx-demo', noncestr: 'demo-nonce', packageName, partnerid: 'demo-merchant', prepayId: orderNo, timestamp: String(dayjs().unix()), sign: 'demo-sign' } }
}

function addOrder(user: Person, channelName: PayChannel, purchase: Purchase, payTime: string | null): Order {
  const id = nextId(orders)
  const order = { ...purchase, id, orderNo: `KV${dayjs().format('YYYYMMDD')}${String(id).padStart(6, '0')}`, userId: user.id, channelName, createTime: now(), payTime }
  orders.push(order)
  return order
}

/** An order that no wallet has to pay: a free trial, or goods for a code or for points. It is delivered at once. */
export function placePaidOrder(user: Person, channelName: 'EXPERIENCE' | 'EXCHANGE_CODE' | 'INTEGRAL', purchase: Purchase) {
  const order = addOrder(user, channelName, purchase, now())
  order.onPaid?.(order)
  return order
}

/** Creates an unpaid order for a wallet, and returns what an order service answers. */
export function placeOrder(user: Person, { channelName, openId }: Partial<ChosenChannel>, purchase: Purchase): PayOrderResult {
  if (channelName !== 'WEIXIN_APP' && channelName !== 'WEIXIN_XCX' && channelName !== 'ALIPAY_APP')
    refuse('不支持的支付方式')
  if (channelName === 'WEIXIN_XCX' && !openId)
    refuse('缺少微信用户标识')
  const order = addOrder(user, channelName, purchase, null)
  return { orderNo: order.orderNo, ...walletParameters(order) }
}

export function unpaidOrder(orderNo: string) {
  const order = orders.find(order => order.orderNo === orderNo && !order.payTime)
  order?.checkSupply?.()
  return order
}

export function settleOrder(orderNo: string) {
  const order = unpaidOrder(orderNo) ?? refuse('订单不存在或已支付')
  order.payTime = now()
  order.onPaid?.(order)
}
