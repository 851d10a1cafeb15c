/*
 * Checks the chart option for lines and bars: the value axis, the stretch of categories shown at
 * first, the series drawn and the tooltip texts. The cases call seriesOption without mocking its
 * helpers, so they also pin how the axis is rounded and where the window opens.
 */
import { expect, it } from 'vitest'
import { tooltipAt } from '~tests/unit/tooltip'
import { seriesOption } from './seriesOption'

// In each row max is min plus the interval times the steps of the kind, five for a line and four
// for a bar: 59 + 5 × 9 = 104, but 59 + 4 × 11 = 103.
it.each([
  ['line', 60, 100, { min: 59, max: 104, interval: 9 }],
  ['bar', 60, 100, { min: 59, max: 103, interval: 11 }],
  ['line', 36.2, 37.5, { min: 36, max: 41, interval: 1 }],
  ['line', 3.9, 7.8, { min: 3.7, max: 8.7, interval: 1 }],
  ['bar', 0.5, 2, { min: 0.3, max: 4.3, interval: 1 }],
  ['bar', 0, 0, { min: 0, max: 4, interval: 1 }],
] as const)('widens the axis of a %s from %s and %s', (kind, min, max, axis) => {
  expect(seriesOption(kind, { min, max }).yAxis).toMatchObject(axis)
})

// Seven categories are shown whole, 0 to 6. Of eight or ten only the last six are, 2 to 7 and 4 to
// 9.
it.each([[7, 0], [8, 2], [10, 4]])('opens %i categories at index %i', (count, startValue) => {
  expect(seriesOption('line', { xData: Array.from({ length: count }, String) }).dataZoom).toMatchObject({ startValue, endValue: count - 1 })
})

// The window of six ends at the last value: index 7 gives 2 to 7, while index 1 would begin below
// zero and is held at 0. The compared list counts only when the chosen one has no value.
it.each([
  ['the last value of the chosen period', [1, 7], [11], 2],
  ['its first six slots when the values end sooner', [1], [11], 0],
  ['the end when there is a value', [1, 11], [3], 6],
  ['the compared period when the chosen one is empty', [], [2, 8], 3],
])('opens a year on %s', (_, chosen: number[], compared, startValue) => {
  const months = (valued: number[]) => Array.from({ length: 12 }, (_, month) => valued.includes(month) ? 70 : Number.NaN)
  const option = seriesOption('bar', { xData: months([]).map(String), seriesData: months(chosen), seriesCompareData: months(compared) })
  expect(option.dataZoom).toMatchObject({ startValue, endValue: startValue + 5 })
})

it('draws a compared series without a main one as bars only', () => {
  const data = { xData: ['周一'], seriesData: [], seriesCompareData: [70] }
  expect(seriesOption('line', data).series).toMatchObject([{ data: [] }])
  expect(seriesOption('bar', data).series).toMatchObject([{ data: [] }, { data: [70] }])
})

it('tells of the series that have a value, each under its own dot', () => {
  // NaN, the text 'null' and an empty text all count as no value, and the line break in a category
  // becomes a space in the tooltip.
  const data = { xData: ['03-04\n08:00', '周二', '周三'], seriesData: [36.8, Number.NaN, 'null'], seriesCompareData: [36.6, 36.5, ''], unitType: 4 }
  expect([0, 1, 2].map(index => tooltipAt(seriesOption('line', data), index))).toEqual(['03-04 08:00\n①  36.8℃\n②  36.6℃', '周二\n②  36.5℃', ''])
  expect(tooltipAt(seriesOption('bar', data), 2)).toBe('周三')
})
