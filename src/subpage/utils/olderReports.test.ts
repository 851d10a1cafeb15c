/*
 * Pins down the card and status data of the older reports. One helper turns statistics and
 * category counts into a fixed sequence of cards, the other maps graded dates onto months or
 * status rows. Several tests pick a card by its position, so they depend on the order of titles
 * that the second test fixes.
 */
import type { ReportCategoryCounts } from '@/domain/reports/olderReport'
import { expect, it } from 'vitest'
import { dealReportAnalysisUtils } from './dealReportAnalysisUtils'
import { healthStatuUtils } from './healthStatuUtils'

const { dealAnalysisData, calDuration } = dealReportAnalysisUtils

it('writes how long the watch has measured', () => {
  // The argument counts steps of ten minutes: 100 of them are 1000 minutes, or 16 hours and 40
  // minutes. Zero minutes go unwritten, so 6 gives a bare hour.
  expect([0, 5, 6, 100].map(calDuration)).toEqual(['时长：0小时', '时长：0小时50分钟', '时长：1小时', '时长：16小时40分钟'])
})

it('has a card for each metric, whatever is missing, and none for a temperature that the watch can\'t take', () => {
  const cards = dealAnalysisData(undefined, {}, '', 1)
  expect(cards.map(card => card.title).join()).toBe('心率,血氧,呼吸率,体温,血压,血糖,尿酸,血脂,运动,睡眠')
  expect(cards[0]).toMatchObject({ listBean: [{ count: 0, ratio: 0 }, {}, {}], lines: [['累计:0次', '时长：0小时'], ['平均:0次/分', '最低:0次/分', '最高:0次/分']] })
  expect(dealAnalysisData(undefined, undefined, 'X2', 1)).toHaveLength(9)
  // A section that is null must read like one that is absent, down to the same lines.
  const nothing = { hr: null, bloodSugar: null, stepData: null, sleep: null }
  expect(dealAnalysisData(nothing, { hrMean: null }, '', 1).map(card => card.lines)).toEqual(cards.map(card => card.lines))
})

it('counts the readings of uric acid, though its statistics count days', () => {
  const totalOf = (counts?: ReportCategoryCounts) => dealAnalysisData({ uricAcid: { count: 7 } }, counts, '', 2)[6].lines[0]
  // The total comes from the category counts (14) and the days from the statistics (7). Without
  // category counts the total is a dash, not 7.
  expect([totalOf({ uricAcid: { normal: 12, high: 2, count: 14 } }), totalOf()]).toEqual([['累计:14次', '时长:7天'], ['累计:--次', '时长:7天']])
})

it('adds up the nights of a period, but not those of a day', () => {
  // Position 9 is sleep as long as the temperature card is present.
  const nightOf = (reportType: number) => dealAnalysisData({ sleep: { avgTime: 450, count: 7 } }, undefined, '', reportType)[9].lines[0][1]
  // For a day the average of 450 minutes stands alone; for type 2 it is multiplied by the 7
  // nights: 3150 minutes, or 52.5 hours.
  expect([nightOf(1), nightOf(2)]).toEqual(['时长：7小时30分钟', '时长:52.5小时'])
})

it('lays a year\'s grades onto its months', () => {
  const year = healthStatuUtils.getHealthYearStatus([{ date: '2025-03', createTime: '2025-03-01 00:00:00', result: 2 }, { date: '2024-12', result: 3 }], 'MM', '2025')
  expect(year).toHaveLength(12)
  expect(year.filter(({ color }) => color !== '#B7B7B8')).toMatchObject([{ dateTime: '03月', color: '#FCB96D' }])
  // Tests begin in June 2026.
  expect(healthStatuUtils.getHealthYearStatus([], 'MM', '2026')).toHaveLength(6)
})

it('counts the days of a status once', () => {
  // Two rows of the same status give 5, not their sum of 8.
  const rows = healthStatuUtils.getStatusNumList([{ result: 1, count: 3 }, { result: 1, count: 5 }])
  expect(rows.map(({ days, name }) => `${name}${days}`).join()).toBe('健康5,亚健康0,疾病0,数据不足0,建模中0')
})
