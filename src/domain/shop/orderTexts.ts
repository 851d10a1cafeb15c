import type { MallOrder, MallOrderBase, MallOrderItem, MallOrderRow } from './order'
import { VIRTUAL_GOODS } from './article'
import { MONEY_SHOP, POINTS_PLUS_MONEY } from './goods'
import { formatCents, toCents } from './money'
import { ORDER_STATUS, RETURN_AND_REFUND } from './order'

const STATUS_TEXTS: Record<number, string> = { 1: '待付款', 2: '买家已支付', 3: '卖家已发货', 4: '已收货 待评价', 5: '交易成功', 6: '交易失败', 7: '交易关闭' }
const REFUND_TEXTS: Record<number, string> = { 1: '已申请 待审核', 3: '已审核 审核失败', 4: '已审核 待发货', 5: '已发货 待签收', 6: '已签收 待退款', 7: '退款成功', 8: '退款失败' }
const APPROVED = 2
export const REFUNDED = 7

/** Empty for a refund whose state the app doesn't know. */
export function orderStatusText({ status, refundSts }: MallOrderBase, applyType: number | null = 1) {
  if (status !== ORDER_STATUS.AFTER_SALES)
    return STATUS_TEXTS[status] ?? ''
  if (refundSts === APPROVED)
    return applyType === RETURN_AND_REFUND ? '已审核 待发货' : '已审核 已同意'
  return REFUND_TEXTS[refundSts ?? 0] ?? ''
}

export const rowStatusText = (order: MallOrderRow) => orderStatusText(order, order.applyType) || (order.status === ORDER_STATUS.AFTER_SALES ? order.applyType === 1 ? '退款中' : '退货中' : '')

const isForMoney = ({ orderType }: MallOrderBase) => orderType === MONEY_SHOP
const isForPointsAndMoney = (order: MallOrderBase) => !isForMoney(order) && order.integralPayType === POINTS_PLUS_MONEY
const freightOf = ({ freightAmount }: MallOrderBase) => Number(freightAmount) || 0
/** The back end may send an amount as a text, to which the freight would only be appended. */
const withFreight = (amount: number, freight: number) => toCents(Number(amount) + freight)

/** What a line of the order costs. */
export function linePriceText(order: MallOrderBase, { productTotalAmount, integral }: MallOrderItem) {
  if (isForMoney(order))
    return `¥${formatCents(productTotalAmount)}`
  return isForPointsAndMoney(order) ? `${integral}积分+￥${formatCents(productTotalAmount)}` : `${productTotalAmount}积分`
}

/** The same in the list of orders, which shows whole points. */
export function rowPriceText(order: MallOrderBase, line: MallOrderItem) {
  if (isForMoney(order))
    return `￥${formatCents(line.productTotalAmount)}`
  return isForPointsAndMoney(order) ? linePriceText(order, line) : `${Math.trunc(line.productTotalAmount)}积分`
}

/** "红 大", by which the article's page finds the SKU. */
export const orderedVariety = ({ properties, skuPropVos }: MallOrderItem) => properties || (skuPropVos ?? []).map(({ propValue }) => propValue).join(' ')

export function lineSpecText({ properties, skuPropVos, prodCount }: MallOrderItem) {
  return `${properties || (skuPropVos ?? []).map(({ propValue }) => `${propValue} `).join('')}x${prodCount}`
}

export function rowSpecText({ properties, skuPropVos, prodCount }: MallOrderItem) {
  return properties || `${(skuPropVos ?? []).map(({ propValue }) => propValue).join(' ')} x${prodCount}`
}

/** What was paid for the goods and, if it counts, the freight. */
function amountText(order: MallOrderBase, freight: number) {
  const { actualTotal, integral } = order
  if (isForMoney(order))
    return `¥${formatCents(withFreight(actualTotal, freight))}`
  if (isForPointsAndMoney(order))
    return `${integral}积分+￥${formatCents(withFreight(actualTotal, freight))}`
  return freight > 0 ? `${actualTotal}积分+￥${formatCents(freight)}` : `${actualTotal}积分`
}

export const orderTotalText = (order: MallOrderBase) => amountText(order, freightOf(order))

export function orderAmounts(order: MallOrderBase) {
  const freight = freightOf(order)
  const costsMoney = isForMoney(order) || isForPointsAndMoney(order)
  return [
    ...costsMoney ? [{ label: '商品金额', value: `¥${formatCents(order.actualTotal)}` }] : [],
    ...isForMoney(order) ? [] : [{ label: '商品积分', value: `${costsMoney ? order.integral : order.actualTotal}积分` }],
    { label: '运费', value: freight > 0 ? `¥${freight}` : '免运费' },
    { label: '合计', value: orderTotalText(order) },
  ]
}

