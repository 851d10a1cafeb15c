/*
 * Checks the axis labels, the opening window and the tooltips of the HRV curve.
 */
import { expect, it } from 'vitest'
import { lineChartOption, stepTooltip, timeAxis } from './lineChart'

/**
 * One label for every ten minutes, from 00:00 to 23:50; step 49 is 08:10.
 */
const xData = Array.from({ length: 144 }, (_, step) => `${String(Math.floor(step / 6)).padStart(2, '0')}:${step % 6}0`)

it.each([
  [0, 143, '00:00 06:00 12:00 18:00 23:59'],
  [0, 49, '00:00 02:00 04:10 06:10 08:10'],
  [108, 143, '18:00 19:30 21:00 22:20 23:59'],
  [137, 143, '22:50 23:00 23:10 23:20 23:30 23:40 23:50'],
])('labels the steps %i to %i with %s', (startValue, endValue, labels) => {
  const { formatter } = timeAxis({ xData }, { startValue, endValue }).axisLabel
  // Slicing makes map count from 0 at the left edge of the window, as the formatter expects.
  expect(xData.slice(startValue, endValue + 1).map(formatter).filter(Boolean).join(' ')).toBe(labels)
})

// 36 of 144 points open at 108; 0 and 200 both show the whole day.
it.each([[0, 0], [36, 108], [200, 0]])('told to show %i points, opens from point %i on', (count, startValue) => {
  expect(lineChartOption({ xData }, count).dataZoom).toMatchObject({ startValue, endValue: 143 })
})

it('tells the value and the span of a step, also across midnight, and nothing of a gap', () => {
  // The 0 is a real value and gets a tooltip; only null is a gap.
  const data = { xData: ['23:30', '23:40', '23:50'], yData: [{ value: null }, { value: 0 }, { value: 42, status: '正常' }], unit: 'ms' }
  expect([0, 1, 2].map(index => stepTooltip(data, index))).toEqual(['', '0ms\n23:40至23:50', '42ms 正常\n23:50至00:00'])
})
