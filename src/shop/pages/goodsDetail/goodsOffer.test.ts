import type { Goods, GoodsSku } from '@/domain/shop/article'
import { expect, it } from 'vitest'
import { goodsOffer } from './goodsOffer'

const sku: GoodsSku = { skuId: 1, properties: '颜色:红;尺码:大', price: 100, oriPrice: 120, stocks: 9, rewardsPoints: 5 }
function offer(shopType: number, facts: Partial<Parameters<typeof goodsOffer>[0]> = {}, goods: Partial<Goods> = {}) {
  return goodsOffer({ shopType, goods: goods as Goods, sku, count: 2, hasPoints: true, balance: 150, ...facts })
}

it('strikes out no price that is not lower now', () => {
  expect([120, 100, 90].map(oriPrice => offer(1, { sku: { ...sku, oriPrice } }).listPrice)).toEqual(['零售价:￥120', '', ''])
})

it.each([
  ['for money', offer(1, {}, { isDiscount: 1, freightAmount: 8, integralPayType: 2 }), { isForPointsAndMoney: false, priceLabel: '折后', price: '￥200.00', total: '￥208.00', listPrice: '零售价:￥120', variety: ' 红 大', reward: 10, points: 0, buttonText: '立即购买' }],
  ['sold out', offer(1, { sku: { ...sku, stocks: 0 } }), { isSoldOut: true, isBuyable: false, buttonText: '库存不足' }],
  ['without any SKU', offer(1, { sku: undefined }), { price: '', isBuyable: false, buttonText: '库存不足' }],
  ['sold out, of which no SKU is left', offer(2, { sku: undefined, count: 1 }, { price: 650, oriPrice: 35 }), { price: '650.00积分', listPrice: '原价:￥35', isBuyable: false, buttonText: '库存不足' }],
  ['for more points than there are', offer(2, {}, { freightAmount: 8 }), { price: '200.00积分', total: '200.00积分+￥8', listPrice: '原价:￥120', points: 200, isBuyable: false, buttonText: '积分不足' }],
  ['for points that have not come', offer(2, { balance: undefined }), { isBuyable: true, buttonText: '立即兑换' }],
  ['for points and money', offer(2, { sku: { ...sku, price: 9.9, integral: 30 } }, { integralPayType: 2 }), { isForPointsAndMoney: true, price: '60积分+￥19.80', points: 60, isBuyable: true, buttonText: '立即兑换' }],
  ['for points that are switched off', offer(2, { hasPoints: false }), { price: '', isBuyable: false, buttonText: '积分功能已关闭' }],
])('offers goods %s', (_, made, expected) => {
  expect(made).toMatchObject(expected)
})
