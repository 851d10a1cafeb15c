import type { GoodsSku } from './article'
import { toCents } from './money'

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

export const isInStock = ({ sku }: CartItem) => sku.stocks > 0

/** The lines that would be bought now: those ticked that can be had. */
export const linesToBuy = (lines: CartItem[]) => lines.filter(line => line.checked === 1 && isInStock(line))

const sumOf = (lines: CartItem[], amount: (line: CartItem) => number) => lines.reduce((sum, line) => toCents(sum + Number(amount(line))), 0)

export function cartTotals(lines: CartItem[]) {
  const bought = linesToBuy(lines)
  return {
    pieces: sumOf(bought, line => line.prodCount),
    lines: bought.length,
    cash: sumOf(bought, line => line.prodCount * line.price),
    points: sumOf(bought, line => line.prodCount * (Number(line.rewardsPoints) || 0)),
    /** What is sold out can't be ticked, and doesn't count. */
    allTicked: lines.every(line => line.checked === 1 || !isInStock(line)),
    /** One parcel: the dearest freight, not the sum. */
    freight: Math.max(0, ...bought.map(line => Number(line.freightAmount) || 0)),
  }
}
