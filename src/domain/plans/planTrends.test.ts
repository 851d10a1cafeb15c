import { expect, it } from 'vitest'
import { cycleText, lastDateOf, planBloodPressures, planSeries, planTrendSections } from './planTrends'

const time = Date.parse('2026-05-12T08:30:00+08:00') / 1000

it.each([
  ['2026-01-01', '2026-03-01', '2026-03-01'],
  ['2026-05-01', '2026-06-01', '2026-05-12'],
  ['2026-06-01', '2026-07-01', '2026-06-01'],
  [undefined, '2026-07-01', '2026-05-12'],
])('opens the data of a plan from %s to %s on %s', (startTime, endTime, day) => {
  expect(lastDateOf({ startTime, endTime }, '2026-05-12')).toBe(day)
})

it('leaves room around blood pressures, but none below zero', () => {
  const trend = { model: [{ time, high: 140, low: 90 }], value: { minHigh: 95, minLow: 6, maxHigh: 150, maxLow: 100 } }
  expect(planBloodPressures(trend)).toMatchObject({ xData: ['05-12\n08:30'], seriesData: [140], seriesCompareData: [90], min: 0, max: 160 })
})

it('takes each chart\'s values, bounds and labels', () => {
  const [, bmi] = planTrendSections[4].charts
  const trend = { model: [{ time, dataValue: 70, bmi: 24.1 }], value: { min: 60, max: 80, minBmi: 20, maxBmi: 25 } }
  expect(planSeries(trend, bmi, 2)).toMatchObject({ xData: ['05-12'], seriesData: [24.1], min: 20, max: 25 })
  expect(cycleText({ cycleNum: 1, cycleType: 3, num: 2 })).toBe('1月/2次')
})
