/*
 * Serves what can be looked at before ordering: categories, goods, one product's page, discounted
 * goods and landing pages. Lists pass through offeredTo for the user who asks, so the same product
 * can come at different prices. Unknown products and pages are refused.
 */
import type { Routes } from '../endpoint'
import { MONEY_SHOP } from '@/domain/shop/goods'
import { open, pageOf, refuse } from '../endpoint'
import { articles, categories } from './catalogue'
import { articlePage, goods, offeredTo } from './goods'
import { landingPages } from './landingPages'

export const shop: Routes = {
  'POST classify/list': open(({ params }) => categories.filter(category => category.assortId === Number(params.assortId))),

  'POST prod/page': open(({ user, params }) => {
    // prodType has to match, while category and name narrow the list only if given. The filter
    // runs on the plain goods, and just those found are priced for the user.
    const found = goods.filter(article => article.prodType === Number(params.prodType)
      && (!params.classifyId || article.classifyId === Number(params.classifyId))
      && article.prodName.includes(params.prodName ?? ''))
    return pageOf(found.map(article => offeredTo(user, article)), params)
  }),

  'GET prod/info/:prodId': open(({ user, params }) =>
    articlePage(user, articles.find(({ prodId }) => prodId === Number(params.prodId)) ?? refuse('商品不存在'))),

  'GET prod/discountProduct': open(({ user }) => goods.filter(({ prodType, hasMemberPrice }) => prodType === MONEY_SHOP && hasMemberPrice).map(article => offeredTo(user, article))),

  'GET customer/bannerImg/findSecondaryPageDetail': open(({ params }) => landingPages[Number(params.pageId)] ?? refuse('页面不存在')),
}
