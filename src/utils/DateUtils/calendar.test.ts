/*
 * Covers the calendar steps, ages and comparisons, mostly at month ends, leap days and the new
 * year, where naive arithmetic goes wrong. Tests of functions that read the clock set it first.
 * The expected instants are written with +08:00, so they hold only if the tests run in a zone with
 * that offset.
 */
import { expect, it, vi } from 'vitest'
import { dateHelper, getAge, getDayEndTime, getDayStartTime, getMonthStartBefore, getOffsetTimestamp, getPeriodBefore, getYearList, subtractDate } from '.'

it.each([
  ['2024-03-01', 1, 1, '2024-02-29'],
  ['2024-03-31', 1, 3, '2024-02'],
  ['2024-01-31', 2, 3, '2023-11'],
  ['2024-02-29', 1, 4, '2023'],
  ['2024-03-31', 1, 2, undefined],
])('goes from %s back %i periods of time type %i', (date, count, timeType, period) => {
  expect(getPeriodBefore(date, count, timeType)).toBe(period)
})

it.each([
  ['2024-03-05', 2, 'week', '2024-02-20'],
  ['2024-03-31', 1, 'month', '2024-02-29'],
  ['2024-02-29', 1, 'year', '2023-02-28'],
  ['2024', 1, 'year', '2023-01-01'],
  [86_400_000, 1, 'day', '1970-01-01'],
  ['2024-03-05', 1, 'hour', ''],
  ['昨天', 1, 'day', ''],
  [undefined, 1, 'day', ''],
])('subtracts from %s %i of the unit %s', (value, count, unit, text) => {
  // The cast lets an unknown unit such as "hour" through the type check. It gives the empty text,
  // just as an unreadable value does.
  expect(subtractDate(value!, count, unit as 'day')).toBe(text)
})

it('fills no time of day into a subtracted date', () => {
  expect(subtractDate(new Date(2024, 2, 5, 8), 1, 'day', 'MM/DD HH:mm')).toBe('03/04 HH:mm')
})

it('lets a day run from midnight to 23:50', () => {
  expect(getDayStartTime('2024-03-05 08:07:09')).toBe(Date.parse('2024-03-05T00:00+08:00'))
  expect(getDayEndTime('2024-03-05 23:59:59.999')).toBe(Date.parse('2024-03-05T23:50+08:00'))
})

it('counts from now: days first, then months, then years', () => {
  vi.setSystemTime('2024-03-30T10:00+08:00')
  // The order shows in the result: 30 March plus a day is the 31st, a month back is 29 February
  // 2024, and a year on is 28 February 2025. Taking the day last would give 1 March.
  expect(getOffsetTimestamp(1, -1, 1)).toBe(Date.parse('2025-02-28T10:00+08:00'))
  expect(getMonthStartBefore(1)).toBe(Date.parse('2024-02-01T00:00+08:00'))
})

it.each([
  ['1956-02-28', 69],
  ['1956-02-29', 68],
  ['1956-01-31', 69],
  ['1956-03-01', 68],
  ['2025-03-01', -1],
])('on 28 February 2025 someone born on %s is %i', (birthday, age) => {
  // Half past midnight here is still 27 February in UTC, so an age reckoned in UTC would be a year
  // short for the first row.
  vi.setSystemTime('2025-02-28T00:30+08:00')
  // Month and day are compared as text: "0228" is less than "0229", so a leap-day birthday is
  // still ahead on the 28th and the age is 2025 - 1956 - 1 = 68.
  expect(getAge(birthday)).toBe(age)
})

it('steps to the adjacent months across the new year, and lists the years down to 1970', () => {
  expect(dateHelper.getAdjacentMonths('2024-01', 1)).toEqual(['2023-12', '2023-12-01', '2023年12月'])
  expect(dateHelper.getAdjacentMonths('2024-12', 2)).toEqual(['2025-01', '2025-01-01', '2025年01月'])
  expect(getYearList('1972-06-01')).toEqual([1972, 1971, 1970])
})

it('takes a start to be before an end only when it strictly is', () => {
  const start = '2024-03-05 08:00'
  // An equal time and an empty end both give false.
  expect(['2024-03-05 08:01', start, ''].map(end => dateHelper.isStartBeforeEnd(start, end))).toEqual([true, false, false])
})
