/*
 * Checks that levels are parsed, rounded up and clamped: 1.5 reads as 2, 7 as 3, -2 as 0.
 */
import { expect, it } from 'vitest'
import { apnoeaReadingOf } from './apnoeaLevels'

it.each([
  [2, 32.5, '15≤AHI＜30'],
  ['3', 99.5, 'AHI＞30'],
  [1.5, 32.5, '15≤AHI＜30'],
  [7, 99.5, 'AHI＞30'],
  [-2, 260.5, 'AHI＜5'],
  [null, 260.5, '—'],
])('points for level %s to %i degrees, and says %s', (osaRiskLevel, turn, caption) => {
  expect(apnoeaReadingOf({ osaRiskLevel })).toMatchObject({ turn, caption })
})
