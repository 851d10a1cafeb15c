/*
 * Checks the totals of a cart against small lists of lines, from the empty cart to lines that are
 * unticked or sold out.
 */
import type { CartItem } from './cart'
import { expect, it } from 'vitest'
import { cartTotals } from './cart'

function line(price: number, prodCount: number, facts: Partial<CartItem> & { stocks?: number } = {}) {
  // The facts are spread last, so a case can override checked; stocks has to go into sku, where
  // the totals read it.
  return ({ price, prodCount, checked: 1, sku: { stocks: facts.stocks ?? 9 }, ...facts }) as CartItem
}

// In the last case two lines are sold out, one of them unticked, yet allTicked stays true because
// only lines in stock can break it.
it.each([
  ['nothing', [], { pieces: 0, lines: 0, cash: 0, points: 0, allTicked: true, freight: 0 }],
  ['the dearest freight once', [line(30.5, 1, { freightAmount: 8 }), line(20, 1, { freightAmount: 12 })], { cash: 50.5, freight: 12 }],
  ['cents, not their traces', [line(0.1, 1), line(0.1, 1), line(0.1, 1)], { cash: 0.3, lines: 3, allTicked: true }],
  ['pieces and points', [line(5, 2, { rewardsPoints: 3 }), line(5, 3, { rewardsPoints: null })], { lines: 2, pieces: 5, points: 6, cash: 25 }],
  ['no unticked line', [line(5, 2), line(7, 1, { checked: 0, freightAmount: 9 })], { cash: 10, allTicked: false, freight: 0 }],
  ['no line that is sold out', [line(5, 2), line(7, 1, { stocks: 0, freightAmount: 9 }), line(7, 1, { stocks: 0, checked: 0 })], { cash: 10, lines: 1, allTicked: true, freight: 0 }],
])('counts %s', (_, lines, totals) => {
  expect(cartTotals(lines)).toMatchObject(totals)
})
