/*
 * Checks where stages land on a line of minutes that counts on past midnight, and the texts made
 * from them. Clock times decide first, then the given lengths.
 */
import { expect, it } from 'vitest'
import { placeSleepStages, sleepClockText, stageTextsOf } from './sleepStages'

type Row = [start?: string, end?: string, seconds?: number]

const placed = (rows: Row[], sleepType: number | string = 241) => placeSleepStages(rows.map(([sleepStartTime, sleepEndTime, sleepLen]) => ({ sleepType, sleepStartTime, sleepEndTime, sleepLen })))

// A start before the previous end moves on by whole days: 22:00 after an end at 1380 becomes 1320
// + 1440 = 2760. Seconds are dropped from 00:20:59, or the stage at 0:20 would move a day too far.
// Thirteen hours pass the limit of twelve, so the 3600 seconds count and 01:00 ends at minute 120.
it.each<[string, Row[], number[][]]>([
  ['across midnight', [['23:00', '23:40'], ['23:40', '00:20:59'], ['0:20', '01:00']], [[1380, 1420, 2400], [1420, 1460, 2400], [1460, 1500, 2400]]],
  ['an overlap a day later', [['22:30', '23:00'], ['22:00', '22:10']], [[1350, 1380, 1800], [2760, 2770, 600]]],
  ['by length where there are no times', [['', '', 600], ['a:b', '01:00', 0], ['1', '2', -5], [undefined, undefined, 1200]], [[0, 10, 600], [10, 30, 1200]]],
  ['thirteen hours by their length', [['01:00', '14:00', 3600]], [[60, 120, 3600]]],
  ['thirteen hours without a length', [['01:00', '14:00']], [[60, 840, 0]]],
  ['nothing of a night without length', [['01:00', '01:00']], []],
])('places %s', (_, rows, expected) => {
  expect(placed(rows).map(({ startMin, endMin, durationSec }) => [startMin, endMin, durationSec])).toEqual(expected)
})

// The text '999' matches its stage as a number does, while 0 matches none and takes the row of
// light sleep.
it.each([
  ['999', '00:20', '觉醒  20分钟'],
  [243, '01:30', '眼动  1小时30分钟'],
  [0, '02:00', '浅睡  2小时'],
])('titles stage %s until %s', (type, end, title) => {
  expect(stageTextsOf(placed([['0:00', end]], type)[0])).toEqual({ title, range: `0:00–${end}` })
})

it('writes the times under the chart', () => {
  expect(['7:5', '23:05:30', '', null, '深夜'].map(sleepClockText)).toEqual(['07:05', '23:05', '--:--', '--:--', '深夜'])
})
