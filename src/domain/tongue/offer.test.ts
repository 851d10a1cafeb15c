import { expect, it } from 'vitest'
import { tongueOffer } from './offer'

const goods = { id: 9, price: 39, expPrice: 9.9, remainingStock: 5 }

it.each([
  ['a free trial', { expStatus: 1, expType: 1 }, 2, { isFree: true, showsFree: true, price: 39 }],
  ['a free trial that is no longer announced', { expStatus: 0, expType: 1 }, 1, { isFree: true, showsFree: false, price: 39 }],
  ['a lower price', { expStatus: 1, expType: 2 }, 2, { isFree: false, showsFree: false, price: 9.9 }],
  ['a lower price that is no longer announced', { expStatus: 0, expType: 2 }, 2, { isFree: false, price: 39 }],
  ['a trial that is used up', { expStatus: 1, expType: 1 }, 0, { isFree: false, showsFree: false, price: 39 }],
])('prices %s', (_, trial, left, offer) => {
  expect(tongueOffer({ ...goods, ...trial }, left)).toMatchObject({ goodsId: 9, isSoldOut: false, ...offer })
})
