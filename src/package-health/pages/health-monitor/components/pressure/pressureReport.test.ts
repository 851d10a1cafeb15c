/*
 * Checks how pressure answers become a summary, a chart and level statistics, for a day, a week, a
 * month and a year. The clock stands still at one moment, so "today" and the labels made from it
 * are fixed. The cases dwell on answers with missing levels, empty entries and numbers sent as
 * text.
 */
import type { PressureQueryData } from '@/domain/vitals/pressure'
import { beforeEach, expect, it, vi } from 'vitest'
import { colors } from '@/theme'
import { periodDetail } from '../useDateTimeChoose'
import { barAxis, barTooltip } from './barChart'
import { describeStatistics, describeTrend } from './pressureReport'

/**
 * Months count from 0, so this is 15 March. It is local time, which keeps the label 10:00 right in
 * any time zone.
 */
const NOW = new Date(2026, 2, 15, 10).getTime()
const [today, week] = [periodDetail('day', NOW), periodDetail('week', NOW)]
/**
 * One entry without a value: enough for a trend to exist, though nothing was measured.
 */
const points = [{ ts: NOW, pressure: null }]

beforeEach(() => void vi.setSystemTime(NOW))

it('grades a latest value that comes without a level by its band', () => {
  // The mean comes first in the summary, the latest value second.
  const latest = (pressure: number) => describeTrend({ points, latest: { pressure } }, today)!.summary[1]
  // The values lie on both sides of the limits 30, 60 and 80; 120 shows that the top band is open
  // upwards.
  expect([29, 30, 59, 60, 79, 80, 120].map(pressure => latest(pressure).text)).toEqual(['放松', '正常', '正常', '中等', '中等', '偏高', '偏高'])
  expect(latest(60).color).toBe(colors.caution.deep)
  // Zero and negative values count as no reading and are not graded as relaxed.
  expect([latest(0), latest(-3)]).toMatchObject([{ value: '--', text: '--' }, { value: '--', text: '--' }])
})

it('shows the latest value for today only', () => {
  // The answer is the same for both days; only the day asked for differs, and yesterday loses the
  // latest value.
  const labels = (day: string) => describeTrend({ points, latest: { ts: NOW, pressure: 40 } }, periodDetail('day', day))!.summary.map(item => item.label)
  expect([labels('2026-03-15'), labels('2026-03-14')]).toEqual([['压力均值', '最新值（10:00）'], ['压力均值']])
})

// The code may be a number or text: 3 points down, 1 up. The size of the change is shown without a
// sign and with one decimal, so 40 against 52.36 gives 12.4.
it.each<[PressureQueryData['compare'], object]>([
  [{ compareStatusCode: 3, currentAverage: 40, previousAverage: 52.36 }, { value: '12.4', picture: expect.stringContaining('down') }],
  [{ compareStatusCode: '1', currentAverage: 41, previousAverage: 40 }, { value: '1.0', picture: expect.stringContaining('up') }],
  [{ compareStatusCode: 2, compareStatus: '持平' }, { text: '持平', isSmall: true }],
  [undefined, { text: '--', isSmall: true, color: colors.ink.soft }],
])('tells the change %j', (compare, item) => {
  expect(describeTrend({ series: [{ average: 40 }], compare }, week)!.summary[1]).toEqual({ label: '较上周', ...item })
})

it('colours bars by their level, and grey without a known one', () => {
  // Level 0 takes the colour of level 1, and "4" works as text; 7, "x" and null are unknown and
  // turn grey.
  const series = [1, '4', 0, 7, 'x', null].map(level => ({ average: 40, level }))
  expect(describeTrend({ series }, week)!.chart!.yData!.map(bar => bar.statusColor)).toEqual(['#36ABEA', '#FA8C16', '#36ABEA', '#7C7C7C', '#7C7C7C', '#7C7C7C'])
})

it('draws a day of gaps, but no chart of entries without values, and nothing without entries', () => {
  // For a day, an entry without a value still draws its place on the axis.
  expect(describeTrend({ points }, today)!.chart).toMatchObject({ xData: ['10:00'], yData: [{ value: null }] })
  // Here the trend itself exists and only its chart is missing, unlike the next case, which gives
  // no trend at all.
  expect(describeTrend({ series: [{ average: '-' }, {}] }, week)!.chart).toBeUndefined()
  // A week is judged by its series; the points do not make up for an empty one.
  expect(describeTrend({ points, series: [] }, week)).toBeUndefined()
})

it('labels every month of a year, and five of ten days of a month', () => {
  function labels(kind: 'month' | 'year', periods: string[], startValue: number, endValue: number) {
    const chart = describeTrend({ series: periods.map(period => ({ period, average: 40, levelDesc: '正常' })) }, periodDetail(kind, NOW))!.chart!
    // Index 2 is the third month or the third day, and both are padded to 03.
    expect(barTooltip(chart, 2)).toBe('均值：40正常\n03')
    // Slicing restarts the positions at 0, as in a window that begins at startValue.
    return chart.xData!.slice(startValue, endValue + 1).map(barAxis(chart, { startValue, endValue }).axisLabel.formatter).filter(Boolean)
  }
  expect(labels('year', Array.from({ length: 12 }, (_, month) => `2026-${month + 1}`), 0, 11)).toHaveLength(12)
  // Indexes 10 to 19 are the days 11 to 20, of which the default of five labels is shown.
  expect(labels('month', Array.from({ length: 30 }, (_, day) => `2026-04-${day + 1}`), 10, 19)).toEqual(['11', '13', '16', '18', '20'])
})

it('counts the levels only when something was measured, and names a level that the answer lacks', () => {
  // Only level 2 is in the answer. Level 1 must be filled in with its own name and range and a
  // count of 0, and the count "5" must become a number.
  const levelStats = [{ level: 2, desc: '平稳', min: 31, max: 58, count: '5', ratio: '100.0' }]
  expect(describeStatistics({ maxPressure: 50, minPressure: 35, levelStats }).shares.slice(0, 2))
    .toMatchObject([{ desc: '放松', range: '1-29', count: 0, ratio: '0.0' }, { desc: '平稳', range: '31-58', count: 5, ratio: '100.0' }])

  // A highest value of 0 means nothing was measured, so even the lowest of 35 and the count of 5
  // turn into dashes.
  const { extremes, shares } = describeStatistics({ maxPressure: 0, minPressure: 35, levelStats })
  // The set collapses equal entries, so a single "--" proves that no cell shows anything else.
  expect(new Set([...extremes.map(cell => cell.value), ...shares.flatMap(share => [share.count, share.ratio])])).toEqual(new Set(['--']))
})
