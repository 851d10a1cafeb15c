/*
 * Checks date patterns, the empty text for an invalid date, and ages counted in full years against
 * a fixed clock.
 */
import { expect, it, vi } from 'vitest'
import { ageInYears, formatScaleDate, toDateValue } from './dates'

/**
 * Date counts months from 0, so 2 is March.
 */
const tuesday = new Date(2024, 2, 5, 14, 7, 9, 45)

it.each([
  ['YYYY-MM-DD HH:mm:ss-S', '2024-03-05 14:07:09-45'],
  ['YY/M/D h:m q', '24/03/05 02:07 01'],
  ['E EE', '二 EE'],
  ['EE', '周二'],
  ['EEEE', '星期二'],
])('writes %s as %s', (pattern, text) => {
  expect(formatScaleDate(tuesday, pattern)).toBe(text)
})

it('writes nothing for what is no date', () => {
  expect(formatScaleDate(toDateValue('no date'))).toBe('')
})

it('counts a year only from the birthday on', () => {
  // The clock stands at 17 June 2026, so a birthday on the 18th is still a day away and gives 67.
  vi.useFakeTimers({ now: new Date(2026, 5, 17, 9) })
  expect(['1958-06-17', '1958/06/18'].map(text => ageInYears(toDateValue(text)))).toEqual([68, 67])
})
