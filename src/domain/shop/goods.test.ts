/*
 * Checks the price text of points goods and how far a balance reaches towards them.
 */
import { expect, it } from 'vitest'
import { pointsOffer } from './goods'

// A balance of 300 against 500 points gives 300 / 500 * 100 = 60 and lacks 200; 600 gives 120, as
// progress isn't capped. A price of 0 keeps progress at 0 instead of dividing by it.
it.each([
  [{ price: 500 }, 300, { points: 500, priceDesc: '500积分兑换', progress: 60, needScore: -200, neddScoreDesc: '还需200积分' }],
  [{ price: 500 }, 500, { progress: 100, neddScoreDesc: '可以兑换了' }],
  [{ price: 500, integral: 20, integralPayType: 1 }, 600, { points: 500, progress: 120, neddScoreDesc: '可以兑换了' }],
  [{ price: 9.9, integral: 300, integralPayType: 2 }, 30, { points: 300, priceDesc: '300积分+￥9.90', progress: 10 }],
  [{ price: null, integralPayType: 2 }, 30, { priceDesc: '--积分+￥--', progress: 0, neddScoreDesc: '' }],
  [{ price: 0 }, 30, { priceDesc: '0积分兑换', progress: 0, neddScoreDesc: '可以兑换了' }],
  [{ price: 500 }, undefined, { priceDesc: '500积分兑换', progress: 0, neddScoreDesc: '' }],
])('prices %o for a balance of %s', (prices, balance, offer) => {
  expect(pointsOffer(prices, balance)).toMatchObject(offer)
})
