/*
 * Checks both directions between values and texts: which inputs are read as dates, and how
 * patterns are filled. Most cases describe one local moment, `morning`, so that a difference in
 * the output points to the reading or the pattern. The forms with a time zone match it only at an
 * offset of +08:00.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { dateHelper, formatDateByIndex, formatDateTime, getWeekdayName, labelChartTimes, parseDateValue, subtractDate } from '.'

const morning = new Date(2024, 2, 5, 8, 7, 9)
const FULL = 'YYYY-MM-DD HH:mm:ss'

// Without this the crippled `Date` of a later test would leak into the tests after it.
afterEach(() => vi.unstubAllGlobals())

it('writes the numbered forms with a bare hour and all else in two digits', () => {
  expect(([0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12] as const).map(index => formatDateByIndex(morning, index)).join('|'))
    .toBe('2024-03-05|2024-03-05 8:07|2024-03-05 8:07:09|2024年03月05|2024年03月05 8:07|2024年03月05 8:07:09|2024-03|05|03|8:07|07|03-05|2024')
})

// Numbers below 1e12 count as seconds, so 1709597229 and 1709597229000 are the same instant. The
// last row is 19:07 on the day before at -05:00, which is 00:07 UTC.
it.each([
  morning,
  morning.getTime(),
  morning.getTime() / 1000,
  String(morning.getTime()),
  String(morning.getTime() / 1000),
  '2024-03-05 08:07:09',
  '2024/3/5 8:07:09',
  '2024-03-05T08:07:09',
  '2024-03-05T00:07:09.000Z',
  '2024-03-04T19:07:09-05:00',
])('reads %j as the same instant', (value) => {
  expect(formatDateTime(value, FULL)).toBe('2024-03-05 08:07:09')
})

it.each([undefined, null, '', {}, Number.NaN, '昨天', '0000-00-00 00:00:00', '2024-13-45'])('shows nothing for %j', (value) => {
  expect(formatDateTime(value)).toBe('')
  // The parser returns either NaN or an invalid `Date`; `Number` turns both into NaN.
  expect(Number(parseDateValue(value))).toBeNaN()
})

it('reads the usual texts as local time without the help of the phone, which on iOS would fail', () => {
  // Makes `new Date(text)` invalid while numbers and separate parts still work, so a text passes
  // only if dayjs takes it apart itself.
  vi.stubGlobal('Date', new Proxy(Date, {
    construct: (RealDate, args: [string]) => args.length === 1 && typeof args[0] === 'string' ? new RealDate(Number.NaN) : new RealDate(...args),
  }))

  expect(['2024-03', '2024-03-05', '2024-03-05 08:07', '2024-03-05 08:07:09.0'].map(text => formatDateTime(text, FULL)))
    .toEqual(['2024-03-01 00:00:00', '2024-03-05 00:00:00', '2024-03-05 08:07:00', '2024-03-05 08:07:09'])
  expect(subtractDate('2024-03-05 08:07:09', 1, 'day')).toBe('2024-03-04')
  expect(getWeekdayName('2024-03-10 08:07')).toBe('周日')
  expect(dateHelper.formatDate('2024-03-05 08:07')).toBe('03-05 08:07')
  expect(dateHelper.generateDatesByYearMonth(2024, 3, 'YYYY-MM-DD')).toBe('2024-03-01')
})

// A lower-case "mm" means months only beside a year or day and without "MM", "HH" or "ss"; hence
// "yyyy-mm-dd" gives 03 but "HH:mm" gives 07. In "Day" no whole token occurs, so the word
// survives.
it.each([
  ['yyyy-mm-dd', '2024-03-05'],
  ['mm月dd日', '03月05日'],
  ['yyyy-MM-dd hh:mm:SS', '2024-03-05 08:07:09'],
  ['DD HH:mm', '05 08:07'],
  ['HH:mm', '08:07'],
  ['mm', '07'],
  ['Day DD, DD', 'Day 05, 05'],
])('understands the loose pattern %s', (pattern, text) => {
  expect(formatDateTime(morning, pattern)).toBe(text)
})

it('formats a timestamp in milliseconds, filling each token once', () => {
  expect(dateHelper.formatTimestamp(String(morning.getTime()))).toBe('2024年03月05日')
  // The second "MM" stays as it is, because each token replaces its first occurrence alone.
  expect(dateHelper.formatTimestamp(morning, 'MM HH:mm:ss MM')).toBe('03 08:07:09 MM')
  expect(dateHelper.formatTimestamp('')).toBe('')
})

it('labels chart slots as months or else as days', () => {
  const slots = [{ time: '03', value: 72 }]
  expect([...labelChartTimes(slots, 'month'), ...labelChartTimes(slots, 'week')]).toEqual([{ time: '03月', value: 72 }, { time: '03日', value: 72 }])
})
