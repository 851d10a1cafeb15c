import type { SignService } from './signService'
import { expect, it } from 'vitest'
import { cardPriceText, isLimitReached, numDesc, priceText, priceTexts, savedYuan, validityDateDesc } from './signService'

it.each([
  [1, 1, '免费', ''],
  [2, 1, '折后￥178.2', '¥198'],
  [3, 0, '￥178.2', ''],
])('prices kind %i with discount %i as %s', (priceType, isDiscount, price, fullPrice) => {
  const { prefix, amount, struck } = priceTexts({ priceType, isDiscount, price: 178.2, totalPrice: 198 } as SignService)
  expect([prefix + amount, struck]).toEqual([price, fullPrice])
})

it('shows no figure for a price that is missing', () => {
  expect(priceTexts({ priceType: 2, price: null, totalPrice: null } as SignService)).toEqual({ prefix: '￥', amount: '--', struck: '' })
  expect([priceText(null), priceText(0)]).toEqual(['--', '0.00'])
  expect([178.2, null, undefined].map(price => cardPriceText({ priceType: 2, isDiscount: 1, price }))).toEqual(['折后￥178.20', '', ''])
})

it.each([
  [{ cycleType: 1, dateType: 2 }, 0, '2026-12-31'],
  [{ cycleType: 2, dateType: 2 }, 0, '30天'],
  [{ cycleType: 2, dateType: 1 }, 0, '30个月'],
  [{ cycleType: 2, dateType: 2 }, 1, '2026-12-31'],
])('says of %o with sign status %i that it holds %s', (cycle, signStatus, text) => {
  expect(validityDateDesc({ cycleNum: 30, validityDate: '2026-12-31', ...cycle }, signStatus)).toBe(text)
})

it('says how often a service may be used', () => {
  expect([5, 0, -1].map(numDesc)).toEqual(['5次', '不限', '不限'])
})

it.each([
  [{ priceType: 2, price: 178.2, totalPrice: 198 }, 19.8],
  [{ priceType: 1, price: 0, totalPrice: 100 }, 100],
  [{ priceType: 3, price: 120, totalPrice: 200 }, 80],
  [{ priceType: 3, price: 120, totalPrice: 100 }, 0],
  [{ priceType: 2, price: null, totalPrice: 100 }, 0],
])('of %o, %d yuan are saved', (prices, yuan) => {
  expect(savedYuan(prices)).toBe(yuan)
})

it('limits only packages that have a limit', () => {
  expect([[2, 1, 1], [2, 1, 0], [1, 1, 5]].map(([limitType, limitCount, buyCount]) => isLimitReached({ limitType, limitCount, buyCount }))).toEqual([true, false, false])
})
