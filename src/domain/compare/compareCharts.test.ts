/*
 * Takes raw records of two periods to the data of a chart. For weeks, months and years, each
 * period's records fill a grid of slots, and the two slot lists are then laid over each other.
 * Single days have no grid: their readings are merged by clock time. The expectations settle which
 * record wins, which field is read and how values become whole. Empty places are NaN, which
 * `filled` strips where only the hits matter.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { BloodFatIndex, PeriodType, RecordType } from '@/domain/vitals/metricCodes'
import { buildCompareChartData } from '@/domain/vitals/periodSlots'
import { getTimeStamp } from '@/utils/DateUtils'
import * as charts from './compareCharts'

const at = (time: string, fields: object) => ({ time: getTimeStamp(time), ...fields })
/**
 * Slots are keyed by label, so an expected object also proves that every slot it leaves out is
 * NaN.
 */
const filled = (slots: { time: string, value: number }[]) => Object.fromEntries(slots.filter(slot => !Number.isNaN(slot.value)).map(slot => [slot.time, slot.value]))
const gap = Number.NaN

// Restoring the clock here rather than at the end of a test also works when an assertion fails
// halfway.
afterEach(() => void vi.useRealTimers())

it('fills a week over the turn of the year: the last record of a day wins, one outside is dropped', () => {
  // Position in the list decides, not the clock: the 08:00 record comes after the 20:00 one, so
  // 6.1 replaces 5.5. `value` goes before `dataValue`, hence 7.2 and not 1.
  const records = [at('2024-12-31 20:00', { value: 5.5 }), at('2024-12-31 08:00', { dataValue: 6.1 }), at('2025-01-05 23:59', { value: 7.2, dataValue: 1 }), at('2025-01-06 00:00', { value: 9 })]
  const week = charts.dealDataWithWeek(records, '2024-12-30', '2025-01-05', RecordType.Glucose)

  expect(filled(week)).toEqual({ '12-31': 6.1, '01-05': 7.2 })
  expect(buildCompareChartData(week, week, PeriodType.Week, 0, 9, 7).xData).toEqual(['周一', '周二', '周三', '周四', '周五', '周六', '周日'])
  expect(charts.dealDataWithWeek(records, '2025-01-05', '2024-12-30', RecordType.Glucose)).toEqual([])
})

it('reads each metric from its own fields', () => {
  // `highDbp` is preferred to `high`, so 150 wins over 1; `low` is read only because `lowDbp` is
  // absent.
  const records = [at('2024-03-05 08:00', { highDbp: 150, high: 1, low: 95, avgTc: 5.1, avgHdl: 1.2 })]
  expect(filled(charts.dealDpbHighDataWithMonth(records, '2024-03'))).toEqual({ '05日': 150 })
  expect(filled(charts.dealDpbLowDataWithYear(records, '2024'))).toEqual({ '03月': 95 })
  expect(filled(charts.dealBloodFatDataWithMonth(records, '2024-03', BloodFatIndex.Tc))).toEqual({ '05日': 5.1 })
  // The yearly blood fat function takes the index before the year, while the monthly one takes it
  // after the month.
  expect(filled(charts.dealBloodFatDataWithYear(records, BloodFatIndex.Hdl, '2024'))).toEqual({ '03月': 1.2 })
})

it('cuts a whole-numbered metric off in a slot, but rounds it in a day', () => {
  // Slots truncate 420.7 to 420, and the day's merge rounds it to 421.
  const records = [at('2024-03-05 08:00', { dataValue: 420.7 })]
  expect(filled(charts.dealDataWithMonth(records, '2024-03', RecordType.UricAcid))).toEqual({ '05日': 420 })
  expect(charts.mergeDayCompareData(records, [], RecordType.UricAcid)).toMatchObject([{ dataValue: 421 }])
})

