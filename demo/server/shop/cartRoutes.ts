/*
 * Answers the cart's requests: counting, listing by shop, adding, changing, ticking and deleting.
 * One operation serves two purposes: with a basketId it changes that line, without one it adds a
 * variety. Both keep a user to one line per variety, by raising the count or by merging two lines.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { CartGroup } from '@/domain/shop/cart'
import { MONEY_SHOP } from '@/domain/shop/goods'
import { refuse } from '../endpoint'
import { cartItemFor, cartLines, cartOf, emptyCart, MOST_PIECES, skuById } from './cart'
import { goods } from './goods'

/**
 * Starts above the ids of the first lines and only goes up, so a deleted line's id is not given
 * out again.
 */
let newestId = 100

function checkCount(skuId: number, count: number) {
  if (!Number.isInteger(count) || count < 1)
    refuse('商品数量有误')
  // With 30 in stock the limit is 30, with 500 it is 200.
  if (count > Math.min(MOST_PIECES, skuById(skuId).stocks))
    refuse(skuById(skuId).stocks ? '超出限购数量或商品库存上限' : '该规格库存不足')
}

function add(user: Person, skuId: number, count: number) {
  const { prodId } = skuById(skuId)
  // `goods` holds only what is on sale, so a withdrawn article is refused here although its
  // variety is still found.
  const article = goods.find(article => article.prodId === prodId) ?? refuse('商品已下架')
  if (article.prodType !== MONEY_SHOP || article.virtuallyType)
    refuse('该商品不能加入购物车')
  const line = cartOf(user).find(line => line.skuId === skuId)
  // Checks the sum, so adding 3 to a line of 2 needs 5 in stock.
  checkCount(skuId, count + (line?.count ?? 0))
  if (line)
    line.count += count
  else
    cartLines.push({ basketId: ++newestId, userId: user.id, skuId, count, checked: 1 })
}

function change(user: Person, basketId: unknown, skuId: number, count: number, checked: unknown) {
  const line = cartOf(user).find(line => line.basketId === Number(basketId)) ?? refuse('商品已不在购物车中')
  if (skuById(skuId).prodId !== skuById(line.skuId).prodId)
    refuse('该规格不属于这件商品')
  // A tick changes neither, and must not fail for what others have bought meanwhile.
  if (line.skuId !== skuId || line.count !== count)
    checkCount(skuId, count)
  // Changing the variety may lead to one that already has a line; the two are then merged.
  const twin = cartOf(user).find(other => other !== line && other.skuId === skuId)
  // Merging 3 with a line of 4 gives 7, or 5 if no more are in stock: the sum is cut down and not
  // refused.
  Object.assign(line, { skuId, count: twin ? Math.min(count + twin.count, MOST_PIECES, skuById(skuId).stocks) : count })
  if (twin)
    emptyCart(user, [twin.basketId])
  // A change that sends no tick leaves the old one.
  if (checked !== undefined)
    line.checked = Number(checked)
}

export const cart: Routes = {
  'GET shopCart/prodCount': ({ user }) => cartOf(user).reduce((sum, line) => sum + line.count, 0),

  'POST shopCart/info': ({ user, params }): CartGroup[] => {
    // Without a search text every name matches, since each contains the empty string.
    const items = cartOf(user).map(line => cartItemFor(user, line)).filter(({ prodName }) => prodName.includes(params.prodName ?? ''))
    return [...new Set(items.map(({ shopId }) => shopId))].map(shopId => ({ shopCartItemDiscounts: items.filter(item => item.shopId === shopId) }))
  },

  'POST shopCart/operate': ({ user, params: { basketId, skuId, count, checked } }) =>
    basketId ? change(user, basketId, Number(skuId), Number(count), checked) : add(user, Number(skuId), Number(count)),

  'POST shopCart/selectAll': ({ user, params }) => cartOf(user).forEach(line => line.checked = Number(params.checked)),

  'POST shopCart/deleteItem': ({ user, body }) => emptyCart(user, Array.isArray(body) ? body : refuse('参数错误')),
}
