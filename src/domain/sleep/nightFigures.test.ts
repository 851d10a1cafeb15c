/*
 * Checks the figures, grades and stars that `nightFiguresOf` derives from one answer, with cases
 * on and beside the grading limits.
 */
import { expect, it } from 'vitest'
import { nightFiguresOf } from './nightFigures'

// In the fourth row 400 of 601 minutes is 66.6 percent, which rounds to 67 and passes the limit of
// 60.
it.each([
  [100, 200, '300偏低 33正常 67偏高'],
  [72, 288, '360偏低 20正常 80偏高'],
  [360, 240, '600正常 60正常 40正常'],
  [400, 201, '601偏高 67偏高 33正常'],
  [180, 220, '400正常 45正常 55偏高'],
  [0, 420, '420正常 0偏低 100偏高'],
  [0, 0, '0偏低 0偏低 0正常'],
])('grades %i minutes of deep and %i of light sleep', (deepSleepTotal, lightSleepTotal, expected) => {
  const { whole, deep, light } = nightFiguresOf({ model: { deepSleepTotal, lightSleepTotal } })
  expect(`${whole.total}${whole.grade.text} ${deep.share}${deep.grade.text} ${light.share}${light.grade.text}`).toBe(expected)
})

// The score is rounded down before the stars are counted, so 39.9 stays at one. Null falls back to
// the model's 60, but NaN does not.
it.each([[39.9, 39, 1], [40, 40, 2], [94, 94, 4], [95, 95, 5], [-3, 0, 0], [Number.NaN, 0, 0], [0, 0, 0], [null, 60, 3]])('reads the score %s as %i with %i stars', (given, score, stars) => {
  expect(nightFiguresOf({ score: given, model: { deepSleepTotal: 1, lightSleepTotal: 1, score: 60 } })).toMatchObject({ score, stars })
})