it('pads the shorter period with gaps under the labels of the longer', () => {
  const february = charts.dealDataWithMonth([at('2024-02-29 08:00', { value: 70 })], '2024-02', RecordType.HeartRate)
  // Null records still yield all 31 slots of January, so the 29 of February 2024 are padded with
  // two gaps.
  const months = buildCompareChartData(february, charts.dealDataWithMonth(null, '2024-01', RecordType.HeartRate), PeriodType.Month, 70, 70, 1)
  expect(months.xData.slice(28)).toEqual(['29日', '30日', '31日'])
  expect(months.seriesData.slice(28)).toEqual([70, gap, gap])

  // Month index 4 is May, so the grid of 2025 stops after five slots while that of 2024 has
  // twelve.
  vi.useFakeTimers({ now: new Date(2025, 4, 12) })
  const [thisYear, lastYear] = ['2025', '2024'].map(year => charts.dealDataWithYear([], year, RecordType.Weight))
  expect(thisYear).toHaveLength(5)
  expect(buildCompareChartData(thisYear, lastYear, PeriodType.Year, 0, 0, 10).seriesData).toHaveLength(12)
})

it('overlays two days by the clock, the chosen one first within a minute', () => {
  const chosen = [at('2024-03-05 20:30', { dataValue: 75 }), at('2024-03-05 08:05', { dataValue: 70 })]
  const compared = [at('2024-03-04 09:10', { dataValue: 68 }), at('2024-03-04 20:30', { dataValue: 66 })]

  // Both 20:30 readings keep a point of their own. The sort is stable and the chosen day's
  // readings are listed first, so 75 stays ahead of 66.
  expect(charts.buildDayCompareChartData(charts.mergeDayCompareData(chosen, compared, RecordType.HeartRate), 66, 75, 1))
    .toMatchObject({ xData: ['8:05', '9:10', '20:30', '20:30'], seriesData: [70, gap, 75, gap], seriesCompareData: [gap, 68, gap, 66] })
  expect(charts.buildDayCompareChartData([], 0, 0, 1)).toBeUndefined()
})

it('merges the blood fats of one minute into one point', () => {
  // Seconds are not part of the label, so both readings fall on 10:00 and the later entry, 1.3,
  // replaces 1.1. The compared 1.6 then joins the same point without erasing it.
  const chosen = [at('2024-03-05 10:00', { avgTg: 1.1 }), at('2024-03-05 10:00:30', { avgTg: 1.3 })]
  const compared = [at('2024-03-04 10:00', { avgTg: 1.6 }), at('2024-03-04 07:00', { avgTg: 1.5 })]

  expect(charts.mergeBloodFatDayCompareData(chosen, compared, BloodFatIndex.Tg)).toEqual([
    { time: '7:00', sort: 700, dataValue: gap, dataValueCompare: 1.5 },
    { time: '10:00', sort: 1000, dataValue: 1.3, dataValueCompare: 1.6 },
  ])
})

it('finds the bounds of both periods, also when one has none', () => {
  expect(charts.getCompareMinMax({ minHigh: 120, maxHigh: 150, minLow: 70, maxLow: 85 }, { minHigh: 110, maxHigh: 140, minLow: 75, maxLow: 95 }, RecordType.BloodPressure))
    .toEqual({ min: 110, max: 150, lowMin: 70, lowMax: 95 })
  // A null or absent bound is skipped rather than counted as 0, which would pull the minimum down.
  expect(charts.getCompareMinMax({ min: 60, max: 90 }, { min: null }, RecordType.HeartRate)).toEqual({ min: 60, max: 90 })
  // The lower bound is fixed at 0. Hdl gets 0.5 of room above the larger maximum, 1.5 + 0.5 = 2,
  // and the other fats get 1.
  expect(charts.getBloodFatCompareMinMax({ maxHdl: 1.2 }, { maxHdl: 1.5 }, BloodFatIndex.Hdl)).toEqual({ min: 0, max: 2 })
  expect(charts.getBloodFatCompareMinMax({ maxTc: 5.1 }, { maxTc: 4.8 }, BloodFatIndex.Tc)).toEqual({ min: 0, max: 6.1 })
})
