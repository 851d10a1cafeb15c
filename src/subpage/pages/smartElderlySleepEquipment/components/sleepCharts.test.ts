import { expect, it } from 'vitest'
import { BarChartDataType, barChartOption, isBarChartEmpty } from '@/subpage/components/smart-ederly-bar-chart/barChartOption'
import { tooltipAt } from '~tests/unit/tooltip'
import { monthBodyCharts, monthRangeAxis, stagesChart, timeInBedChart, weekBodyCharts } from './sleepCharts'

const { Turns, Ranges, HoursInBed, StageHours } = BarChartDataType

const turns = (...counts: number[]) => weekBodyCharts({ turnRespList: counts.map(count => ({ count })) }).turns
const inBed = (...times: (number | null)[]) => timeInBedChart({ bedRespList: times.map(time => ({ time })) })
const heartRates = (...hrRespList: object[]) => weekBodyCharts({ hrRespList }).heartRate.chart

it.each([
  [turns(23, 0), Turns, '周一\n23次'],
  [inBed(0, null), HoursInBed, '周一\n0.0小时'],
  [heartRates({ min: 48, avg: 60, max: 96 }, { min: 0, max: 0 }), Ranges, '周一\n最低/最高：48-96次/分\n平均：60次/分'],
  [stagesChart({ sleepRespList: [{ deep: 5400, light: 18_000, sober: 0 }, { deep: 60 }] }), StageHours, '周一\n清醒：0小时\n浅睡：5.0小时\n深睡：1.5小时'],
])('chart %# tells of Monday, and nothing of a day without a value', (chart, dataType, text) => {
  expect(isBarChartEmpty(chart, dataType)).toBe(false)
  expect([0, 1, 6].map(day => tooltipAt(barChartOption(chart, dataType), day))).toEqual([text, '', ''])
})

it.each([[turns(0, 0), Turns], [inBed(null), HoursInBed], [heartRates({ min: 50, max: 60 }), Ranges], [stagesChart({}), StageHours]])('chart %# is empty', (chart, dataType) => {
  expect(isBarChartEmpty(chart, dataType)).toBe(true)
})

it.each([
  [turns(23, 4).yAxisConfig, 0, 25, 5],
  [inBed(7.5 * 3600).yAxisConfig, 0, 10, 2],
  [inBed(0).yAxisConfig, 0, 1, 0.2],
  [monthBodyCharts({ turnRespList: [{ date: '2026-03-01', count: 4 }], turnMap: { max: 12 } }).turns.yAxisConfig, 0, 15, 3],
  [monthRangeAxis({ min: 48, max: 96 }, 40, 140), 45, 100, 11],
  [monthRangeAxis({ min: 12, max: 20 }, 0, 25), 10, 25, 3],
  [monthRangeAxis({ avg: 70 }, 40, 140), 40, 140, 20],
])('axis %# is %j', (axis, min, max, interval) => {
  expect(axis).toEqual({ min, max, interval })
})

it('opens a month on its last six days', () => {
  const hrRespList = Array.from({ length: 31 }, (_, day) => ({ date: `2026-03-${String(day + 1).padStart(2, '0')}`, min: 50, avg: 60, max: 70 }))
  expect(barChartOption(monthBodyCharts({ hrRespList }).heartRate.chart, Ranges)).toMatchObject({ xAxis: { data: { 30: '03-31' } }, dataZoom: { startValue: 25, endValue: 30, zoomLock: true } })
})
