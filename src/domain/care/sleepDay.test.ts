/*
 * Checks the wording, shares, time labels, block layout and axes of one stay in bed, mostly at
 * their limits.
 */
import { expect, it } from 'vitest'
import { getTimeStamp } from '@/utils/DateUtils'
import { describeSegment, hitTestStageChart, layOutBlocks, sleepScoreText, stageTimeLabels, vitalSeries } from './sleepDay'

const ONE_AM = getTimeStamp('2026-03-09 01:00')

// A score of 0 has no grade, just like a missing one, and 90 is still good: the top grade starts
// above it.
it('grades a score', () => {
  expect([undefined, 0, 59.9, 60, 79.9, 80, 90, 90.5].map(sleepScoreText)).toEqual(['', '', '不佳', '一般', '一般', '良好', '良好', '优质'])
})

// The shares are of the 10800 seconds the four stages add up to, not of the stay: 1800 of them
// make 16.7%.
it('drops the seconds, and counts the time with no one in bed in the shares', () => {
  const shown = describeSegment({ goBed: ONE_AM, leaveBed: ONE_AM + 4 * 3600 - 1, deepTime: 3600, lightTime: 5400, noBodyTime: 1800 })
  expect([shown.timeInBed, shown.bedTimes]).toEqual(['3小时59分钟', '01:00 - 04:59'])
  expect(shown.stageRows.map(({ name, duration, share }) => `${name} ${duration} ${share}`)).toEqual(['无人 0小时30分 16.7%', '清醒 0小时0分 0.0%', '浅睡 1小时30分 50.0%', '深睡 1小时0分 33.3%'])
})

// The ring's rows are the same in both cases, while the list's rows show dashes without a segment.
it('tells a segment of zeros from none', () => {
  const ringRows = Array.from({ length: 4 }, () => ({ duration: '0小时0分', share: '0%' }))
  expect(describeSegment({ evaluation: 0 })).toMatchObject({ score: '0', grade: '', stageRows: { 0: { duration: '0小时0分', share: '--%' } }, ringRows })
  expect(describeSegment()).toMatchObject({ score: '--', grade: '--', sleepTime: '--小时--分钟', stageRows: { 0: { duration: '--小时--分', share: '--%' } }, ringRows })
})

// The 90 minutes are cut into three steps of 30, although the first three blocks end within 15.
it('labels the places under the chart with their own times, however the blocks lie', () => {
  const block = (from: number, to: number) => ({ type: 2, startTime: ONE_AM + from * 60, endTime: ONE_AM + to * 60 })
  expect(stageTimeLabels([block(0, 5), block(5, 10), block(10, 15), block(15, 90)])).toEqual(['01:00', '01:30', '02:00', '02:30'])
  expect(stageTimeLabels([])).toEqual(['--:--', '--:--', '--:--', '--:--'])
})

// One second is 0.01 wide here, so the middle block spans 180 to 180.01. At 180.5 the light block
// lies in a lower row, so the top row has nothing to hit.
it('hits a block only in its row and within its exact width', () => {
  const size = { width: 360, height: 100 }
  const blocks = [{ type: 3, startTime: 0, endTime: 18_000 }, { type: 0, startTime: 18_000, endTime: 18_001 }, { type: 2, startTime: 18_001, endTime: 36_000 }]
  expect([[90, 80], [90, 60], [180.005, 10], [180.5, 10], [300, 60]].map(([x, y]) => hitTestStageChart(blocks, size, x, y)?.type)).toEqual([3, undefined, 0, undefined, 2])
  expect(layOutBlocks([{ type: 2, startTime: 5, endTime: 5 }], size)).toEqual([])
})

it('leaves a margin around a series, but not below 0', () => {
  const axisOf = (values: number[]) => vitalSeries(values.map(value => ({ time: ONE_AM, value }))).yAxisConfig
  expect([[60, 52], [3, 40], []].map(axisOf)).toEqual([{ min: 47, max: 65 }, { min: 0, max: 45 }, undefined])
})
