/*
 * Checks the finished chart option: the window it opens on, the tooltip's text, the axis and the
 * band.
 */
import { expect, it } from 'vitest'
import { tooltipAt } from '~tests/unit/tooltip'
import { sleepChartOption } from './sleepChartOption'

const chartOf = (values: (number | string | null)[]) => ({ xData: values.map((_, hour) => `${hour}:00`), data: values.map(value => ({ value, unit: '次/分', status: '正常' })) })

// 24 empty slots open on the last seven, 17 to 23. With the last value at 20 the window is 14 to
// 20, as the zeros after it don't count. Three values start at 0, and the window runs past them.
it.each([
  ['no value', Array.from<null>({ length: 24 }).fill(null), 17],
  ['the last value at 20:00', Array.from({ length: 24 }, (_, hour) => hour <= 20 ? 60 : 0), 14],
  ['three values', [60, 61, 62], 0],
])('opens on seven slots: %s', (_, values, startValue) => {
  expect(sleepChartOption({ chartData: chartOf(values) }).dataZoom).toMatchObject({ startValue, endValue: startValue + 6, zoomLock: true })
})

it('tells a value or its time with the grade, and nothing of a gap', () => {
  const chartData = chartOf(['62', '-', 1485])
  chartData.data[2] = { value: 1485, unit: '', status: '偏晚', displayTime: '00:45' } as typeof chartData.data[number]
  const option = sleepChartOption({ chartData })
  expect([0, 1, 2].map(index => tooltipAt(option, index))).toEqual(['62次/分  正常\n0:00', '', '00:45  偏晚\n2:00'])
})

it('spaces its ticks evenly, and draws no band that is upside down', () => {
  // Five ticks by default leave four gaps: (195 - 20) / 4 = 43.75.
  const option = sleepChartOption({ yAxisMin: 20, yAxisMax: 195, referenceBand: { min: 100, max: 50 } })
  expect(option).toMatchObject({ yAxis: { min: 20, max: 195, interval: 43.75 } })
  expect(option.series).not.toHaveProperty('markArea')
})
