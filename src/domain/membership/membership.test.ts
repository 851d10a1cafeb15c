/*
 * Feeds variations of one member to the functions that word a level and measure progress, and
 * lists of rights to the one that makes cards.
 */
import { expect, it } from 'vitest'
import { levelImage, levelProgress, levelStanding, rightsCards } from './membership'

const silver = { level: 3, levelName: '白银会员', type: 2, currentValue: 250, nextValue: 1000, nextLevel: 4, currentBuy: '管家服务' }

it('has a picture for the levels 1 to 8 only', () => {
  // Levels 0 and 9 fall outside the list of words and give an empty text, which splitting leaves
  // empty.
  expect([0, 1, 8, 9].map(level => levelImage(level).split('/').pop())).toEqual(['', 'icon_mine_level_one.png', 'icon_mine_level_eight.png', ''])
})

it.each([[2, '250累计积分'], [3, '达成金额250元'], [1, '已购管家服务']])('words a level of type %d', (type, text) => {
  const { before, figure, after } = levelStanding({ ...silver, type })
  expect(before + figure + after).toBe(text)
})

// Each row changes `silver`, whose 250 of 1000 make 25. The texts give 150.05, capped at 100, and
// -5 is raised to 0. A missing value or a goal of 0 also gives 0, while the top level and a type
// without figures give undefined.
it.each([
  [{}, 25],
  [{ type: 3, currentValue: '1500.5', nextValue: '1000' }, 100],
  [{ currentValue: -5 }, 0],
  [{ currentValue: undefined }, 0],
  [{ nextValue: '0' }, 0],
  [{ nextLevel: null }, undefined],
  [{ nextLevel: 3 }, undefined],
  [{ type: 1 }, undefined],
])('measures the way to the next level with %o', (changes, percent) => {
  expect(levelProgress({ ...silver, ...changes })).toBe(percent)
})

// One service makes no row. Kind 4 has no name and keeps its card with an empty one; of six kinds
// the last two are cut off.
it.each([[[3], []], [[3, 4], ['AI舌诊', '']], [[1, 2, 5, 6, 7, 8], ['尿酸', '血脂', 'AI防癌', '三甲一卡通']]])('makes cards of the rights %j', (kinds, names) => {
  const serviceProd = kinds.map(codeType => ({ codeType, unUse: 1, total: 2 }))
  expect(rightsCards({ count: 1, serviceProd, otherProd: null }).map(card => card.name)).toEqual(names)
})
