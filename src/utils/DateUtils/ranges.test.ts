/*
 * Fixes where weeks and spans begin and end, and the exact wording of their texts, including the
 * blanks around 至. The clock is set wherever a function starts from the present day.
 */
import { expect, it, vi } from 'vitest'
import { dateHelper, getLastWeekRange, getWeekBeforeLastRange, getWeekBounds, getWeekOptions, getWeekRangesBefore } from '.'

const [MONDAY, WEDNESDAY, SUNDAY] = ['2024-03-04', '2024-03-06', '2024-03-10']

it.each([MONDAY, WEDNESDAY, SUNDAY])('counts %s into the week from Monday to Sunday', (day) => {
  vi.setSystemTime(`${day}T07:00+08:00`)
  const { startOfWeek, endOfWeek } = getWeekBounds(day)

  // Sunday is day 0 in dayjs, yet (0 + 6) % 7 takes it back six days to Monday the 4th, not on to
  // a new week.
  expect([+startOfWeek, +endOfWeek]).toEqual([Date.parse('2024-03-04T00:00+08:00'), Date.parse('2024-03-10T23:59:59.999+08:00')])
  expect(getWeekOptions(day, 2)).toEqual([
    { text: '2024-03-04 至 2024-03-10', value: ['2024-03-04', '2024-03-10'] },
    { text: '2024-02-26 至 2024-03-03', value: ['2024-02-26', '2024-03-03'] },
  ])
  // Passing undefined selects the default, the present moment. The pattern shapes `rangeText` but
  // not the two dates.
  expect(dateHelper.getPreviousTwoWeekDates(undefined, 'MM.DD')).toEqual({ startDate: '2024-02-26', endDate: '2024-03-03', rangeText: '02.26至03.03' })
})

it.each([
  [MONDAY, ['2024-02-26至2024-03-03', '2024-02-19至2024-02-25']],
  [SUNDAY, ['2024-03-04至2024-03-10', '2024-02-26至2024-03-03']],
])('ends the last complete week on the latest Sunday, seen from %s', (day, ranges) => {
  // Going to day 0 lands on Sunday the 3rd from Monday the 4th, but stays put on Sunday the 10th.
  expect(getWeekRangesBefore(day, 2)).toEqual(ranges)
  vi.setSystemTime(`${day}T07:00+08:00`)
  expect([getLastWeekRange(), getWeekBeforeLastRange()]).toEqual(ranges)
})

it('writes the spans that end today, across the end of February', () => {
  vi.setSystemTime('2024-03-01T07:05+08:00')
  // Today counts as one of the seven, so the start lies six days back.
  expect(dateHelper.getTodayForSevenDays()).toBe('2024-02-24至2024-03-01')
  expect(dateHelper.getTodayForThirtyDays()).toBe('2024-02-01至2024-03-01')
  expect(dateHelper.getTodayAndYesterDayTime()).toBe('02-29 07:05 - 03-01 07:05')
  // The hour is set to 11 and the minutes are dropped, so 11:05 gives 11:00.
  expect(dateHelper.getTimeAndTimeYeasterDayRang('2024-03-01 11:05:00')).toBe('02-29 11:00 至 03-01 11:00')
})
