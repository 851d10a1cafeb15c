import { expect, it } from 'vitest'
import { clockText, weekText, windowObjection } from './timesOfDay'

it.each([
  [[0, 0, 0, 0, 0, 0, 0], '仅一次'],
  [[1, 1, 1, 1, 1, 1, 1], '每天'],
  [[1, 0, 0, 1, 0, 1, 0], '周日 周三 周五'],
])('calls the days %j "%s"', (days, text) => {
  expect(weekText(days)).toBe(text)
})

it('refuses an empty span, and one over midnight', () => {
  const spans = [['08:05', '08:30'], [clockText(9, '5'), '10:00'], ['08:00', '08:00'], ['22:00', '08:00']]
  expect(spans.map(([start, end]) => !windowObjection(start, end))).toEqual([true, true, false, false])
})
