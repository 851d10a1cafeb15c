import type { Figure } from '@/domain/vitals/vitalSigns'
import { expect, it } from 'vitest'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { getBloodPressureStatus, getBloodPressureStatusText } from '@/domain/vitals/vitalSigns'
import { chartDataOf } from './chartData'
import { monitorChartOption, tooltipText } from './chartOption'

const pairs = [[128, 85], [150, undefined], [Number.NaN, 85], [Number.NaN, undefined]]
const pressure = chartDataOf(
  pairs.map(([value, compareValue], hour) => ({ value, compareValue, time: `0${hour}:00` })),
  VitalSignType.BloodPressure,
  (high: Figure, low: Figure) => getBloodPressureStatusText(getBloodPressureStatus(high, low)),
)

it('tells in the tooltip what was measured at a position, and nothing at a gap', () => {
  expect(pairs.map((_, index) => tooltipText(pressure, index))).toEqual(['128/85mmHg\n00:00  正常', '150mmHg\n01:00  1级高血压', '85mmHg\n02:00  正常', ''])
})

it('fits the axis round both series, and fills the area under a lone line only', () => {
  const both = monitorChartOption('LINE', pressure)
  expect(both).toMatchObject({ yAxis: { min: 55, max: 170 }, series: [{ data: [128, 150, null, null] }, { data: [85, null, 85, null] }] })
  expect(both).not.toHaveProperty('series.0.areaStyle')

  const lone = chartDataOf([{ value: 72, time: '1日' }], VitalSignType.HeartRate, '')
  expect(monitorChartOption('LINE', lone).series).toMatchObject([{ type: 'line', areaStyle: {} }])
  expect(monitorChartOption('BAR', lone).series).toMatchObject([{ type: 'bar' }])
})