/** Once the goods are on their way, their freight is spent. */
const isFreightRefunded = ({ status }: MallOrderBase) => status === ORDER_STATUS.PAID

export function refundAmounts(order: MallOrderBase) {
  const freight = freightOf(order)
  const refunded = isFreightRefunded(order) ? freight : 0
  return orderAmounts(order).map(({ label, value }) => {
    if (label === '合计')
      return { label, value: amountText(order, refunded) }
    if (label === '运费' && freight > 0)
      return { label, value: `¥${formatCents(refunded)}`, note: refunded ? '' : '（已发货商品运费不退）' }
    return { label, value }
  })
}

/** What the request for a refund names: a text while the freight comes back too. */
export const refundAmount = (order: MallOrderBase) => isFreightRefunded(order) ? formatCents(withFreight(order.total, freightOf(order))) : order.total

/** The money that has come back: with the freight, unless the goods were on their way. */
export const refundedMoney = (order: MallOrder) => withFreight(order.actualTotal, order.dvyFlowId ? 0 : freightOf(order))

function payTypeText(order: MallOrderBase) {
  const { payType } = order
  if (!isForMoney(order))
    return isForPointsAndMoney(order) ? `${payType === 'ALIPAY_APP' ? '支付宝' : '微信'}+积分兑换` : '积分兑换'
  if (payType === 'CASH')
    return '现金'
  return payType === 'ALIPAY_APP' ? '支付宝' : '微信'
}

const isVirtual = (order: MallOrder) => order.orderItemDtos[0]?.orderForm === VIRTUAL_GOODS

export const isRefundable = (order: MallOrder) => !isVirtual(order) && (isForMoney(order) || isForPointsAndMoney(order))

export function refundNotice(order: MallOrder) {
  if (isRefundable(order))
    return ''
  return isForMoney(order) ? '温馨提示：虚拟商品不允许退换' : '温馨提示：积分商品不允许退换'
}

interface InfoRow {
  label: string
  value: string
  /** The parcel whose way can be looked up. */
  parcel?: 'delivery' | 'return'
}

const isRefunded = ({ status, refundSts }: MallOrderBase) => status === ORDER_STATUS.AFTER_SALES && refundSts === REFUNDED
const UNPAID_STATES: number[] = [ORDER_STATUS.UNPAID, ORDER_STATUS.FAILED, ORDER_STATUS.CLOSED]

/** How the order was paid, where it goes, and what became of a request for a refund. One that was never paid has no kind of payment, and it earns nothing, nor does one that was refunded. */
export function orderInfo(order: MallOrder): InfoRow[] {
  const { rewardsPoints, userAddrDto, orderItemDtos } = order
  const refund = orderItemDtos[0]?.orderRefundDTO
  const isPaid = !UNPAID_STATES.includes(order.status) || !!order.payTime
  const earns = !UNPAID_STATES.includes(order.status) && !isRefunded(order)
  const row = (label: string, value?: string | null, parcel?: InfoRow['parcel']) => value ? [{ label, value, parcel }] : []
  return [
    ...earns && Number(rewardsPoints) > 0 ? row('奖励：', `${isVirtual(order) ? '' : '确认收货后可得'}${rewardsPoints}积分`) : [],
    ...isPaid ? row('支付类型：', payTypeText(order)) : [],
    ...row('订单编号：', order.orderNumber),
    ...row('支付时间：', order.payTime),
    ...row('收货人：', userAddrDto?.receiver),
    ...row('收货电话：', userAddrDto?.mobile),
    ...userAddrDto?.province ? row('收货地址：', [userAddrDto.province, userAddrDto.city, userAddrDto.area, userAddrDto.addr].join('')) : [],
    ...row('快递编号：', order.dvyFlowId, 'delivery'),
    ...row('快递名称：', order.dvyFlowCommany),
    ...row('审核时间：', refund?.handelTime),
    ...row('快递名称：', refund?.commanyName),
    ...row('申请时间：', refund?.applyTime),
    ...row('寄出时间：', refund?.shipTime),
    ...row('寄出单号：', refund?.expressNo, 'return'),
    ...row('退款时间：', refund?.refundTime),
  ]
}

/** When a shipped order will count as received, `ms` from now. */
export function autoReceiptText(ms: number) {
  const seconds = Math.floor(ms / 1000)
  const [days, hours, minutes] = [Math.floor(seconds / 86400), Math.floor(seconds / 3600) % 24, Math.floor(seconds / 60) % 60]
  if (days)
    return `${days}天${hours}时${minutes}分钟后自动收货`
  if (hours)
    return `${hours}时${minutes}分钟后自动收货`
  return minutes ? `${minutes}分钟后自动收货` : `${seconds % 60}秒后自动收货`
}
