/*
 * Checks the blood pressure range chart from line data to option: grades, tooltip, axis and
 * opening window. `barsOf` gives each systolic value a diastolic one of 85 unless told otherwise.
 */
import { expect, it } from 'vitest'
import { tooltipAt } from '~tests/unit/tooltip'
import { rangeChartOf, rangeOption } from './rangeOption'

function barsOf(systolic: number[], bounds = { min: 50, max: 160 }, diastolic = systolic.map(() => 85)) {
  return rangeChartOf({ xData: systolic.map((_, index) => `05-1${index}`), seriesData: systolic, seriesCompareData: diastolic, unitType: 6, ...bounds })
}

it('grades a bar by both its values', () => {
  // The third bar is high through its diastolic 112 alone, since even a systolic 139 passes as
  // normal beside 85.
  const bars = barsOf([140, 139, 132, 89.5], undefined, [85, 85, 112, 85])
  expect(bars.seriesData.map(({ name, itemStyle }) => `${name}${itemStyle?.color}`)).toEqual(['1级高血压#FE473D', '正常#21E770', '3级高血压#FE473D', '低血压#2FAAFF'])
})

it('tells a reading with its grade, and nothing of a slot without one', () => {
  const option = rangeOption(barsOf([150, Number.NaN]))
  expect([tooltipAt(option, 0), tooltipAt(option, 1)]).toEqual(['150/85mmHg\n05-10  1级高血压', ''])
  // A slot without a reading keeps its place, filled with dashes, which the chart library takes
  // for no data.
  expect(option.series).toMatchObject([{ data: [{ value: [85, 150, 85, 150] }, { value: ['-', '-', '-', '-'] }] }])
})

// For 50 to 160 the axis starts at 49, and four steps of 29 reach 165. Seven bars all fit, while
// eight open at place 2.
it.each([
  [{ min: 50, max: 160 }, 7, { min: 49, max: 165, interval: 29 }, 0],
  [{ min: 0, max: 10 }, 8, { min: 0, max: 12, interval: 3 }, 2],
])('covers %j in four steps, and opens %i bars on the latest', (bounds, count, yAxis, startValue) => {
  expect(rangeOption(barsOf(Array.from({ length: count }, () => 120), bounds))).toMatchObject({ yAxis, dataZoom: { startValue } })
})
