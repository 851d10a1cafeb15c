/*
 * Runs each text through the rules twice, once key by key and once as a whole, and expects the
 * same finished figure both ways. The table pairs a set of rules with what each typed text must
 * become.
 */
import type { NumberRules } from './cleanNumber'
import { expect, it } from 'vitest'
import { cleanNumber, finishNumber, holdsNumber } from './cleanNumber'

/** Key by key, each into what the field has kept of the former ones. */
function typeInto(rules: NumberRules, keys: string) {
  // Under empty rules "97.5" grows to "97.", and the kept point swallows the 5; finishing then
  // leaves "97".
  return finishNumber([...keys].reduce((text, key) => cleanNumber(text + key, rules), ''), rules)
}

it.each<[NumberRules, Record<string, string>]>([
  [{}, { '97.5': '97', '0.5': '0', '0120': '120', '36.': '36', '-7a': '7' }],
  [{ aboveZero: true }, { '0.5': '', '.5': '', '0': '', '10': '10' }],
  [{ digits: 3 }, { '1705': '170', '170.5': '170', '1.70': '1', '0075': '75' }],
  [{ decimals: 2 }, { '36.567': '36.56', '1..2.3': '1.23', '.5': '0.5', '65.': '65', '0': '0', '.': '', '97。5 ': '97.5', '5,6': '5.6', '５．６': '5.6', '１０，５': '10.5' }],
  [{ decimals: 2, aboveZero: true }, { '0.05': '0.05', '0.0': '' }],
  [{ decimals: 2, max: 30 }, { 35: '30', 30.01: '30', 0.5: '0.5' }],
])('makes the same of keys and of a pasted text by %j', (rules, cases) => {
  // Unquoted keys such as 30.01 come back from `Object.keys` as texts, as a field would give them.
  const typed = Object.keys(cases)
  expect(Object.fromEntries(typed.map(text => [text, typeInto(rules, text)]))).toEqual(cases)
  expect(Object.fromEntries(typed.map(text => [text, finishNumber(cleanNumber(text, rules), rules)]))).toEqual(cases)
})

it('takes a lone point for no number, but an unfinished one for a number', () => {
  // `Number` makes 0 of a blank text, so the first two cases depend on the trim check.
  expect(['', ' ', '.', '0', '5.', '.5'].filter(holdsNumber)).toEqual(['0', '5.', '.5'])
})
