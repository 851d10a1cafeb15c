/*
 * Keeps the cart lines of all users in one table and turns a line into the item the app shows. A
 * line stores only the variety, the count and the tick; names and prices are worked out at each
 * reading for the user at hand, so they follow the catalogue and the member level.
 */
import type { Person } from '../data/people'
import type { CartItem } from '@/domain/shop/cart'
import { DAUGHTER, FATHER, MOTHER } from '../data/people'
import { refuse } from '../endpoint'
import { table } from '../state'
import { articles } from './catalogue'
import { offeredTo, prodFormOf, shopIdOf, skuOfferedTo } from './goods'
import { skus } from './skus'

interface CartLine {
  basketId: number
  userId: number
  skuId: number
  count: number
  checked: number
}

export const MOST_PIECES = 200

export const cartLines = table<CartLine>(() => [
  { userId: FATHER, skuId: 10201, count: 1, checked: 1 },
  { userId: FATHER, skuId: 10801, count: 1, checked: 0 },
  // Sold out since.
  { userId: FATHER, skuId: 10503, count: 1, checked: 1 },
  { userId: MOTHER, skuId: 11201, count: 1, checked: 1 },
  { userId: DAUGHTER, skuId: 10102, count: 1, checked: 1 },
].map((line, index) => ({ basketId: index + 1, ...line })))

/**
 * The array is new but the lines are the stored ones, so setting a field on one changes the cart.
 */
export const cartOf = (user: Person) => cartLines.filter(({ userId }) => userId === user.id)

export const skuById = (skuId: unknown) => skus.find(sku => sku.skuId === Number(skuId)) ?? refuse('该规格已下架')

export function cartItemFor(user: Person, { basketId, skuId, count, checked }: CartLine): CartItem {
  const sku = skuById(skuId)
  // Looks through all articles, not just those on sale, so a line whose article was withdrawn can
  // still be shown.
  const article = articles.find(({ prodId }) => prodId === sku.prodId)!
  const { prodId, prodName, pic, isDiscount } = offeredTo(user, article)
  const { price, oriPrice, rewardsPoints } = skuOfferedTo(user, article, sku)
  return { basketId, prodId, prodName, pic, skuId, shopId: shopIdOf(article), prodForm: prodFormOf(article), prodCount: count, checked, price, oriPrice, rewardsPoints, isDiscount, freightAmount: article.freightAmount, sku: skuOfferedTo(user, article, sku) }
}

/** Removes lines of this user's cart, and no others. */
export function emptyCart(user: Person, basketIds: unknown[]) {
  // Walks over a filtered copy, so cutting lines out of the table does not skip any. Ids sent as
  // text are matched too.
  for (const line of cartOf(user).filter(({ basketId }) => basketIds.map(Number).includes(basketId)))
    cartLines.splice(cartLines.indexOf(line), 1)
}
