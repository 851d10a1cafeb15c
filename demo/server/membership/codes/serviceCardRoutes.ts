/*
 * Answers the app about two cards, the consultation card and the health service card, from goods
 * and stock to payment and use. The consultation card is sold as a code: payment grants it,
 * `getNotUseCode` finds it again, and `memberActivation` uses it up and adds the user to
 * `members`, which opens the service. The health card needs no such step, since its order opens or
 * extends it, whether it is paid through a channel or with a code. Both cards draw on the same
 * table of codes, so a code spent in one route is spent for the others.
 */
import type { ConsultationCardGoods, ServiceProtocolItem } from '@/domain/membership/serviceCards'
import type { Routes } from '~demo/server/endpoint'
import type { Order } from '~demo/server/pay/orders'
import { SERVICE_CODE } from '@/domain/membership/codes'
import { PROTOCOL, SERVICE_PROTOCOLS } from '@/domain/membership/serviceCards'
import { GOODS_TYPE } from '@/domain/pay/payment'
import { UNCLE } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { prose } from '~demo/server/data/prose'
import { refuse } from '~demo/server/endpoint'
import { requireSelf } from '~demo/server/family/family'
import { orders, placeOrder, placePaidOrder } from '~demo/server/pay/orders'
import { CONSULTATION_CARD } from '~demo/server/pay/serviceGoods'
import { picture } from '~demo/server/pictures/address'
import { completeTask } from '~demo/server/points/tasks'
import { table } from '~demo/server/state'
import { onSale } from '../rights/equity'
import { isIdCard } from '../rights/idCards'
import { exchangeCode, grantCode, isExchanged } from './codes'
import { cardShown, HEALTH_CARD, HEALTH_CARD_PURCHASE, healthCardOf, holderIn, openHealthCard } from './healthCards'

const TASK = 37
/** What an order's `subject` calls the card. */
const CARD_SUBJECT = '8'

/**
 * Zero makes the order route refuse as well as the stock route, so UNCLE shows the sold-out case.
 */
const stockFor = (userId: number) => userId === UNCLE ? 0 : 36

/** Whoever has activated a consultation card. */
const members = table<{ userId: number }>()

const isMember = (userId: number) => members.some(member => member.userId === userId)

/**
 * The card terms say in words what `openHealthCard` does: a renewal before the end is added to the
 * old term, and only a first card is observed. Change the two together.
 */
const PROTOCOLS: ServiceProtocolItem[] = [
  { dictId: PROTOCOL.ORDER_NOTICE, name: '服务须知', content: prose(`
    # 下单前，请确认使用人没有以下情况
    + 正在住院，或已被告知需要住院治疗。
    + 两年内患过恶性肿瘤、脑卒中或心肌梗死。
    + 正在透析，或等待器官移植。
    + 因精神疾病正在接受强制治疗。
    # 为什么要确认
    这些情况需要医院持续治疗，服务卡帮不上忙。如实确认，也能避免日后申请服务时被拒绝。
    > 拿不准时，请先问问使用人的医生或您的健康管家。`) },
  { dictId: PROTOCOL.CARD_TERMS, name: '服务卡条款', content: prose(`
    # 一、服务期限
    服务卡自开通之日起一年内有效，只限登记的使用人使用。到期前续费的，新的期限接在原来的后面。
    # 二、等待观察期
    首次开通后有 90 天的等待观察期。观察期内可以咨询医生，不能申请就医协助。续费没有观察期。
    # 三、服务内容
    - 全年视频、电话和图文咨询，每天 8:00 到 22:00。
    - 每年一次体检报告解读。
    - 需要时协助预约专家门诊，挂号费由使用人承担。
    # 四、使用人的责任
    如实说明病情和用药。把服务卡借给他人使用的，服务随即终止，费用不退。
    # 五、退款
    开通后七天内没有使用过服务的，可以申请全额退款。用兑换码开通的，不退款，也不退回兑换码。`) },
  { dictId: PROTOCOL.PLATFORM_AGREEMENT, name: '平台服务协议', content: prose(`
    # 一、平台做什么
    平台向您展示服务、收取费用，并把您的订单转交给服务方。服务由服务方提供并负责。
    # 二、您的信息
    只有提供服务所必需的姓名、手机号、证件号和地址会交给服务方。服务结束满三年后，服务方会删除这些信息。
    # 三、费用
    价格以下单时页面显示的金额为准。平台不会自动续费。
    # 四、投诉
    对服务不满意，请先联系服务方；七天内没有解决的，平台会介入处理。`) },
  { dictId: PROTOCOL.USER_NOTICE, name: '用户须知', content: prose(`
    + 请如实填写使用人的姓名和身份证号，否则服务方可能无法为您服务。
    + 线上咨询不能代替急诊。胸痛、呼吸困难、意识不清时，请立即拨打120。
    + 兑换码只能使用一次，请不要告诉别人。
    + 医生的建议以您提供的情况为依据。情况有变化时，请重新咨询。
    + 视频咨询会录音录像，只用于核对服务质量。`) },
]

