import { expect, it, vi } from 'vitest'
import { lunarDayName } from './lunarDayName'
import { buildMonths } from './months'

const openDays = (range: Parameters<typeof buildMonths>[0]) => buildMonths(range).flatMap(({ dates }) => dates).filter(({ disabled }) => !disabled).map(({ time }) => time)

it('shows whole months, of which only the range can be chosen', () => {
  const range = { first: '2024-05-10', last: '2024-06-05' }
  expect(buildMonths(range).map(({ month, dates }) => [month, dates.length, dates[0].day])).toEqual([['2024年5月', 31, 3], ['2024年6月', 30, 6]])
  expect([openDays(range)[0], openDays(range).at(-1), openDays(range).length]).toEqual(['2024-05-10', '2024-06-05', 27])
  expect(buildMonths({ first: '2024-06-05', last: '2024-05-10' })).toEqual([])
})

it('opens only the allowed weekdays', () => {
  expect(openDays({ first: '2026-06-17', last: '2026-06-24', weekdays: [0, 1] })).toEqual(['2026-06-21', '2026-06-22'])
})

it('names the next three days, and the others by the moon', () => {
  vi.useFakeTimers({ now: new Date(2026, 1, 15, 0, 30), toFake: ['Date'] })
  const [february] = buildMonths({ first: '2026-02-15', last: '2026-02-20' }, lunarDayName)
  expect(february.dates.slice(13, 20).map(({ lunar }) => lunar)).toEqual(['廿七', '今天', '明天', '后天', '初二', '初三', '初四'])
  expect([lunarDayName('2026-02-17'), lunarDayName('2025-07-25')]).toEqual(['正月', '闰六月'])
})
