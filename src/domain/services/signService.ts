/** A package of services that the user signs up for. Amounts are yuan. */
export interface SignService {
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

export function priceTexts({ priceType, price, totalPrice, isDiscount }: SignService) {
  if (priceType === 1)
    return { prefix: '', amount: '免费', struck: '' }
  return { prefix: isDiscount === 1 ? '折后￥' : '￥', amount: String(price ?? '--'), struck: priceType === 2 ? `¥${totalPrice ?? '--'}` : '' }
}
