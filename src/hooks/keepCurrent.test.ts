import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { getDefaultReportQueryDate } from '@/domain/reports/reportPeriods'
import { followCalendar, today } from '@/utils/DateUtils'
import { mountPage } from '~tests/unit/page'
import { keepCurrent } from './keepCurrent'

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 5, 30, 23, 59, 45) })
  followCalendar()
})

/** A view of a day, one of a month, and one of a report, whose day begins at eleven. */
function mountViews() {
  return mountPage(() => [() => today.value, () => today.value.slice(0, 7), getDefaultReportQueryDate].map((current) => {
    const shown = ref(current())
    keepCurrent(shown, current)
    return shown
  })).state
}

it('moves the views on at midnight and at eleven, but not one whose user has chosen another day', async () => {
  const [day, month, report] = mountViews()
  const [chosenDay] = mountViews()
  chosenDay.value = '2026-06-12'
  const shown = () => [day, month, report, chosenDay].map(({ value }) => value)
  expect(shown()).toEqual(['2026-06-30', '2026-06', '2026-06-30', '2026-06-12'])

  await vi.advanceTimersByTimeAsync(20_000)
  expect(shown()).toEqual(['2026-07-01', '2026-07', '2026-06-30', '2026-06-12'])
  await vi.advanceTimersByTimeAsync(11 * 3_600_000)
  expect(shown()).toEqual(['2026-07-01', '2026-07', '2026-07-01', '2026-06-12'])
})

it('has moved on when the app is shown again after a night in which its timers slept', async () => {
  const [day] = mountViews()
  vi.setSystemTime(new Date(2026, 6, 2, 8))
  followCalendar()
  await nextTick()
  expect(day.value).toBe('2026-07-02')
})
