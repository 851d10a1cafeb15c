import { expect, it } from 'vitest'
import { tooltipAt } from '~tests/unit/tooltip'
import { vitalLineOption } from './vitalLineOption'

it.each([
  ['3', 30, '30 次/分\n02:10:00  呼吸过速'],
  [0, 72, '72 次/分\n02:10:00  正常'],
  [5, 40, '40 步\n02:10:00'],
  ['10', 0, '0'],
  [1, null, ''],
  [10, '', ''],
])('the tooltip of type %j at %j reads %j', (dataType, value, text) => {
  expect(tooltipAt(vitalLineOption({ xData: ['02:10:00'], seriesData: [value] }, dataType), 0)).toBe(text)
})

it.each([
  [{ seriesData: [60, 80], yAxisConfig: { min: 58, max: 82 } }, 58, 82],
  [{ seriesData: [60, null, 80] }, 60, 80],
  [{ seriesData: [0, 0] }, 0, 50],
  [{}, 0, 50],
])('the axis of %j runs from %i to %i', (chartData, min, max) => {
  expect(vitalLineOption(chartData, 1).yAxis).toMatchObject({ min, max })
})
