/*
 * Checks the texts that the sleep tiles and the period charts of the lifestyle report show. Tiles
 * are flattened to one line by `textOf`, and charts are read through their tooltips and axis
 * labels.
 */
import { expect, it } from 'vitest'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { tooltipAt } from '~tests/unit/tooltip'
import { scoreOption, stepsOption } from './periodCharts'
import { dayTilesOf, periodTilesOf } from './sleepTiles'

/**
 * A null or missing number reads '--', but 0 stays 0; the tip follows after a space.
 */
const textOf = ({ values, tip }: ReturnType<typeof dayTilesOf>[number]) => values.map(({ num, unit }) => `${num ?? '--'}${unit ?? ''}`).join('') + (tip ? ` ${tip}` : '')
/**
 * Reads the fifth tile, with the daytime rate fixed at 66.
 */
const heartRate = (avgSleepHeartRate: number, heartRateTrend?: number) => textOf(dayTilesOf({ avgSleepHeartRate, avgDayHeartRate: 66, heartRateTrend })[4])

it('leaves the dreams out of a night that does not tell them', () => {
  expect(dayTilesOf({ sleepAdvancedMetrics: ['sleep'] }).map(tile => tile.title)).not.toContain('快速眼动')
  // A quarter of an hour is 15 minutes, and in a single night's tile the zero hours are written
  // out.
  expect(dayTilesOf({ remSleepHour: 0.25, remSleepRatio: 12 }).map(textOf)[3]).toBe('0小时15分钟 占比12%')
})

it('compares the heart rate with the day', () => {
  // Equal rates read '持平' even with a trend of 1. A trend of 0 has no arrow, which leaves two
  // spaces before the difference of 66 - 60 = 6. A rate of 0 gets no comparison.
  expect([heartRate(66, 1), heartRate(60, -1), heartRate(60, 0), heartRate(0)]).toEqual(['66次/分 较日间 持平', '60次/分 较日间 ↓ 6次/分', '60次/分 较日间  6次/分', '0次/分'])
})

// 7.12 hours are 7 hours and 7.2 minutes, written as 7. Unlike in a single night, a part that is
// zero is dropped, and null counts as 0 minutes.
it.each([[2, '2小时'], [0.25, '15分钟'], [7.12, '7小时7分钟'], [0, '0分钟'], [null, '0分钟']])('writes a mean of %s hours as %s', (totalDurationHour, text) => {
  expect(textOf(periodTilesOf({ totalDurationHour })[0])).toBe(text)
})

it('labels every tenth day of a month, and tells nothing of a night without a score', () => {
  // `day && '80'` leaves the first day with 0, the case of a night without a score, and gives the
  // others '80'.
  const trendList = Array.from({ length: 31 }, (_, day) => ({ time: String(day + 1), score: day && '80' }))
  const option = scoreOption({ trendList }, ReportInfoType.Month)
  const { interval } = (option.xAxis as { axisLabel: { interval: (index: number) => boolean } }).axisLabel
  // The labelled positions are 0, 10, 20 and 30, which are the days 1, 11, 21 and 31.
  expect(trendList.filter((_, index) => interval(index)).map(({ time }) => time)).toEqual(['1', '11', '21', '31'])
  expect([tooltipAt(option, 0), tooltipAt(option, 1)]).toEqual(['', '80分\n2'])
})

it('names the months of a year', () => {
  expect(tooltipAt(stepsOption({ list: [{ date: '2026-03', steps: 6120 }] }, ReportInfoType.Year), 0)).toBe('6120 步\n03月')
})
