/*
 * Checks the BMI and its grade together, the target weight of a height, and the rounding of the
 * ruler.
 */
import { expect, it } from 'vitest'
import { bmiOf, gradeBmi, planTarget, rulerValue } from './body'

// 61.44 kg at 160 cm gives exactly 24, which already belongs to the higher band. A height of 0 or
// empty fields give no finite quotient, hence 0 and no grade.
it.each([
  [170, 65, 22.49, '正常'],
  [170, 52, 17.99, '偏低'],
  ['170', '81', 28.03, '肥胖'],
  [160, 61.44, 24, '超重'],
  [0, 65, 0, ''],
  ['', '', 0, ''],
])('grades %s cm and %s kg as %d %s', (height, weight, bmi, grade) => {
  expect([bmiOf(height, weight), gradeBmi(bmi).name]).toEqual([bmi, grade])
})

it.each([
  [160, '47.36', '61.44', 54.4],
  [175, '56.66', '73.50', 65.1],
  [150, '41.63', '54.00', 47.8],
])('aims at the middle of the normal weights of %d cm', (height, low, high, target) => {
  expect(planTarget(height)).toEqual({ low, high, target })
})

it('reads the ruler to half a unit', () => {
  // The middle is at 179, so the offset puts the pointer on `value`. Doubled and rounded, 61.4
  // becomes 123 and so 61.5, while 61.2 becomes 122 and so 61.
  expect([61.4, 61.2, 40].map(value => rulerValue(358, 179 - value * 20))).toEqual([61.5, 61, 40])
})
