import type { PageLines } from '~tests/pages'

export default {
  'shop/pages/goodsDetail/goodsDetail': {
    query: { shopType: 1, goodsId: 101 },
    // For points and money, without any SKU, and off sale.
    moreQueries: [{ shopType: 2, goodsId: 206 }, { shopType: 2, goodsId: 218 }, { shopType: 1, goodsId: 130 }],
  },
} satisfies PageLines
