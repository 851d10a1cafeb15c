import { beforeEach, expect, it, vi } from 'vitest'
import { dayNumberOf, daysUntil } from './planDays'

// By universal time it is still the day before.
beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 5, 17, 6), toFake: ['Date'] }))

it.each([
  ['today', ['2026-06-16', '2026-06-17', '2026-06-18'], '', 2],
  ['the chosen day', ['2026-06-16', '2026-06-17', '2026-06-18'], '2026-06-18', 3],
  ['the first day of a plan that is over', ['2026-05-01', '2026-05-02'], '', 1],
  ['today when the chosen day is none of the plan\'s', ['2026-06-16', '2026-06-17'], '第5天', 2],
  ['the first day of none', [], '', 1],
])('shows %s', (_, days, chosen, number) => {
  expect(dayNumberOf(days.map(day => ({ day, week: '' })), chosen)).toBe(number)
})

it.each([['2026-06-17', 0], ['2026-06-18', 1], ['2026-06-19 08:00:00', 2], ['2026-06-10', -7]])('counts the days until %s', (start, days) => {
  expect(daysUntil(start)).toBe(days)
})
