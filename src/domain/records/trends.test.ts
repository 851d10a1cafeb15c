import { expect, it, vi } from 'vitest'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { bloodPressureChartOf, glucoseChartOf, recentChartOf } from './trends'

const at = (month: number, day: number) => new Date(2024, month - 1, day, 7, 5).getTime() / 1000
const period = (type: PeriodType, date = '2024') => ({ type, date, endDate: '' })
const value = { minHigh: 100, minLow: 60, maxHigh: 150, maxLow: 95 }

it('draws each field of the newest records within its own bounds', () => {
  const answer = { list: [{ time: at(5, 6), dataValue: 70, bmi: 24.2 }, { time: at(5, 7), dataValue: 71 }], min: 70, max: 71, minBmi: 24.2, maxBmi: 24.2 }
  expect(recentChartOf(answer, 'bmi', 11)).toMatchObject({ xData: ['05-06\n07:05', '05-07\n07:05'], seriesData: [24.2, undefined], min: 24.2, max: 24.2 })
  expect(recentChartOf({ list: null }, 'dataValue', 10)).toBeUndefined()
})

it('leaves room around blood pressures, but none below 0', () => {
  const model = [{ time: at(5, 6), high: 150, low: 60 }]
  expect(bloodPressureChartOf({ model, value }, period(PeriodType.Day))).toMatchObject({ xData: ['05-06\n07:05'], seriesData: [150], seriesCompareData: [60], min: 50, max: 160 })
  expect(bloodPressureChartOf({ model, value: { ...value, minLow: 5 } }, period(PeriodType.Month))).toMatchObject({ xData: ['05-06'], min: 5 })
})

it('gives a year of blood pressures a slot for each month so far, and of glucose a point for each reading', () => {
  vi.setSystemTime(at(3, 20) * 1000)
  const model = [{ time: at(2, 1), high: 150, low: 90, dataValue: 5 }, { time: at(2, 9), highDbp: 120, lowDbp: 80, dataValue: 6 }]
  expect(bloodPressureChartOf({ model, value }, period(PeriodType.Year))).toMatchObject({ xData: ['01月', '02月', '03月'], seriesData: [Number.NaN, 120, Number.NaN], seriesCompareData: [Number.NaN, 80, Number.NaN] })
  expect(glucoseChartOf({ model }, period(PeriodType.Year))).toMatchObject({ xData: ['02-01', '02-09'], seriesData: [5, 6] })
})
