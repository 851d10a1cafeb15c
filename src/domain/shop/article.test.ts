/*
 * Checks what an article's page works out: price texts, the number of pieces allowed, and the SKU
 * that fits a choice. The first two are driven by tables, while the SKU lookups share one small
 * article with a sold-out SKU and one in stock.
 */
import type { Goods, GoodsSku } from './article'
import { expect, it } from 'vitest'
import { chooseCount, firstSku, goodsPriceTexts, skuValues, skuWithValues, varietyText } from './article'

it.each([
  ['for money', { shopType: 1, price: 29.99, count: 1, freight: 8 }, ['￥29.99', '￥37.99']],
  ['for points', { shopType: 2, price: 100, count: 2, freight: 8 }, ['200.00积分', '200.00积分+￥8']],
  ['for points and money', { shopType: 2, integralPayType: 2, integral: 30, price: 9.9, count: 3, freight: 0 }, ['90积分+￥29.70', '90积分+￥29.70']],
])('prices goods %s', (_, pieces, texts) => {
  // Object.values ties the expected pair to the order of the returned keys: price first, then
  // total.
  expect(Object.values(goodsPriceTexts(pieces))).toEqual(texts)
})

// The least of wish, stock and 200 wins, so '300' with 250 in stock gives 200. Empty text becomes
// 0 and then 1, and -3 is lifted to 1.
it.each([
  [{ wanted: 200, stock: 500 }, 200, ''],
  [{ wanted: 201, stock: 500 }, 200, '超出限购'],
  [{ wanted: '300', stock: 250 }, 200, '超出限购'],
  [{ wanted: '150', stock: 120 }, 120, '超出限购'],
  [{ wanted: '2.7', stock: 9 }, 2, ''],
  [{ wanted: '-3', stock: 9 }, 1, ''],
  [{ wanted: '', stock: 9 }, 1, ''],
  [{ wanted: 5, stock: 0 }, 1, '库存不足'],
  [{ wanted: 2, stock: 9, isVirtual: true }, 1, '虚拟商品'],
])('makes of %o %i pieces', ({ wanted, ...limits }, count, notice) => {
  const choice = chooseCount(wanted, limits)
  expect(choice.count).toBe(count)
  expect(choice.notice).toContain(notice)
  // toContain('') passes for any string, so this line is what proves that no notice was given.
  expect(!choice.notice).toBe(!notice)
})

const sku = (skuId: number, properties: string, stocks: number): GoodsSku => ({ skuId, properties, stocks, price: 1 })
const socks = {
  totalStocks: 7,
  prodProp: [{ propName: '厚度', propValues: [] }, { propName: '尺码', propValues: [] }],
  skuList: [sku(1, '厚度:中;尺码:大', 0), sku(2, '厚度:厚;尺码:中', 7)],
} as unknown as Goods

it('opens on a SKU that can be had, and knows each property by its name', () => {
  expect(firstSku(socks)?.skuId).toBe(2)
  // A total of 0 skips the search for stock, so the first SKU is taken although the second still
  // has 7.
  expect(firstSku({ ...socks, totalStocks: 0 })?.skuId).toBe(1)
  expect(skuValues(socks.prodProp!, socks.skuList![1])).toEqual(['厚', '中'])
  expect(skuWithValues(socks, ['中', '大'])?.skuId).toBe(1)
  expect(skuWithValues(socks, ['中', '中'])).toBeUndefined()
  expect(varietyText('厚度:厚;尺码:中')).toBe(' 厚 中')
})
