/*
 * Checks how readings fall into the slots of a day, week, month or year. The readings are numbered
 * by their place in the list, so what `filled` returns shows which reading a slot kept and which
 * were replaced or dropped, while `extent` shows the axis itself.
 */
import type { ChartSlot } from './monitorSlots'
import dayjs from 'dayjs'
import { afterEach, describe, expect, it, vi } from 'vitest'
import { PeriodType } from './metricCodes'
import { bucketByPeriod, bucketDayByInterval, bucketMonthByDay, bucketWeekByDay, bucketYearByMonth, HOURLY } from './monitorSlots'

/** The readings count 1, 2, 3 … */
const readingsAt = (...times: string[]) => times.map((time, index) => ({ time: dayjs(time).unix(), value: index + 1 }))
const filled = (slots: ChartSlot[]) => Object.fromEntries(slots.filter(slot => !Number.isNaN(slot.value)).map(slot => [slot.time, slot.value]))
const extent = (slots: ChartSlot[]) => [slots.length, slots[0].time, slots.at(-1)!.time]

// One test fixes the clock, and without this the fixed time would stay for the tests after it.
afterEach(() => void vi.useRealTimers())

describe('a day', () => {
  it('follows the minutes of its first reading, and gives a tie to the earlier slot', () => {
    // The first reading puts the grid at 00:07. 10:12 lies 60.5 steps on and goes to slot 60;
    // 10:13 goes to slot 61, where 10:20 replaces it. 00:02, at -0.5 steps, still gets slot 0, but
    // 00:01 and the next day find no slot.
    const slots = bucketDayByInterval(readingsAt('2024-03-05 08:37', '2024-03-05 10:12', '2024-03-05 10:13', '2024-03-05 10:20', '2024-03-05 00:02', '2024-03-05 00:01', '2024-03-06 08:00'))
    expect(extent(slots)).toEqual([144, '00:07', '23:57'])
    expect(filled(slots)).toEqual({ '00:07': 5, '08:37': 1, '10:07': 2, '10:17': 4 })
  })

  it('has 24 hourly slots', () => {
    const slots = bucketDayByInterval(readingsAt('2024-03-05 09:37'), 'value', HOURLY)
    expect(extent(slots)).toEqual([24, '00:07', '23:07'])
    expect(filled(slots)).toEqual({ '09:07': 1 })
  })

  it('ends now when it is today', () => {
    // From 00:07 to 09:06 is 53.9 steps, so slots 0 to 53 exist and the last is 08:57.
    vi.setSystemTime(dayjs('2024-03-05 09:06').toDate())
    expect(extent(bucketDayByInterval(readingsAt('2024-03-05 08:37')))).toEqual([54, '00:07', '08:57'])
  })

  it('takes milliseconds, and the fields of a picker', () => {
    const readings = [{ time: dayjs('2024-03-05 00:10').valueOf(), highDbp: 128, lowDbp: 85 }]
    expect(bucketDayByInterval(readings, ({ highDbp, lowDbp }) => ({ highDbp, lowDbp }))[1]).toMatchObject({ time: '00:10', highDbp: 128, lowDbp: 85 })
  })
})

describe('the longer periods', () => {
  it('count a Sunday to the week before it', () => {
    // List order decides, not the time of day: 07:00 stands later in the list and replaces 08:00.
    const slots = bucketWeekByDay(readingsAt('2026-01-04 20:00', '2025-12-29 08:00', '2025-12-29 07:00', '2026-01-05 08:00'))
    expect(extent(slots)).toEqual([7, '12-29', '01-04'])
    expect(filled(slots)).toEqual({ '01-04': 1, '12-29': 3 })
  })

  it('give a month its own days', () => {
    const slots = bucketMonthByDay(readingsAt('2024-02-09 08:00', '2024-03-10 08:00', '2023-02-11 08:00'))
    expect(extent(slots)).toEqual([29, '1日', '29日'])
    expect(filled(slots)).toEqual({ '9日': 1 })
  })

  it('give a year twelve months', () => {
    const slots = bucketYearByMonth(readingsAt('2024-02-09 08:00', '2024-12-31 23:59', '2025-01-01 00:00'))
    expect(extent(slots)).toEqual([12, '1月', '12月'])
    expect(filled(slots)).toEqual({ '2月': 1, '12月': 2 })
  })
})

// A year lays out twelve starts even from a NaN time; they are invalid dates, which the bucketing
// filters out.
it.each([PeriodType.Day, PeriodType.Week, PeriodType.Month, PeriodType.Year])('gives period %i no slots without a reading that says when it is', (type) => {
  for (const readings of [[], null, [{ time: Number.NaN }]])
    expect(bucketByPeriod(type, readings)).toEqual([])
})
