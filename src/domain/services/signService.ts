import { hasValue } from '@/utils/numbers'
import { formatCents, toCents } from '../shop/money'

/** How long a package, or one of its services, holds. */
export interface Validity {
  /** 1: until `validityDate`; any other: for `cycleNum` days or months from the signing. */
  cycleType: number
  cycleNum: number
  /** 2 days, any other months. */
  dateType: number
  validityDate: string | null
}

export interface SignProject extends Validity {
  name: string
  content: string
  /** How often it may be used; 0 or less is without limit. */
  num: number
  /** 1: free. */
  priceType: number
  price: number | null
}

interface SignProjectGroup {
  name: string
  projectList: SignProject[] | null
}

/** A package of services as the home tab offers it. Amounts are yuan. */
export interface SignServiceOffer {
  id: number
  name: string
  content: string
  filesList: { fileUrl: string }[] | null
  /** 1 free, 2 cheaper than `totalPrice`. */
  priceType: number
  price: number | null
  totalPrice: number | null
  /** 1: the user's member level has lowered the price. */
  isDiscount: number
}

/** A package of services that the user signs up for. */
export interface SignService extends SignServiceOffer, Validity {
  /** 2: a weight-management programme. */
  serviceType: number
  /** 1: on sale. */
  status: number
  /** 0 until the user has signed it. */
  signStatus: number
  /** The picture of its row. */
  showUrl?: string | null
  videoUrl?: string | null
  levelName?: string | null
  discountRatio?: number | string | null
  projectTypeList: SignProjectGroup[] | null
  /** Its rights as rich text: a weight programme has `introduce`, any other package `benefitDetail`. */
  introduce?: string | null
  benefitDetail?: string | null
  /** 2: a user may buy it `limitCount` times. */
  limitType: number
  limitCount: number
  buyCount: number
  /** 0: there are no terms to agree to first. */
  agreement: number
  sharePhone?: string | null
}

export interface SignServiceQuery {
  /** For the weight programmes, which are listed only then. */
  serviceType?: number
  categoryId?: number | ''
  signStatus?: 0
  status?: 1
  /** Of a search. */
  name?: string
  pageNum?: number
  pageSize?: number
}

/** The terms of every package. */
export interface SignAgreement {
  name: string
  /** HTML. */
  content: string
}

export const SERVICE_TYPE = { PACKAGE: 1, WEIGHT: 2 } as const
export const FREE = 1
const REDUCED = 2
const FIXED_END = 1
const DAYS = 2
const LIMITED = 2

type Prices = Pick<SignService, 'priceType' | 'price' | 'totalPrice'>

/** Of a package or one of its services. The back end may send its numbers as texts. */
export const isFree = ({ priceType }: Pick<SignProject, 'priceType'>) => Number(priceType) === FREE
export const isWeightPackage = ({ serviceType }: Pick<SignService, 'serviceType'>) => Number(serviceType) === SERVICE_TYPE.WEIGHT

/** What the user pays less than the full price. Unless that is something, no price is struck out and nothing is called saved. */
export function savedYuan({ priceType, price, totalPrice }: Prices) {
  const paid = isFree({ priceType }) ? 0 : price
  return hasValue(paid) ? Math.max(0, toCents((totalPrice ?? 0) - paid)) : 0
}

/** For the home tab's cards. */
export function priceTexts(offer: SignServiceOffer) {
  const { priceType, price, totalPrice, isDiscount } = offer
  if (isFree(offer))
    return { prefix: '', amount: '免费', struck: '' }
  return { prefix: Number(isDiscount) === 1 ? '折后￥' : '￥', amount: String(price ?? '--'), struck: Number(priceType) === REDUCED && savedYuan(offer) ? `¥${totalPrice}` : '' }
}

/** With its cents. */
export const priceText = (yuan: number | null | undefined) => hasValue(yuan) ? formatCents(yuan) : '--'

/** The price on the card of a list, or of one service of a package, with its mark; nothing where there is none. */
export function cardPriceText({ priceType, isDiscount, price }: { priceType: number, isDiscount?: number, price?: number | null }) {
  if (isFree({ priceType }))
    return '免费'
  return hasValue(price) ? (Number(isDiscount) === 1 ? '折后￥' : '￥') + formatCents(price) : ''
}

/** How long a package or one of its services holds. What is signed has an end date. */
export function validityDateDesc({ cycleType, cycleNum, dateType, validityDate }: Validity, signStatus = 0) {
  if (Number(signStatus) !== 0 || Number(cycleType) === FIXED_END)
    return validityDate ?? ''
  return `${cycleNum}${Number(dateType) === DAYS ? '天' : '个月'}`
}

export const numDesc = (num: number) => num > 0 ? `${num}次` : '不限'

export const isLimitReached = ({ limitType, limitCount, buyCount }: Pick<SignService, 'limitType' | 'limitCount' | 'buyCount'>) => Number(limitType) === LIMITED && Number(buyCount) >= Number(limitCount)

/** For a `ServicePackageCard`. */
export function offerCard(service: SignService) {
  return { name: service.name, content: service.content, validity: validityDateDesc(service, service.signStatus), price: cardPriceText(service), label: '申请签约' }
}
