/*
 * Checks the bar chart of abnormal readings: its series, the rounding of its axis, the places in
 * view and the tooltip. `optionOf` runs both steps, from readings to data and from data to the
 * chart's option.
 */
import { expect, it } from 'vitest'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { getTimeStamp } from '@/utils/DateUtils'
import { tooltipAt } from '~tests/unit/tooltip'
import { exceptionChartData, exceptionChartOption } from './exceptionBars'

const time = getTimeStamp('2025-05-12 08:30')
const optionOf = (points: object[], type: VitalSignType) => exceptionChartOption(exceptionChartData(points.map(point => ({ time, ...point })), type), type)

it('splits blood pressure into two bars, and joins them again in the tooltip', () => {
  const option = optionOf([{ values: '150/95' }, { value: '162/' }, { values: '<b>/</b>' }], VitalSignType.BloodPressure)

  // The highest value, 162, needs steps of at least 32.4, which round up to 40 and end the axis at
  // 200.
  expect(option).toMatchObject({ series: [{ data: [150, 162, null] }, { data: [95, null, null] }], yAxis: { min: 0, max: 200, interval: 40 } })
  // Place 6 has no reading; it is one of the blanks that fill the chart up to seven.
  expect([0, 1, 2, 6].map(index => tooltipAt(option, index))).toEqual(['150/95mmHg\n08:30 05-12', '162mmHg\n08:30 05-12', '', ''])
})

// The window ends at the last positive value: place 9 for ten values, place 8 if the tenth is 0.
// Without a positive value it shows the latest seven.
it.each([
  ['ten values', [1, 1, 1, 1, 1, 1, 1, 1, 1, 1], 3],
  ['ten that end in 0', [1, 1, 1, 1, 1, 1, 1, 1, 1, 0], 2],
  ['eight without a positive one', [0, 0, 0, 0, 0, 0, 0, 0], 1],
  ['three', [1, 1, 1], 0],
])('shows seven places of %s', (_, values, startValue) => {
  expect(optionOf(values.map(value => ({ value })), VitalSignType.BloodFat))
    .toMatchObject({ dataZoom: { startValue, endValue: startValue + 6 }, xAxis: { data: { length: Math.max(7, values.length) } } })
})

// A zooming chart gets no blank places. Up to seven readings are all in view, while eight open on
// the last six.
it.each([[3, 0], [7, 0], [8, 2]])('opens a zooming chart of %i readings at place %i', (count, startValue) => {
  const chartData = exceptionChartData(Array.from({ length: count }, () => ({ time, values: 9 })), VitalSignType.Glucose)
  const option = exceptionChartOption(chartData, VitalSignType.Glucose, true)

  expect(option).toMatchObject({ dataZoom: { startValue, endValue: count - 1 }, xAxis: { data: { length: count } } })
  expect(option.dataZoom).not.toHaveProperty('zoomLock')
})
