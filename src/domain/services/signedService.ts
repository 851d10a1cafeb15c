import { hasValue } from '@/utils/numbers'
import { formatCents } from '../shop/money'
import { cardPriceText, isFree } from './signService'

/** A service package that the user has signed. */
export interface SignedService {
  id: number
  name: string
  content?: string | null
  /** 1: free. */
  priceType: number
  isDiscount?: number
  /** What the package costs, in yuan. */
  price?: number | null
  /** What was paid for it. */
  orderPrice?: number | null
  expirationTime?: string | null
  /** 0 under review, 1 signed, any other closed. */
  status: number
}

/** What a signed package holds, with the uses that are left. */
export interface SignedRight {
  name: string
  content: string
  /** 1: free. */
  priceType: number
  /** How often it may be used; 0 or less is without limit. */
  num: number
  /** The article whose codes it is made of. */
  goodsId?: number | null
  /** "0": its codes are exchanged at a store. */
  goodsType?: string | null
  remainingGoodsNum?: number | null
}

export interface SignedServiceDetail extends SignedService {
  /** Of all rights together. */
  total: number
  projectList: SignedRight[] | null
}

export interface SignCategory {
  /** Empty for all. */
  categoryId: number | ''
  categoryName: string
}

const STATUS_TEXTS: Record<number, string | undefined> = { 0: '审核中', 1: '已签约' }

/** The same in a list and on the package's own page. */
export function signedServiceTexts({ priceType, isDiscount, price, orderPrice, status }: SignedService) {
  const paid = isFree({ priceType }) ? 0 : orderPrice ?? price
  return {
    price: cardPriceText({ priceType, isDiscount, price: paid }),
    /** Only a price that was lowered for him. */
    fullPrice: hasValue(paid) && hasValue(price) && price - paid > 0 ? formatCents(price) : '',
    label: STATUS_TEXTS[status] ?? '已关闭',
    isMuted: !STATUS_TEXTS[status],
  }
}

/** For a `ServicePackageCard`. */
export function signedServiceCard(service: SignedService) {
  const { name, content, expirationTime: validity } = service
  const { price, label, isMuted } = signedServiceTexts(service)
  return { name, content, validity, price, label, isMuted }
}

export function rightUses({ num, goodsId, remainingGoodsNum }: SignedRight) {
  if (num <= 0)
    return '不限'
  return hasValue(goodsId) ? `${remainingGoodsNum ?? 0}/${num}` : String(num)
}
