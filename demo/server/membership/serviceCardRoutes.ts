/*
 * Sells a consultation card and activates it. Payment grants a code, which is stored on the order;
 * getNotUseCode offers it until it is exchanged. memberActivation exchanges the code and enters
 * the user in members, and that table alone decides whether checkService and getService answer
 * with anything. The remaining routes return fixed goods and protocol texts.
 */
import type { Routes } from '../endpoint'
import type { Order } from '../pay/orders'
import type { ConsultationCardGoods, HealthServiceCard, ServiceProtocolItem } from '@/domain/membership/serviceCards'
import { SERVICE_CODE } from '@/domain/membership/codes'
import { PROTOCOL, SERVICE_PROTOCOLS } from '@/domain/membership/serviceCards'
import { GOODS_TYPE } from '@/domain/pay/payment'
import { UNCLE } from '../data/cast'
import { personById } from '../data/people'
import { prose } from '../data/prose'
import { refuse } from '../endpoint'
import { requireSelf } from '../family/family'
import { orders, placeOrder } from '../pay/orders'
import { CONSULTATION_CARD } from '../pay/serviceGoods'
import { picture } from '../pictures/address'
import { completeTask } from '../points/tasks'
import { table } from '../state'
import { exchangeCode, grantCode, isExchanged } from './codes'

const TASK = 37
/** What an order's `subject` calls the card. */
const CARD_SUBJECT = '8'

/**
 * A fixed figure that doesn't fall with sales. The uncle gets 0, so his purchase is refused for
 * lack of stock.
 */
const stockFor = (userId: number) => userId === UNCLE ? 0 : 36

/** Whoever has activated a consultation card. */
const members = table<{ userId: number }>()

const isMember = (userId: number) => members.some(member => member.userId === userId)

/** The last digit of an identity-card number follows from the others. */
function isIdCard(text: string) {
  // Needs a text whose form has been checked. With fewer than 18 characters the sum is NaN and
  // both sides of the comparison are undefined, which would count as a match.
  const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]
  const sum = weights.reduce((sum, weight, index) => sum + weight * Number(text[index]), 0)
  // The remainder, from 0 to 10, picks the expected character: 0 stands for 1, 2 for X and 10 for
  // 2. A small x is accepted.
  return '10X98765432'[sum % 11] === text[17]?.toUpperCase()
}

const HEALTH_CARD: HealthServiceCard = { id: 8801, price: 365, goodsImg: '/mobile/static/products/health_card_guide.png' }

const PROTOCOLS: ServiceProtocolItem[] = [
  { dictId: PROTOCOL.ORDER_NOTICE, name: '服务须知', content: prose(`
    请确认使用人没有以下情况：
    + 正在住院，或已被告知需要住院治疗。
    + 两年内患过恶性肿瘤、脑卒中或心肌梗死。
    + 正在透析，或等待器官移植。`) },
  { dictId: PROTOCOL.CARD_TERMS, name: '服务卡条款', content: prose(`
    # 一、服务期限
    服务卡自开通之日起一年内有效，只限登记的使用人使用。
    # 二、服务内容
    - 全年电话和图文咨询。
    - 每年一次体检报告解读。
    - 需要时协助预约专家门诊。
    # 三、退款
    开通后七天内没有使用过服务的，可以申请全额退款。`) },
  { dictId: PROTOCOL.PLATFORM_AGREEMENT, name: '平台服务协议', content: prose(`
    # 一、平台做什么
    平台向您展示服务、收取费用，并把您的订单转交给服务方。服务由服务方提供并负责。
    # 二、您的信息
    只有提供服务所必需的姓名、手机号和证件号会交给服务方。
    # 三、投诉
    对服务不满意，请先联系服务方；七天内没有解决的，平台会介入处理。`) },
  { dictId: PROTOCOL.USER_NOTICE, name: '用户须知', content: prose(`
    + 请如实填写使用人的姓名和身份证号，否则服务方可能无法为您服务。
    + 线上咨询不能代替急诊。胸痛、呼吸困难、意识不清时，请立即拨打120。
    + 兑换码只能使用一次，请不要告诉别人。`) },
]

