import type { GoodsSku } from './article'

export interface CartItem {
  basketId: number
  prodId: number
  skuId: number
  shopId: number
  prodCount: number
  /** 1: ticked to be bought. */
  checked: number
  /** Of one piece, in yuan, and lowered already when `isDiscount` is 1. */
  price: number
  oriPrice?: number | null
  isDiscount?: number
  rewardsPoints?: number | null
  freightAmount?: number | null
  pic: string
  prodName: string
  prodForm?: number
  sku: GoodsSku
}

/** The lines of one shop. */
export interface CartGroup {
  shopCartItemDiscounts: CartItem[]
}

/** Puts goods into the cart, or changes the line `basketId`. */
export interface CartChange {
  prodId: number
  skuId: number
  shopId: number
  count: number
  basketId?: number
  checked?: number
}
