import { expect, it } from 'vitest'
import { weightChangeOf } from './latestWeight'

it.each([
  ['65.3', '64.8', true, '0.50'],
  ['64.8', '65.3', false, '0.5'],
  ['65', '65.0', false, '0'],
  ['65.004', '65', false, '0'],
  ['65', null, false, '--'],
  [null, '65', false, '--'],
])('tells the change to %s from %s', (dataValue, previousValue, isGain, text) => {
  expect(weightChangeOf({ dataValue, previousValue })).toEqual({ isGain, text })
})
