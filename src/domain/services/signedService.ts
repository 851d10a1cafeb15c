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

export interface SignCategory {
  /** Empty for all. */
  categoryId: number | ''
  categoryName: string
}

const STATUS_TEXTS: Record<number, string> = { 0: '审核中', 1: '已签约' }
const GREYED = 8

export const signedStatus = ({ status }: SignedService) => ({ label: STATUS_TEXTS[status] ?? '已关闭', isMuted: status === GREYED })

export function signedPriceText({ priceType, isDiscount, orderPrice }: SignedService, priceless = formatCents(0)) {
  if (priceType === 1)
    return '免费'
  return (isDiscount === 1 ? '折后￥' : '￥') + (typeof orderPrice === 'number' ? formatCents(orderPrice) : priceless)
}
