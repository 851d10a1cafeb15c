// Services that people had bought before the demo begins.
import type { Order, Purchase } from './orders'
import type { PayChannel } from '@/domain/pay/payment'
import dayjs from 'dayjs'
import { CODE_STATE, SERVICE_CODE } from '@/domain/membership/codes'
import { GOODS_TYPE } from '@/domain/pay/payment'
import { DAUGHTER, FATHER, MOTHER, personById } from '../data/people'
import { codesOf } from '../membership/codes'

const SCREENING = { goodsType: GOODS_TYPE.CANCER_SCREENING, name: 'AI防癌预警', price: 199 }
const TONGUE = { goodsType: GOODS_TYPE.TONGUE_DIAGNOSIS, name: 'AI中医舌诊', price: 39 }
const CARD = { goodsType: GOODS_TYPE.CONSULTATION_CARD, name: '三甲一卡通', price: 298 }
const CHECKUP = { name: '体检报告解读', price: 68 }

const codeOf = (userId: number, kind: number, state: number) => codesOf(personById(userId), kind).find(code => code.state === state)?.code

/** One through every channel, and among them a card that is still to be activated. */
function rows(): [userId: number, daysAgo: number, channelName: PayChannel, purchase: Purchase][] {
  return [
    [FATHER, 203, 'EXPERIENCE', { ...TONGUE, price: 0 }],
    [FATHER, 171, 'WEIXIN_XCX', CHECKUP],
    [FATHER, 118, 'INTEGRAL', { ...TONGUE, price: 100 }],
    [FATHER, 76, 'EXCHANGE_CODE', { ...SCREENING, exchangeCode: codeOf(FATHER, SERVICE_CODE.SCREENING, 2) }],
    [FATHER, 58, 'ALIPAY_APP', TONGUE],
    [FATHER, 6, 'WEIXIN_APP', { ...CARD, exchangeCode: codeOf(FATHER, SERVICE_CODE.CONSULTATION_CARD, CODE_STATE.USABLE) }],
    [MOTHER, 40, 'EXCHANGE_CODE', { ...TONGUE, exchangeCode: codeOf(MOTHER, SERVICE_CODE.TONGUE, CODE_STATE.EXCHANGED) }],
    [DAUGHTER, 90, 'ALIPAY_APP', SCREENING],
  ]
}

export function pastOrders(): Order[] {
  return rows().sort(([, a], [, b]) => b - a).map(([userId, daysAgo, channelName, purchase], index) => {
    const day = dayjs().subtract(daysAgo, 'day').hour(9).minute(12 + index).second(0)
    const time = day.format('YYYY-MM-DD HH:mm:ss')
    return { ...purchase, id: index + 1, orderNo: `KV${day.format('YYYYMMDD')}${String(index + 1).padStart(6, '0')}`, userId, channelName, createTime: time, payTime: time }
  })
}
