/*
 * Checks the renewal week against a fixed clock, and the wording of a period.
 */
import { expect, it } from 'vitest'
import { isRewen, periodTime } from './serviceCards'

it('offers the renewal of a card from a week before its end', () => {
  const now = Date.UTC(2026, 5, 17, 7)
  // The hour is dropped: from 07:00 on the 17th to midnight of the 25th is 7 days 17 hours,
  // rounded up to 8, so too early. The 24th gives 7.
  expect(['2026-06-25 23:00:00', '2026-06-24 00:00:00', '2026-06-01', '2027-06-01 08:00:00'].map(end => isRewen(end, now))).toEqual([false, true, true, false])
  expect(periodTime({ startTime: '2026-06-17 10:20:00', expireTime: '2027-06-16' })).toBe('2026-06-17 ~2027-06-16')
})
