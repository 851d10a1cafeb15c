/*
 * Covers how a meal's foods are summed, brought under common names and counted in portions.
 */
import { expect, it } from 'vitest'
import { foodsOf, foodSummaryOf, portionsIn } from './meals'

// Plain addition would make 0.1 and 0.2 grams 0.30000000000000004. An amount given as text counts
// too, so 50 and '80' make 130.
it.each([
  [[], ''],
  [[{ foodName: '牛奶', totalGrams: 250, totalKcal: 120 }], '牛奶・250克·120千卡 '],
  [[{ totalKcal: '多' }], '--・0克·0千卡 '],
  [[{ totalGrams: 0.1, totalKcal: 50 }, { totalGrams: 0.2, totalKcal: '80' }, {}], '共3种食物・总克重 0.3g・总热量 130千卡'],
])('sums %j up', (foods, summary) => {
  expect(foodSummaryOf(foods.map(food => ({ quantity: 1, ...food })))).toBe(summary)
})

it('finds a food\'s id and picture under their other names', () => {
  // `foodId` beats `id`, and `image` beats `imgUrl`. toEqual ignores the keys that stay undefined,
  // such as `grams`.
  expect(foodsOf({ list: [{ id: 4, quantity: 1, imgUrl: 'a' }, { id: 9, foodId: 5, quantity: 2, image: 'b', imgUrl: 'c' }] }))
    .toEqual([{ foodId: 4, quantity: 1, imageUrl: 'a' }, { foodId: 5, quantity: 2, imageUrl: 'b' }])
})

it('counts only whole portions above 0', () => {
  expect(['2', '1.5', '', '0.5', '.', '-3', '份'].map(portionsIn)).toEqual([2, 1, 0, 0, 0, 0, 0])
})