export const serviceCards: Routes = {
  'POST customer/tumor/order/getOneCardSolutionGoodsOne': (): ConsultationCardGoods =>
    ({ goodsId: CONSULTATION_CARD.id, goodsType: CARD_SUBJECT, price: CONSULTATION_CARD.price, advUrl: '/mobile/static/products/consultation_card_guide.png', goodsImg: picture('goods', 'stethoscope') }),
  'POST dhh/getOneCardSolutionCode': ({ user }) => stockFor(user.id),
  // The card that the user has bought and not yet activated.
  'POST dhh/getNotUseCode': ({ user, params }) => {
    requireSelf(user, params.userId)
    // An order without `payTime` is passed over, since its code comes with payment. Once the code
    // is exchanged the order stops matching, and the answer is the code of the next unused card,
    // or null.
    const code = orders.find(order => order.userId === user.id && order.goodsType === GOODS_TYPE.CONSULTATION_CARD && order.payTime && !isExchanged(order.exchangeCode))?.exchangeCode
    return code ? { code } : null
  },

  'POST pay/payFunctionOrder': ({ user, params }) => {
    // Both values are converted before they are compared, so a number and its text count as the
    // same.
    if (Number(params.goodsId) !== CONSULTATION_CARD.id || String(params.subject) !== CARD_SUBJECT)
      refuse('商品不存在或已下架')
    // Asked again here because an order can arrive without the stock route having been called.
    if (!stockFor(user.id))
      refuse('库存不足')
    return placeOrder(user, params, {
      ...CONSULTATION_CARD,
      // Runs on payment, not when the order is placed, so an unpaid order has no code. The text is
      // kept on the order, where `orderItem` and `getNotUseCode` read it.
      onPaid(order: Order) {
        order.exchangeCode = grantCode(personById(order.userId), SERVICE_CODE.CONSULTATION_CARD).code
        completeTask(user, TASK)
      },
    })
  },
  'POST customer/order/orderItem': ({ user, params }) => {
    // Another user's order number gets the same refusal as one that doesn't exist. Before payment
    // the code is null.
    const { orderNo, exchangeCode = null } = orders.find(order => order.orderNo === params.orderNo && order.userId === user.id) ?? refuse('订单不存在')
    return { orderNo, exchangeCode }
  },

  'POST dhh/memberActivation': ({ user, params }) => {
    requireSelf(user, params.userId)
    if (!/^\d{17}[\dX]$/i.test(params.idCard))
      refuse('身份证号格式不正确')
    // The vendor doesn't say why it takes no one under such a number.
    if (!isIdCard(params.idCard))
      return false
    // Comes after both checks of the number, so a mistyped one doesn't cost the user the code. It
    // throws for a code that can't be used, and then nobody is added to `members`.
    exchangeCode(user, params.password, SERVICE_CODE.CONSULTATION_CARD)
    members.push({ userId: user.id })
    return true
  },
  'POST dhh/checkService': ({ user }) => isMember(user.id) ? { status: 1 } : null,
  'POST dhh/getService': ({ user, origin }) => isMember(user.id) ? { url: `${origin}/h5/consultation.html` } : null,

  'POST user/universalservicecard/getServiceCard': ({ user, origin }) => {
    const card = healthCardOf(user)
    return card ? cardShown(card, origin) : null
  },
  'POST user/universalservicecard/getServiceCardGoods': () => onSale.healthCard ? HEALTH_CARD : null,
  'POST user/universalservicecard/createOrder': ({ user, params }) => {
    if (!onSale.healthCard || Number(params.goodsId) !== HEALTH_CARD.id)
      refuse('商品不存在或已下架')
    // Checked before either way of paying, so incomplete details use up neither money nor a code.
    const holder = holderIn(params.extraInfo)
    // The holder is fixed now, but the dates are worked out when this runs, so the year counts
    // from payment and not from the order.
    const open = () => openHealthCard(user, holder)
    if (params.channelName !== 'EXCHANGE_CODE')
      return placeOrder(user, params, { ...HEALTH_CARD_PURCHASE, onPaid: open })
    // The code is exchanged first: if it is refused, no order is made.
    const exchanged = exchangeCode(user, params.exchangeCode, SERVICE_CODE.HEALTH_CARD)
    return { orderNo: placePaidOrder(user, 'EXCHANGE_CODE', { ...HEALTH_CARD_PURCHASE, exchangeCode: exchanged, onPaid: open }).orderNo }
  },
  'POST reportpreset/getReportPreset': ({ params }) => Number(params.pid) === SERVICE_PROTOCOLS ? PROTOCOLS : [],
}
