import { expect, it, vi } from 'vitest'
import { currentPeriod, listedPeriods, periodFrom, periodText } from './trendPeriods'

it('starts each kind on the period that ends today, and gives only a week an end', () => {
  vi.setSystemTime(new Date(2024, 4, 15, 9))
  const periods = (['day', 'week', 'month', 'year'] as const).map(currentPeriod)
  expect(periods.map(periodText)).toEqual(['2024-05-15', '2024-05-09至2024-05-15', '2024-05', '2024'])
  expect(periods.map(period => period.endDate)).toEqual(['', '2024-05-15', '', ''])
})

it.each([[15, '2024-05-06至2024-05-12'], [19, '2024-05-13至2024-05-19']])('on %i May lists the weeks from %s back', (day, text) => {
  vi.setSystemTime(new Date(2024, 4, day))
  const weeks = listedPeriods('week')!
  expect([weeks.length, weeks[0].text, periodText(periodFrom('week', weeks[0].start))]).toEqual([101, text, text])
})
