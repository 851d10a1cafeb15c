import type { HolderFacts } from './kin'
import dayjs from 'dayjs'
import { formatDateTime, parseDateValue } from '@/utils/DateUtils'
import { maskIdCard } from './idCard'

/** The membership rights of one person. The identity-card number names the record. */
export interface HealthEquity {
  idCard: string
  realName: string
  age: number
  /** See `EQUITY_STATUS`. */
  status: number
  createTime: string
  expireTime: string
  balance?: number | string | null
  guaranteePrice?: number | string | null
  videoDoctorWx?: string | null
  videoDoctorUrl?: string | null
  equityOneUrl?: string | null
  equityTwoUrl?: string | null
  phone?: string | null
  province?: string | null
  city?: string | null
  district?: string | null
  area?: string | null
}

/** As the pages show it, and hand it on. */
export interface ShownEquity extends HealthEquity {
  idCardStr?: string
  expireTimeStr?: string
}

export interface EquityGoods {
  id: number
  goodsImg?: string | null
  price?: number | string | null
}

export interface EquityOrder extends HolderFacts {
  openId?: string
}

export interface EquityRenewal {
  idCard: string
  amount: string
  openId?: string
}

/** What whoever registers a relative agrees to. */
export const RIGHTS_DOCUMENT = { SERVICE: { type: '19', title: '服务协议' }, PRIVACY: { type: '18', title: '隐私政策' } } as const

export const EQUITY_STATUS = { OBSERVED: 1, PROTECTED: 2, CLOSED: 3, TO_BE_RENEWED: 4 } as const

const STATUS_TEXTS: Record<number, string> = { [EQUITY_STATUS.OBSERVED]: '观察中', [EQUITY_STATUS.PROTECTED]: '保障中', [EQUITY_STATUS.CLOSED]: '已关闭' }

export const equityStatusText = (status: number) => STATUS_TEXTS[status] ?? '需续费'

const DAY_MS = 24 * 3600_000
const NOTICE_DAYS = 30
const GRACE_DAYS = 7

/** The days until the rights end. The day of the end counts, so this is never 0; it is below 0 once a whole day has passed. */
export function equityDaysLeft(expireTime: string, now = Date.now()) {
  const days = Math.ceil((Number(parseDateValue(expireTime)) - now) / DAY_MS)
  return days >= 0 ? days + 1 : days
}

export interface EquityNotice {
  /** Empty when there is nothing to warn of. */
  notice: string
  action: '续费' | '购买'
}

/** What to tell a holder about the end of his rights, and what to offer him. */
export function equityNotice(expireTime: string, now = Date.now()): EquityNotice {
  const days = equityDaysLeft(expireTime, now)
  if (days < -GRACE_DAYS)
    return { notice: '', action: '购买' }
  // Without a readable end there is nothing to warn of.
  if (days > NOTICE_DAYS || Number.isNaN(days))
    return { notice: '', action: '续费' }
  const lastDay = dayjs(parseDateValue(expireTime)).add(days < 0 ? GRACE_DAYS : 0, 'day')
  return { notice: `${days < 0 ? '已到期' : '即将到期'}，请在${lastDay.format('YYYY-MM-DD')}完成续费将不影响使用`, action: '续费' }
}

/** An answer without rights is nothing, or a record without fields. */
export const heldEquity = (equity: HealthEquity | null | undefined) => equity && Object.keys(equity).length ? equity : undefined

const money = (value: unknown) => (Number(value) || 0).toFixed(2)

/** A record with the texts that the pages show. One without a number stays as it came. */
export function shownEquity(equity: HealthEquity, keepFirst: 3 | 6 = 3): ShownEquity {
  if (!equity.idCard?.trim())
    return equity
  return {
    ...equity,
    idCardStr: maskIdCard(equity.idCard, keepFirst),
    createTime: formatDateTime(equity.createTime),
    expireTimeStr: formatDateTime(equity.expireTime),
    balance: money(equity.balance),
    guaranteePrice: money(equity.guaranteePrice),
  }
}
