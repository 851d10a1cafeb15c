/*
 * Pins the bounds of the current week under a mocked clock, and the texts that a comparison of two
 * weeks gives.
 */
import { expect, it, vi } from 'vitest'
import { compareSleepWeeks, currentSleepWeek } from './sleepWeek'

it.each([2, 6])('the week of %i July 2025 runs from Monday to Sunday', (day) => {
  vi.setSystemTime(new Date(2025, 6, day, 12))
  expect(currentSleepWeek()).toEqual({ date: '2025-06-30', endDate: '2025-07-06' })
})

const week = (hours: number, deepHours: number) => ({ totalSleepTime: hours * 3600, deepTime: deepHours * 3600 })

// Deep sleep of 9 in 22.5 hours is 40 %, so 5 in 25 loses 20 points. The second week is 0.02 hours
// short, which would round to "-0.0" without the second pass through Number.
it.each([
  ['more sleep', week(25, 5), week(22.5, 9), ['25.0', '2.5', '20.0', '-20.0']],
  ['a minute less', week(25, 5), week(25.02, 5), ['25.0', '0.0', '20.0', '0.0']],
  ['no week before', week(25, 5), undefined, ['25.0', '25.0', '20.0', '20.0']],
  ['no sleep this week', week(0, 0), week(20, 5), ['0.0', '-20.0', '0', '-25']],
  ['deep sleep without a total', { deepTime: 3600 }, { deepTime: 60 }, ['0.0', '0.0', '0', '0']],
])('compares %s', (_, totals, previonusWeek, figures) => {
  const { total, change, deep } = compareSleepWeeks({ ...totals, previonusWeek })
  expect([total, change, deep.share, deep.change]).toEqual(figures)
})
