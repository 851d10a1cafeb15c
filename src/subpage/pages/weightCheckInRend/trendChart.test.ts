/*
 * Checks the axis range, the labels of each period and the handling of gaps in the weight trend
 * chart. `chartOf` builds an answer from pairs of time and value, without the period's minimum and
 * maximum.
 */
import { expect, it } from 'vitest'
import { WeightTrendPeriod } from '@/domain/scale/weightTrend'
import { chartDataOf, trendAxisRange, trendOption } from './trendChart'

function chartOf(type: WeightTrendPeriod, points: [time: string | number, dataValue: number | null][], weightType = 1) {
  return chartDataOf({ model: points.map(([time, dataValue]) => ({ time, dataValue })), value: null }, { id: '', type, date: '', weightType })
}

// For 50 and 80 the room of 1 gives 49 and 81. The 32 between them need steps of 7, so the axis
// ends at 49 + 35 = 84.
it.each([
  [60.5, 62.3, [60, 65, 1]],
  [50, 80, [49, 84, 7]],
  [0, 0, [0, 5, 1]],
  [0.1, 3.9, [0, 10, 2]],
])('puts %d to %d on the axis %j', (min, max, axis) => {
  expect(Object.values(trendAxisRange(min, max))).toEqual(axis)
})

it.each([
  [WeightTrendPeriod.Recent, new Date(2026, 2, 8, 7, 5).getTime() / 1000, '03-08\n07:05'],
  [WeightTrendPeriod.Week, '2026-03-08', '周日'],
  [WeightTrendPeriod.Month, '2026-03-08', '03-08'],
  [WeightTrendPeriod.Month, '2026-03', ''],
  [WeightTrendPeriod.Year, '2026-03', '3月'],
])('in period %i labels %s as %j', (type, time, label) => {
  expect(chartOf(type, [[time, 60]])!.xData).toEqual([label])
})

// Type 3 selects the third metric, which is in percent. The null of February becomes the gap with
// the empty tooltip.
it('has a tooltip in the metric\'s unit, none for a gap, and no chart of gaps alone', () => {
  const { tooltip } = trendOption(chartOf(WeightTrendPeriod.Year, [['2026-01', 23.4], ['2026-02', null]], 3)!) as { tooltip: { formatter: (point: object) => string } }
  expect([0, 1].map(dataIndex => tooltip.formatter({ dataIndex, marker: '●' }))).toEqual(['1月\n●  23.40%', ''])
  expect(chartOf(WeightTrendPeriod.Year, [['2026-01', null]])).toBeUndefined()
})
