import type { PayChannel, WechatPrepayment } from '../pay/payment'

/** What the pages ask for; `useSignOrder` adds how it is paid. */
export interface SignOrder {
  userId?: number | string
  serviceId: number
  userName: string
  phone: string
  idCard?: string
  /** Of the saved survey. */
  answerId?: number | null
  /** Of the weight plan that the package carries. */
  planId?: string
}

export interface SignOrderRequest extends SignOrder {
  payChannel: PayChannel
  openId?: string
}

/** An article of the package that can't be ordered, and why. */
interface UnorderableGoods {
  goodsName: string
  failMsg: string
}

interface SignOrderRecord {
  signProjectVos?: UnorderableGoods[] | null
  /** 0: it waits for its review. */
  status?: number | null
  haveProgramme?: boolean | null
  wxmodel?: WechatPrepayment | null
}

/** A bare 1 when nothing is left to pay. */
export type SignOrderResult = 1 | SignOrderRecord

export interface SignOutcome {
  /** 0: it waits for its review. */
  status: number
  haveProgramme: boolean
  /** A package at a price may be covered by what the user has. */
  way: 'free' | 'covered' | 'paid'
}

export const IN_REVIEW = 0
const SIGNED = 1

/** `isFree` goes by the package's price. Only a record that says so is in review. */
export function signOutcome(result: SignOrderResult | null, isFree: boolean): SignOutcome {
  const { status, haveProgramme }: SignOrderRecord = typeof result === 'object' ? result ?? {} : {}
  return { status: status ?? SIGNED, haveProgramme: !!haveProgramme, way: isFree ? 'free' : result === 1 ? 'covered' : 'paid' }
}

/** Names the first two articles of an order that failed. */
export function unorderableText(goods: UnorderableGoods[]) {
  const lines = goods.slice(0, 2).map(({ goodsName, failMsg }, index) => `${index + 1}.${goodsName}(${failMsg})`)
  return ['抱歉下单失败，您选择的服务包中部分商品存在以下情况：', ...lines, ...goods.length > 2 ? [`...等${goods.length}项`] : []].join('\n')
}
