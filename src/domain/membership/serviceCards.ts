import type { HolderFacts } from './kin'
/** The consultation card as a product. */
export interface ConsultationCardGoods {
  goodsId: number
  /** Goes with the order as its subject. */
  goodsType: number | string
  /** The long picture that describes it. */
  advUrl?: string | null
  goodsImg: string
  price?: number | string
}

export interface CardActivation {
  userId: number
  phone: string
  /** The card's password, which is also its exchange code. */
  password: string
  idCard: string
  name: string
}

/** The health service card as a product. */
export interface HealthServiceCard {
  id: number
  price: number | string
  goodsImg?: string | null
}

/** One of the texts that go with a service. */
export interface ServiceProtocolItem {
  dictId: number
  name?: string
  /** HTML. */
  content: string
}

/** The preset group of these texts, and which of them is which. */
export const SERVICE_PROTOCOLS = 312
export const PROTOCOL = { ORDER_NOTICE: 313, CARD_TERMS: 314, PLATFORM_AGREEMENT: 315, USER_NOTICE: 316 } as const

/** What travels from the card's offer through its notices to the order form. */
export interface CardFlowQuery {
  type?: 'buy' | 'code'
  goodsId?: number | string
  price?: number | string
  /** The exchange code to fill in. */
  code?: string
  protocolList?: ServiceProtocolItem[]
}

export interface HealthCardOrder {
  goodsId: number | string
  extraInfo?: HolderFacts
  exchangeCode?: string
}

/** The health service card that a user holds. */
export interface UserHealthCard {
  /** 1 under observation, 2 protected, else closed. */
  status: number
  realName: string
  avatarUrl?: string | null
  idCard?: string | null
  /** "2026-06-17 10:20:00" */
  startTime: string
  expireTime: string
  videoDoctorWx?: string | null
}

const DAY_MS = 24 * 3600_000
const RENEWAL_DAYS = 7

const dayOf = (time: string) => time.split(' ')[0]

/** "2026-06-17 ~2027-06-16" */
export const periodTime = ({ startTime, expireTime }: Pick<UserHealthCard, 'startTime' | 'expireTime'>) => `${dayOf(startTime)} ~${dayOf(expireTime)}`

/** Whether the card ends within a week, or has ended. Its last day counts from midnight in Greenwich. */
export function isRewen(expireTime: string, now = Date.now()) {
  const [year, month, date] = dayOf(expireTime).split(/[-/]/).map(Number)
  return Math.ceil((Date.UTC(year, month - 1, date) - now) / DAY_MS) <= RENEWAL_DAYS
}
