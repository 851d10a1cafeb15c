/*
 * Checks the grades and calendar of a month against a fixed today.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { buildMonthCalendar, gradeMonthEvaluations } from './sleepMonth'

// Days after today are not graded, so the counts below hold only with the clock set to 10 July.
beforeEach(() => void vi.setSystemTime(new Date(2025, 6, 10, 12)))

const rowsOf = ({ gradeRows }: ReturnType<typeof gradeMonthEvaluations>) => gradeRows.map(({ name, count, share }) => `${name} ${count} ${share}`)

// The shares are of the ten days so far. The first row starts on Monday 30 June, hence the leading
// false; the last is 11 July.
it('grades the current month up to today', () => {
  const graded = gradeMonthEvaluations('2025-07', [90.1, 90, 80, 59.5].map((value, index) => ({ date: `2025-07-0${index + 1}`, value })))
  expect(rowsOf(graded)).toEqual(['优质 1 10.0%', '良好 2 20.0%', '一般 0 0.0%', '差 1 10.0%', '无数据 6 60.0%'])
  expect(buildMonthCalendar('2025-07', graded.grades).flat().slice(0, 12).map(day => day.isInRange && day.statusvalue))
    .toEqual([false, 'excellent', 'good', 'good', 'poor', 'nodata', 'nodata', 'nodata', 'nodata', 'nodata', 'nodata', false])
})

it('counts every day of a past month without scores', () => {
  expect(rowsOf(gradeMonthEvaluations('2025-02', null)).slice(3)).toEqual(['差 0 0.0%', '无数据 28 100.0%'])
})
