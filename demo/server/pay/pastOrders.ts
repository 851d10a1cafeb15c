// Services that people had bought before the demo begins.
import type { Order, Purchase } from './orders'
import type { PayChannel } from '@/domain/pay/payment'
import dayjs from 'dayjs'
import { CODE_STATE, SERVICE_CODE } from '@/domain/membership/codes'
import { FATHER, MOTHER, personById } from '../data/people'
import { codesOf } from '../membership/codes/codes'
import { screenings } from '../screening/orders'
import { tongueOrders } from '../tongue/orders'
import { CANCER_SCREENING, CONSULTATION_CARD, TONGUE_DIAGNOSIS } from './serviceGoods'

/**
 * `more` holds what differs from the service's usual terms, such as a price of 0 for a trial.
 */
type Payment = [channelName: PayChannel, more?: Partial<Purchase>]

function exchanged(userId: number, kind: number): Payment {
  // Takes the first code that is no longer usable. The person must have one of this kind, or
  // building the orders fails at `code!.code`.
  const code = codesOf(personById(userId), kind).find(({ state }) => state !== CODE_STATE.USABLE)
  return ['EXCHANGE_CODE', { exchangeCode: code!.code }]
}

/** How the tongue diagnoses and screenings were paid for, by order number. For all others it was WeChat. */
function payments(): Record<string, Payment> {
  return {
    KVTONGUE100101: ['EXPERIENCE', { price: 0 }],
    KVTONGUE100109: ['INTEGRAL', { price: 100 }],
    KVTONGUE100107: ['ALIPAY_APP'],
    KVTONGUE100111: exchanged(FATHER, SERVICE_CODE.TONGUE),
    KVTONGUE100220: exchanged(MOTHER, SERVICE_CODE.TONGUE),
    KVCANCER100110: exchanged(FATHER, SERVICE_CODE.SCREENING),
    KVCANCER100330: ['ALIPAY_APP'],
  }
}

/**
 * Has no `id` or `createTime` yet: `pastOrders` adds them once all orders are sorted.
 */
type PastOrder = Pick<Order, 'userId' | 'orderNo' | 'payTime' | 'channelName' | 'name' | 'price'> & Partial<Purchase>

function otherServices(): PastOrder[] {
  const daysAgo = (days: number) => dayjs().subtract(days, 'day').hour(9).minute(12).second(0)
  const [card] = codesOf(personById(FATHER), SERVICE_CODE.CONSULTATION_CARD)
  return [
    { userId: FATHER, orderNo: 'KVSERVICE100101', channelName: 'WEIXIN_XCX', name: '体检报告解读', price: 68, payTime: daysAgo(171).format('YYYY-MM-DD HH:mm:ss') },
    // He has yet to activate it.
    { userId: FATHER, orderNo: 'KVSERVICE100102', channelName: 'WEIXIN_APP', ...CONSULTATION_CARD, exchangeCode: card.code, payTime: daysAgo(6).format('YYYY-MM-DD HH:mm:ss') },
  ]
}

export function pastOrders(): Order[] {
  const paymentOf = payments()
  const pastOf = (service: Purchase, orders: { userId: number, orderNo: string, payTime?: string | null }[]) =>
    orders.filter(({ payTime }) => payTime).map(({ userId, orderNo, payTime }): PastOrder => {
      const [channelName, more] = paymentOf[orderNo] ?? ['WEIXIN_APP']
      // `more` comes after `service` to win over it: KVTONGUE100101 costs 0 instead of 39. The
      // service's own `id`, 1301 for a tongue diagnosis, is carried along until the last step
      // replaces it with the order's.
      return { ...service, ...more, userId, orderNo, channelName, payTime: payTime! }
    })
  // Sorting the times as text needs the year first and padded numbers, as `otherServices` writes
  // them. The oldest order gets id 1, and later orders are pushed behind these, so a reader gets
  // the newest first by reversing.
  return [...pastOf(TONGUE_DIAGNOSIS, tongueOrders), ...pastOf(CANCER_SCREENING, screenings), ...otherServices()]
    .sort((a, b) => a.payTime!.localeCompare(b.payTime!))
    .map((order, index) => ({ ...order, id: index + 1, createTime: order.payTime! }))
}
