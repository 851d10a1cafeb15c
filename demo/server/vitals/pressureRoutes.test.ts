/*
 * Asks for the pressure of a day, week, month and year with the dates that the app's own period
 * chooser produces, and checks that the answers agree with one another. A second test covers
 * people outside the family.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { periodTypes } from '@/domain/vitals/metricCodes'
import { periodDetail } from '@/package-health/pages/health-monitor/components/useDateTimeChoose'
import { signInAs } from '~tests/unit/session'
import { FATHER, MOTHER, UNCLE } from '../data/people'

beforeEach(() => {
  // Months count from 0 here, so this is 18 March 2026 at 15:00 local time.
  vi.setSystemTime(new Date(2026, 2, 18, 15))
  signInAs(FATHER)
})

async function pressureOf(userId: number, ...period: Parameters<typeof periodDetail>) {
  const { type, startDate, endDate } = periodDetail(...period)
  return (await ApiModel.health.GetPressureData({ userId, startTime: startDate, endTime: endDate, timeType: periodTypes[type] })).data
}

it('tells the same of a day, a week and a month in each period that holds it', async () => {
  const [day, week, month, year] = await Promise.all((['day', 'week', 'month', 'year'] as const).map(kind => pressureOf(MOTHER, kind, '2026-02-24')))
  // A day has 24 × 6 = 144 steps of ten minutes, and February 2026 has 28 days.
  expect([day.points, week.series, month.series, year.series].map(entries => entries?.length)).toEqual([144, 7, 28, 12])
  // 24 February 2026 is a Tuesday: index 1 of a week that starts on Monday, and index 23 of its
  // month.
  expect([week.series![1].average, month.series![23].average]).toEqual([day.averageValue, day.averageValue])
  expect(year.series![1].average).toBe(month.averageValue)
  // The sum shows that each reading falls into exactly one level.
  expect(week.statistics!.levelStats!.reduce((sum, { count }) => sum + Number(count), 0)).toBe(7 * 144)
  expect((await pressureOf(MOTHER, 'week', '2026-03-03')).compare!.previousAverage).toBe(week.compare!.currentAverage)
  expect((await pressureOf(MOTHER, 'year', '2025-06-01')).compare!.compareStatusCode).toBe(4)
})

it('refuses someone who is not of the family', async () => {
  await expect(pressureOf(UNCLE, 'day', '2026-03-18')).rejects.toBeDefined()
  await expect(ApiModel.health.GetHrvData({ familyUserId: UNCLE, date: '2026-03-18' })).rejects.toBeDefined()
})
