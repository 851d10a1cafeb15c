import type { NumberRules } from './cleanNumber'
import { expect, it } from 'vitest'
import { cleanNumber, holdsNumber } from './cleanNumber'

it.each<[NumberRules, Record<string, string>]>([
  [{ aboveZero: true }, { '0120': '120', '0': '', '12.5': '125', '-7a': '7' }],
  [{ decimals: 2 }, { '36.567': '36.56', '1..2.3': '1.23', '.5': '.5', '65.': '65.', '0': '0' }],
  [{ decimals: 2, zeroBeforePoint: true, aboveZero: true }, { '.5': '0.5', '0': '', '0.': '0.', '0.0': '', '007': '7' }],
  [{ decimals: 2, min: 1, max: 30 }, { '35': '30', '30.01': '30', '0.5': '1', '': '', '.': '.' }],
])('cleans by %j', (rules, cases) => {
  expect(Object.fromEntries(Object.keys(cases).map(typed => [typed, cleanNumber(typed, rules)]))).toEqual(cases)
})

it('takes a lone point for no number, but an unfinished one for a number', () => {
  expect(['', ' ', '.', '0', '5.', '.5'].filter(holdsNumber)).toEqual(['0', '5.', '.5'])
})
