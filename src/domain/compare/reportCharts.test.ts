/*
 * Checks the charts of a report, from an answer with statistics and records to slots and axis
 * range. A sign gives a list of charts, two of them for blood pressure, and a blood fat gives a
 * single one. The tests share one pair of days and vary the period type where the slots depend on
 * it.
 */
import type { ChartSeriesData } from '@/domain/vitals/chartSeries'
import { expect, it } from 'vitest'
import { BloodFatIndex, PeriodType, VitalSignType } from '@/domain/vitals/metricCodes'
import { getTimeStamp } from '@/utils/DateUtils'
import { bloodFatChartOf, padChartRange, signChartsOf } from './reportCharts'

const { HeartRate, BloodPressure, Glucose, UricAcid } = VitalSignType
const days = { type: PeriodType.Day, date: '2024-05-06', endDate: '', compareDate: '2024-05-05', compareEndDate: '' }
/**
 * All records fall on Monday, 6 May 2024, and the other periods in these tests are laid around
 * that date.
 */
const at = (time: string, fields: object) => ({ time: getTimeStamp(`2024-05-06 ${time}`), ...fields })

function filled({ xData, seriesData }: ChartSeriesData) {
  return Object.fromEntries(xData.map((label, index) => [label, seriesData[index]]).filter(([, value]) => !Number.isNaN(value)))
}

it('rounds a day\'s readings down to ten minutes, where the last one listed wins', () => {
  // 07:38 and 07:31 both belong to 7:30, and 71.5 wins by being listed later. A day has 24 × 6 =
  // 144 slots.
  const [chart] = signChartsOf(HeartRate, { model: [at('07:38', { value: 70 }), at('07:31', { value: 71.5 }), at('23:59', { value: 60 })] }, days)
  expect([chart.xData.length, filled(chart)]).toEqual([144, { '7:30': 71.5, '23:50': 60 }])
})

it('takes only full hours of glucose, and of uric acid only those of the morning', () => {
  // 08:05 is not a full hour and is dropped from both charts. Uric acid shows 400, so it is read
  // from `uaValue` and not from `value`.
  const model = ['04:00', '05:00', '08:05', '09:00', '10:00'].map(time => at(time, { value: 6, uaValue: 400 }))
  expect(Object.keys(filled(signChartsOf(Glucose, { model }, days)[0]))).toEqual(['4:00', '5:00', '9:00', '10:00'])
  const [uricAcid] = signChartsOf(UricAcid, { model }, days)
  expect([uricAcid.xData.length, filled(uricAcid)]).toEqual([5, { '5:00': 400, '9:00': 400 }])
})

it('draws the two pressures apart, each between the extremes of both periods', () => {
  // Here the extremes of both periods sit in one object, the compared ones under a prefix: 110 and
  // 105 give 105, 150 and 140 give 150.
  const value = { highMin: 110, compareHighMin: 105, highMax: 150, compareHighMax: 140, lowMin: 65, compareLowMin: 70, lowMax: 90, compareLowMax: 95 }
  const charts = signChartsOf(BloodPressure, { value, model: [at('08:30', { highDbp: 130, lowDbp: 80 })] }, days)
  expect(charts.map(chart => [chart.min, chart.max, filled(chart)])).toEqual([[105, 150, { '08:30': 130 }], [65, 95, { '8:30': 80 }]])
})

it('scales to the compared month when the chosen one has no readings, and cuts no fraction', () => {
  const months = { ...days, type: PeriodType.Month, date: '2024-06', compareDate: '2024-05' }
  // The range of 380 to 430 is widened by 10 on each side. May has 31 days against June's 30 and
  // sets the length, and index 5 is the 6th. The fraction stays, whereas `dealDataWithMonth` would
  // cut it to 420.
  const [chart] = signChartsOf(UricAcid, { value: { compareMinData: 380, compareMaxData: 430 }, modelCompare: [at('08:00', { dataValue: 420.7 })] }, months)
  expect([chart.min, chart.max, chart.xData.length, chart.seriesCompareData[5]]).toEqual([370, 440, 31, 420.7])
})

it.each([
  [{ ...days }, '8:00'],
  [{ ...days, type: PeriodType.Week, endDate: '2024-05-12', compareDate: '2024-04-29', compareEndDate: '2024-05-05' }, '周一'],
  [{ ...days, type: PeriodType.Month, date: '2024-05', compareDate: '2024-04' }, '06日'],
  [{ ...days, type: PeriodType.Year, date: '2024', compareDate: '2023' }, '05月'],
])('finds a blood fat\'s slot and field in %j', (periods, label) => {
  // The records use the bare `hdl`, not `avgHdl`, and `tc` must not leak in. The upper bound is
  // the larger maximum plus 0.5.
  const chart = bloodFatChartOf(BloodFatIndex.Hdl, { value: { maxHdl: 1.2 }, valueCompare: { maxHdl: 1.5 }, model: [at('08:00', { tc: 5, hdl: 1.2 })] }, periods)
  expect([chart.min, chart.max, filled(chart)]).toEqual([0, 2, { [label]: 1.2 }])
})

// A lower bound of 5 or 0.3 stays where it is, while 4.4 drops to 4. The glucose maximum has no
// fixed step: 7.2 rises by 1, 7.3 by 0.3 and 7.9 not at all.
it.each([
  [HeartRate, 5, 90, 5, 100],
  [Glucose, 4.4, 7.2, 4, 8.2],
  [Glucose, 0.3, 7.3, 0.3, 7.6],
  [Glucose, 4.4, 7.9, 4, 7.9],
])('widens the range of sign %i from %d-%d to %d-%d', (type, min, max, lowered, raised) => {
  // Sums of decimal fractions are inexact in binary, so the bounds are compared approximately.
  expect(padChartRange(type, { min, max })).toEqual({ min: expect.closeTo(lowered), max: expect.closeTo(raised) })
})
