import { expect, it, vi } from 'vitest'
import { calAge, formatNumber } from './format'

it.each([[0, '0'], [9999, '9999'], [10_000, '1.0w'], [12_345, '1.2w'], [-20_000, '-20000'], ['12', ''], [Number.NaN, '']])('formatNumber(%o) is %o', (value, text) => {
  expect(formatNumber(value)).toBe(text)
})

it.each([
  ['1957-06-15', 68],
  ['1957-06-16', 67],
  ['1957-05-30', 68],
  ['1957/07/01 08:00:00', 67],
  ['2030-01-01', 0],
  ['不详', 0],
  ['', 0],
  [null, 0],
])('on 15 June 2025 someone born on %o is %i', (birthday, age) => {
  vi.useFakeTimers({ now: new Date(2025, 5, 15, 0, 30) })
  expect(calAge(birthday)).toBe(age)
})
