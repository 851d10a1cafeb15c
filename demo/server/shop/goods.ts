/*
 * Turns catalogue articles and their varieties into what a visitor sees, at the price this visitor
 * pays. `discountFor` finds the member's reduction and `priceFor` applies it; lists, article pages
 * and the cart all go through these two, so their prices agree.
 */
import type { Person } from '../data/people'
import type { Article } from './catalogue'
import type { Sku } from './skus'
import type { Goods } from '@/domain/shop/article'
import type { GoodsListItem } from '@/domain/shop/goods'
import { ON_SALE, VIRTUAL_GOODS } from '@/domain/shop/article'
import { levelOf } from '../membership/membership'
import { articles } from './catalogue'
import { propsOf, skus } from './skus'
import { picturesOf, storyOf } from './stories'

export const goods = articles.filter(article => article.isOnSale)

const PHYSICAL_GOODS = 1
/** Tea and staple foods come from a second shop. */
export const shopIdOf = ({ classifyId }: Article) => classifyId === 13 ? 2 : 1
export const prodFormOf = ({ virtuallyType }: Article) => virtuallyType ? VIRTUAL_GOODS : PHYSICAL_GOODS

/** What this visitor's level takes off an article's price. */
function discountFor(visitor: Person | undefined, { hasMemberPrice }: Article) {
  // The ratio counts in tenths, so 10 is the full price. It holds for visitors who are not signed
  // in, for articles without a member price and for levels that set no ratio.
  const { levelName, discountRatio = 10 } = visitor && hasMemberPrice ? levelOf(visitor) : {}
  return discountRatio === 10 ? { isDiscount: 0 } : { isDiscount: 1, levelName, discountRatio }
}

function priceFor(visitor: Person | undefined, article: Article, price: number) {
  const { discountRatio = 10 } = discountFor(visitor, article)
  // Rounds to whole cents: 899 at a ratio of 9.5 becomes 85405 and then 854.05.
  return Math.round(price * discountRatio * 10) / 100
}

/** An article at the price that this visitor pays. */
export function offeredTo(visitor: Person | undefined, article: Article): GoodsListItem & { price: number } {
  const { prodId, prodName, pic, oriPrice, integral, integralPayType, rewardsPoints, price } = article
  return { prodId, prodName, pic, oriPrice, integral, integralPayType, rewardsPoints, price: priceFor(visitor, article, price), ...discountFor(visitor, article) }
}

/**
 * Drops the prodId and puts the visitor's price over the variety's own, so the spread must come
 * first.
 */
export const skuOfferedTo = (visitor: Person | undefined, article: Article, { prodId, ...sku }: Sku) => ({ ...sku, price: priceFor(visitor, article, sku.price) })

/**
 * Also works for an article off sale, which gets status 0.
 */
export function articlePage(visitor: Person | undefined, article: Article): Goods {
  const skuList = skus.filter(sku => sku.prodId === article.prodId).map(sku => skuOfferedTo(visitor, article, sku))
  return {
    ...offeredTo(visitor, article),
    status: article.isOnSale ? ON_SALE : 0,
    shopId: shopIdOf(article),
    imgUrl: picturesOf(article),
    content: storyOf(article),
    prodForm: prodFormOf(article),
    freightAmount: article.freightAmount,
    totalStocks: skuList.reduce((sum, { stocks }) => sum + stocks, 0),
    prodProp: propsOf(article),
    skuList,
  }
}
