import type { PageLines } from '~tests/pages'
import { FATHER } from '~demo/server/data/cast'
import { mallOrders } from '~demo/server/shop/mallOrders'

const fathersOrders = mallOrders.filter(({ userId }) => userId === FATHER).map(({ orderNumber }) => ({ orderNo: orderNumber }))
const soap = { prodId: 216, skuId: 21601, shopId: 1, prodCount: 1, prodName: '艾草手工皂', skuDesc: ' 标准装', price: '150.00积分', prodForm: 1 }
const forPoints = { shopType: 2, settleList: [soap], num: 1, totalPrice: 150, totalPriceDesc: '150.00积分', integralPayType: 1, integerExchange: 150 }
const card = { orderNo: 'KV20261201000001', goodsName: '三甲一卡通', price: 298, payChannel: 'WEIXIN_APP', subject: '8', exchangeCode: 'SE96WNXUYAWC', isExchange: 0, payTime: '2026-12-01 09:00:00', createTime: '2026-12-01 09:00:00' }

export default {
  'shop/pages/goodsDetail/goodsDetail': {
    query: { shopType: 1, goodsId: 101 },
    // For points and money, without any SKU, and off sale.
    moreQueries: [{ shopType: 2, goodsId: 206 }, { shopType: 2, goodsId: 218 }, { shopType: 1, goodsId: 130 }],
  },
  'shop/pages/confirmOrder/confirmOrder': { query: forPoints, moreQueries: [{ ...forPoints, settleList: '[{' }] },
  'shop/pages/goodsPaySuccess/goodsPaySuccess': { query: { shopType: 1, skuPoint: 20, integralPayType: 1, prodForm: 1 } },
  // Nothing stands under its box until the user has typed.
  'shop/pages/goodsSearch/goodsSearch': { empty: true },
  'shop/pages/orderManager/orderManager': { moreQueries: [{ active: 'shopOrder' }, { active: 'signOrder' }] },
  // Its texts are drawn into the pictures.
  'shop/pages/secondPage/secondPage': { query: { pageId: 1 }, moreQueries: [{ pageId: 2 }], empty: true },
  'shop/pages/shopOrderDetail/shopOrderDetail': { query: fathersOrders[0], moreQueries: fathersOrders.slice(1, 9) },
  'shop/pages/serviceOrderDetail/serviceOrderDetail': { query: { bean: card } },
  'shop/pages/shopCategroy/shopCategroy': { query: { shopType: 2 }, moreQueries: [{}] },
} satisfies PageLines
