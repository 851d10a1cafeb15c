import type { Routes } from '../endpoint'
import { open, pageOf } from '../endpoint'
import { cartLines, categories, goods, offeredTo } from './goods'

export const shop: Routes = {
  'POST classify/list': open(({ params }) => categories.filter(category => category.assortId === Number(params.assortId))),

  'POST prod/page': open(({ user, params }) => {
    const found = goods.filter(article => article.prodType === Number(params.prodType)
      && (!params.classifyId || article.classifyId === Number(params.classifyId))
      && article.prodName.includes(params.prodName ?? ''))
    return pageOf(found.map(article => offeredTo(user, article)), params)
  }),

  'GET shopCart/prodCount': ({ user }) => cartLines.filter(line => line.userId === user.id).reduce((sum, line) => sum + line.count, 0),
}
