/*
 * Checks which two periods are compared by default, what a new choice does to the pair, and what a
 * picker may offer. Defaults and the offer for the chosen side depend on the current day, so tests
 * set the clock first where that matters. The offer for the compared side depends on the chosen
 * period alone.
 */
import { expect, it, vi } from 'vitest'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { defaultPeriods, offerFor, withPeriod } from './comparePeriods'

const { Day, Week, Month, Year } = PeriodType

/**
 * Without a zone suffix the string is read as local time, so the day is the same wherever the
 * tests run.
 */
function onDay(day: string) {
  vi.useFakeTimers()
  vi.setSystemTime(new Date(`${day}T10:00:00`))
}

/**
 * Only weeks and years are offered as a list; days and months get limits instead.
 */
const startsOf = (offer: ReturnType<typeof offerFor>) => offer.list!.map(period => period.start)

// 9 March 2025 is a Sunday, and the week ending on that day already counts. From 31 March the
// month steps back to February, although February has no 31st.
it.each([
  ['2025-03-01', Day, ['2025-02-28', '', '2025-02-27', '']],
  ['2025-03-09', Week, ['2025-03-03', '2025-03-09', '2025-02-24', '2025-03-02']],
  ['2025-03-10', Week, ['2025-03-03', '2025-03-09', '2025-02-24', '2025-03-02']],
  ['2025-03-31', Month, ['2025-02', '', '2025-01', '']],
  ['2025-01-01', Year, ['2025', '', '2024', '']],
])('on %s starts periods of type %i on %j', (today, type, [date, endDate, compareDate, compareEndDate]) => {
  onDay(today)
  expect(defaultPeriods(type)).toEqual({ type, date, endDate, compareDate, compareEndDate })
})

it('offers only earlier periods to compare with, and a new choice replaces the compared one', () => {
  const periods = withPeriod(defaultPeriods(Day), 'chosen', '2025-03-10')
  expect(offerFor(periods, 'compared')).toEqual({ min: '1900-02-01', max: '2025-03-09' })
  const apart = withPeriod(periods, 'compared', '2024-03-10')
  expect(apart).toMatchObject({ date: '2025-03-10', compareDate: '2024-03-10' })
  // Choosing a new date discards the compared day picked by hand and returns to the day before.
  expect(withPeriod(apart, 'chosen', '2025-03-01').compareDate).toBe('2025-02-28')
  expect(offerFor(withPeriod(defaultPeriods(Month), 'chosen', '2025-01'), 'compared')).toMatchObject({ max: '2024-12' })
})

it('compares the oldest week on offer with the one before it', () => {
  onDay('2025-03-12')
  const weeks = startsOf(offerFor(defaultPeriods(Week), 'chosen'))
  expect([weeks.length, weeks[0]]).toEqual([101, '2025-03-03'])
  // Index 100 lies 100 weeks before 3 March 2025. Its predecessor is not in that list, so the
  // compared offer must count back from the chosen week.
  const periods = withPeriod(defaultPeriods(Week), 'chosen', weeks[100])
  expect(periods).toMatchObject({ date: '2023-04-03', endDate: '2023-04-09', compareDate: '2023-03-27', compareEndDate: '2023-04-02' })
  expect(startsOf(offerFor(periods, 'compared'))[0]).toBe('2023-03-27')
})

it('lists the earlier years down to 1970', () => {
  const earlierThan = (year: string) => startsOf(offerFor(withPeriod(defaultPeriods(Year), 'chosen', year), 'compared'))
  expect(earlierThan('1972')).toEqual(['1971', '1970'])
  expect(earlierThan('1970')).toEqual([])
})

it('offers the new yesterday after midnight', () => {
  onDay('2025-03-12')
  const periods = defaultPeriods(Day)
  onDay('2025-03-13')
  expect(offerFor(periods, 'chosen')).toMatchObject({ max: '2025-03-12' })
})