export const serviceCards: Routes = {
  'POST customer/tumor/order/getOneCardSolutionGoodsOne': (): ConsultationCardGoods =>
    ({ goodsId: CONSULTATION_CARD.id, goodsType: CARD_SUBJECT, price: CONSULTATION_CARD.price, advUrl: '/mobile/static/products/consultation_card_guide.png', goodsImg: picture('goods', 'stethoscope') }),
  'POST dhh/getOneCardSolutionCode': ({ user }) => stockFor(user.id),
  // The card that the user has bought and not yet activated.
  'POST dhh/getNotUseCode': ({ user, params }) => {
    // The user id in the request must be the user's own; the search below goes by the signed-in
    // user.
    requireSelf(user, params.userId)
    // Takes the first order that fits, so someone with two unused cards gets the second code once
    // the first is exchanged. Unpaid orders are passed over, since their code is granted only on
    // payment.
    const code = orders.find(order => order.userId === user.id && order.goodsType === GOODS_TYPE.CONSULTATION_CARD && order.payTime && !isExchanged(order.exchangeCode))?.exchangeCode
    return code ? { code } : null
  },

  'POST pay/payFunctionOrder': ({ user, params }) => {
    // The request must name both the card's id and its subject. The price isn't read here; it
    // comes from CONSULTATION_CARD below.
    if (Number(params.goodsId) !== CONSULTATION_CARD.id || String(params.subject) !== CARD_SUBJECT)
      refuse('商品不存在或已下架')
    if (!stockFor(user.id))
      refuse('库存不足')
    return placeOrder(user, params, {
      ...CONSULTATION_CARD,
      // The code is granted here and not when the order is placed, so an unpaid order has none.
      // Writing it on the order lets getNotUseCode and orderItem find it later.
      onPaid(order: Order) {
        order.exchangeCode = grantCode(personById(order.userId), SERVICE_CODE.CONSULTATION_CARD).code
        completeTask(user, TASK)
      },
    })
  },
  'POST customer/order/orderItem': ({ user, params }) => {
    // An order of another user is refused just like one that doesn't exist. The default turns a
    // code not yet granted into null.
    const { orderNo, exchangeCode = null } = orders.find(order => order.orderNo === params.orderNo && order.userId === user.id) ?? refuse('订单不存在')
    return { orderNo, exchangeCode }
  },

  'POST dhh/memberActivation': ({ user, params }) => {
    requireSelf(user, params.userId)
    // A number of the wrong form is refused with a message, while one with a wrong last digit
    // gives false below. This test must come first, as isIdCard counts on 17 digits and a final
    // digit or X.
    if (!/^\d{17}[\dX]$/i.test(params.idCard))
      refuse('身份证号格式不正确')
    // The vendor doesn't say why it takes no one under such a number.
    if (!isIdCard(params.idCard))
      return false
    // Exchanged before the user is entered, so that an exchange that throws leaves him without
    // membership.
    exchangeCode(user, params.password, SERVICE_CODE.CONSULTATION_CARD)
    // Activating another card adds a second row for the same user; isMember asks only whether
    // there is one.
    members.push({ userId: user.id })
    return true
  },
  'POST dhh/checkService': ({ user }) => isMember(user.id) ? { status: 1 } : null,
  'POST dhh/getService': ({ user, origin }) => isMember(user.id) ? { url: `${origin}/h5/consultation.html` } : null,

  // No one in the demo holds this card.
  'POST user/universalservicecard/getServiceCard': () => null,
  'POST user/universalservicecard/getServiceCardGoods': () => HEALTH_CARD,
  'POST reportpreset/getReportPreset': ({ params }) => Number(params.pid) === SERVICE_PROTOCOLS ? PROTOCOLS : [],
}
