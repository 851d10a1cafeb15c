import type { SugarEntry } from './dealChartData'
import { expect, it } from 'vitest'
import { PeriodType, VitalSignType } from '@/domain/vitals/metricCodes'
import { getTimeStamp } from '@/utils/DateUtils'
import { tooltipAt } from '~tests/unit/tooltip'
import { sugarChartOption } from '../components/BloodSugarChart/sugarChartOption'
import { sugarCompareChartOf } from '../pages/bloodSugarComparePage/sugarComparison'
import { buildSugarDayCompareChartData, buildSugarTrendChartData, mergeSugarDayCompareData } from './dealChartData'

const reading = (time: string, dataValue: number) => ({ time: getTimeStamp(time), dataValue, remark: '空腹', statusName: '正常', color: 'green' })
const valuesOf = (entries: SugarEntry[]) => entries.map(entry => typeof entry === 'object' ? entry.value : null)

it('lays two days on one axis, and tells in the tooltip what each has there', () => {
  const entries = mergeSugarDayCompareData(
    [reading('2025-05-10 14:30', 7), reading('2025-05-10 08:05', 5.1), reading('2025-05-10 08:05', 5.2)],
    [reading('2025-05-09 08:05', 6), reading('2025-05-09 09:10', 6.5)],
  )
  const chart = buildSugarDayCompareChartData(entries, 5.1, 7, VitalSignType.Glucose)!

  expect([chart.xData, valuesOf(chart.seriesData), valuesOf(chart.seriesCompareData)]).toEqual([['8:05', '8:05', '9:10', '14:30'], [5.1, 5.2, null, 7], [6, null, 6.5, null]])
  expect([0, 2].map(index => tooltipAt(sugarChartOption('line', chart), index)))
    .toEqual(['空腹血糖  正常  5.1mmol/L\n空腹血糖  正常  6mmol/L\n8:05', '空腹血糖  正常\n6.5mmol/L\n9:10'])
})

it('fills February up to the days of March, with gaps where nothing was measured', () => {
  const answer = { min: 5, max: 6, compareMin: 4, compareMax: 11.1, dataList: [reading('2025-02-15 08:00', 5), reading('2025-02-15 20:00', 6)], compareDataList: [reading('2025-03-31 08:00', 11.1)] }
  const chart = sugarCompareChartOf(answer, { type: PeriodType.Month, date: '2025-02', endDate: '', compareDate: '2025-03', compareEndDate: '' })!
  const option = sugarChartOption('line', chart)

  expect(chart).toMatchObject({ min: 4, max: 11.1, seriesData: { length: 31 } })
  expect([13, 14, 30].map(index => tooltipAt(option, index))).toEqual(['', '血糖  正常\n6mmol/L\n15日', '血糖  正常\n11.1mmol/L\n31日'])
  expect(option).toMatchObject({ dataZoom: { startValue: 9, endValue: 14 }, series: [{ data: { 13: null, 14: { value: 6, itemStyle: { color: 'green' } } } }, {}] })
})

it.each([
  [PeriodType.Day, '08:05', '空腹血糖'],
  [PeriodType.Week, '周六', '血糖'],
  [PeriodType.Month, '05-10', '血糖'],
  [PeriodType.Year, '05月', '血糖'],
])('labels a reading of period %i %s and captions it %s', (period, label, type) => {
  expect(buildSugarTrendChartData([reading('2025-05-10 08:05', 5)], 5, 5, period)).toMatchObject({ xData: [label], seriesData: [{ value: 5, type }] })
})

it.each([[11.1, 15, 3], [7, 10, 2], [0, 5, 1], [8.9, 15, 3]])('ends the axis above %d at %i, in steps of %i', (highest, max, interval) => {
  expect(sugarChartOption('dots', buildSugarTrendChartData([], 0, highest, PeriodType.Day)).yAxis).toMatchObject({ min: 0, max, interval })
})
