import type { SignService } from './signService'
import { expect, it } from 'vitest'
import { priceTexts } from './signService'

it.each([
  [1, 1, '免费', ''],
  [2, 1, '折后￥178.2', '¥198'],
  [3, 0, '￥178.2', ''],
])('prices kind %i with discount %i as %s', (priceType, isDiscount, price, fullPrice) => {
  const { prefix, amount, struck } = priceTexts({ priceType, isDiscount, price: 178.2, totalPrice: 198 } as SignService)
  expect([prefix + amount, struck]).toEqual([price, fullPrice])
})

it('shows no figure for a price that is missing', () => {
  expect(priceTexts({ priceType: 2, price: null, totalPrice: null } as SignService)).toEqual({ prefix: '￥', amount: '--', struck: '¥--' })
})
