import { formatCents } from '../shop/money'

/** A service package that the user has signed. */
export interface SignedService {
  id: number
  name: string
  content?: string | null
  /** 1: free. */
  priceType: number
  isDiscount?: number
  /** What was paid, in yuan. */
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
  goodsId: number | null
  /** "0": its codes are exchanged at a store. */
  goodsType?: string | null
  remainingGoodsNum?: number | null
}

export interface SignedServiceDetail extends SignedService {
  price?: number | null
  /** Of all rights together. */
  total: number
  projectList: SignedRight[] | null
}

export interface SignCategory {
  /** Empty for all. */
  categoryId: number | ''
  categoryName: string
}

const STATUS_TEXTS: Record<number, string> = { 0: '审核中', 1: '已签约' }
const GREYED = 8

/** For a `ServicePackageCard`. Where no price is known, the list of orders shows a 0, the others nothing. */
export function signedServiceCard({ name, content, expirationTime, priceType, isDiscount, orderPrice, status }: SignedService, priceless = formatCents(0)) {
  const yuan = typeof orderPrice === 'number' ? formatCents(orderPrice) : priceless
  return {
    name,
    content,
    validity: expirationTime,
    price: priceType === 1 ? '免费' : `${isDiscount === 1 ? '折后￥' : '￥'}${yuan}`,
    label: STATUS_TEXTS[status] ?? '已关闭',
    isMuted: status === GREYED,
  }
}

/** On the page of its own. */
export function signedServiceState({ status }: SignedServiceDetail) {
  if (status === GREYED)
    return { text: '已关闭', isMuted: true }
  return { text: status === 0 ? '审核中' : '服务中', isMuted: false }
}

export function rightUses({ num, goodsId, remainingGoodsNum }: SignedRight) {
  if (num <= 0)
    return '不限'
  return goodsId === null ? String(num) : `${remainingGoodsNum ?? 0}/${num}`
}
