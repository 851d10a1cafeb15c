/*
 * Checks that the names made by `thingsIn` tell orders apart without holding a full identity-card
 * number.
 */
import { expect, it } from 'vitest'
import { thingsIn } from './payment'

it('tells what is bought for his wife from the same for himself, and keeps nobody\'s number', () => {
  const [his, hers] = ['330106195803120011', '330106196005120029']
  // The masked numbers still differ in their last four, 0011 and 0029. Without goods the name
  // starts with `rights`, and without a number it is just the goods and a space, so all five
  // differ.
  const orders = [{ idCard: his }, { idCard: hers }, { goodsId: 7, extraInfo: { idCard: his } }, { goodsId: 7, extraInfo: { idCard: hers } }, { goodsId: 7 }]
  const things = orders.flatMap(thingsIn)
  expect(new Set(things).size).toBe(orders.length)
  expect(things.filter(thing => thing.includes(his) || thing.includes(hers))).toEqual([])
  expect(thingsIn({ idCard: his, amount: 1 })).toEqual([things[0]])
})
