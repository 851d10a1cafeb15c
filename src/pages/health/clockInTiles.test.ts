/*
 * Checks how a clock-in entry becomes a tile, for the kinds that the code treats apart: readings,
 * counts, sleep and entries that are only ticked off. Each case changes a few fields of one plain
 * entry and names only the tile fields that matter to it, as toMatchObject ignores the rest.
 */
import type { ClockInTile } from './clockInTiles'
import type { HealthManageItem } from '@/domain/clockIn/clockIn'
import { expect, it } from 'vitest'
import { formatNow } from '@/utils/DateUtils'
import { clockInTileOf, hidesUnit } from './clockInTiles'

const time = new Date(2026, 2, 9, 8).getTime() / 1000
/**
 * The value '0' means that nothing was measured, so a case that gives no value is one without a
 * reading.
 */
const tileOf = (fields: Partial<HealthManageItem>) => clockInTileOf({ type: 1, name: '', value: '0', time, times: 0, status: 1, ...fields })

// Sleep's value is in minutes, 450 making 7 hours 30, and its `times` holds the score. Weight is
// rounded to two decimals, 63.456 to 63.46. Bowel cleansing shows its count of 2 and not its value
// of 9.
it.each<[string, Partial<HealthManageItem>, Partial<ClockInTile>]>([
  ['glucose', { type: 1, value: '5.6' }, { pageType: 1, unit: 'mmol/L', itemValue: '5.6', showStatuImg: true, bgImg: 'bg_health_clock_in.png', timeFormat: '2026-03-09' }],
  ['no blood pressure', { type: 2, value: '0/0', status: 0 }, { itemValue: '--/--', showStatuImg: false, bgImg: 'bg_health_dbp.png' }],
  ['weight', { type: 3, value: '63.456' }, { itemValue: '63.46', showStatuImg: false }],
  ['no weight', { type: 3 }, { itemValue: '--' }],
  ['water', { type: 19, value: '750', times: 3 }, { clockedMainText: '750', unit: '3次', showKcalUnit: false }],
  ['exercise', { type: 20, value: '180' }, { clockedMainText: '180', unit: '已消耗', showKcalUnit: true }],
  ['sleep', { type: 18, value: '450', times: 82 }, { hours: 7, minutes: 30, unit: '评分:82分', itemValue: '' }],
  ['no sleep', { type: 18 }, { hours: '--', minutes: '--' }],
  ['nutrients', { type: 21, value: '2' }, { clockedMainText: '已打卡', itemValue: '' }],
  ['bowel cleansing', { type: 23, value: '9', times: 2 }, { clockedMainText: 2, unit: '次' }],
  ['a kind of the user\'s own', { type: 101, status: 0 }, { isCustomType: true, clockedMainText: '已打卡', unit: '', pageType: 0, bgImg: 'bg_health_customer.png' }],
])('makes a tile of %s', (_, fields, tile) => {
  expect(tileOf(fields)).toMatchObject(tile)
})

it('dates an entry without a time today', () => {
  expect(tileOf({ time: null }).timeFormat).toBe(formatNow('YYYY-MM-DD'))
})

// In turn: a night with score 0, a night with 82, glucose, and nutrients, which hide their unit
// even with a count of 2.
it('hides the score of a night that has none, and the nutrients\' second "已打卡"', () => {
  expect([{ type: 18 }, { type: 18, times: 82 }, { type: 1 }, { type: 21, times: 2 }].map(tileOf).map(hidesUnit)).toEqual([true, false, false, true])
})
