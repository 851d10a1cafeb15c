/*
 * Checks how the new reports present the back end's figures: the metric cards with their gaps and
 * shares, the icons, the colours of the health codes, and the dates along a trend strip. The
 * helpers are called directly with small made-up reports, so no page is mounted.
 */
import { expect, it } from 'vitest'
import { axisDatesOf, trendLayoutOf } from '@/domain/reports/statusTrend'
import { dealReportAnalysisUtils } from './dealReportAnalysisUtils'
import { healthStatuUtils } from './healthStatuUtils'

const { dealAnalysisNewData, buildMetricIconUrl } = dealReportAnalysisUtils

it('shows what a metric lacks as "-" and "--", and never a grade for it', () => {
  const cards = dealAnalysisNewData()
  expect(cards.map(card => card.title).join()).toBe('心率,血氧,呼吸率,体温,血压,血糖,尿酸,血脂')
  expect(cards[0]).toMatchObject({ count: 0, listBean: [{ name: '正常', count: '--', ratio: '--' }, {}, {}], synthesizeList: { avg: '-', avgStatus: '', status: '' } })

  // Blood pressure is the fifth card. Its average of "0/0" loses the grade 正常 that came with it,
  // while the highest reading keeps its own.
  const [, , , , pressure] = dealAnalysisNewData({ dbMean: { avg: '0/0', avgStatus: '正常', max: '120/80', maxStatus: '正常', count: 1 } })
  expect(pressure.synthesizeList).toMatchObject({ avg: '-', avgStatus: '', max: '120/80', maxStatus: '正常' })
})

it('gives every band its share of all readings, and its own colour', () => {
  const [{ listBean, listNum }] = dealAnalysisNewData({ hrMean: { count: 8, normal: 5, bradycardia: 3, tachycardia: 0 } })
  expect(listNum.map(({ value }) => value)).toEqual([5, 3, 0])
  // The share is taken of `count`: 5 of 8 are 62.5 and 3 of 8 are 37.5. Colours go by the band's
  // position, so reordering the bands would change them.
  expect(listBean.map(({ ratio, bgColor }) => `${ratio} ${bgColor}`)).toEqual(['62.5 #16C495', '37.5 #FADB14', '0.0 #FFAF00'])
})

// A blank status counts as no data, and any word other than 正常 as abnormal. A metric without an
// icon gives an empty address, whatever its status.
it.each([
  ['心率', '正常', 'icon_report_hr.png'],
  ['心率', '偏高', 'icon_report_hr_abnormal.png'],
  ['心率', ' ', 'icon_report_hr_nodata.png'],
  ['步数', '正常', ''],
])('%s that is "%s" has the picture "%s"', (metric, status, picture) => {
  expect(buildMetricIconUrl(metric, status).split('/').pop()).toBe(picture)
})

it('tells days without a record from days with too little data', () => {
  expect([-2, -1, 0, 3, 4].map(healthStatuUtils.getHealthyTrendColor)).toEqual(['#F5F6F8', '#36ABEA', '#C8C9CC', '#FC7867', '#C8C9CC'])
  // Only -2 has the colour of an empty block. Here -1 shares the grey of 0, unlike in the line
  // above.
  expect([-2, -1, 0, 3].map(healthStatuUtils.getTrendColor)).toEqual(['#F5F6F8', '#C8C9CC', '#C8C9CC', '#FC7867'])
  expect(healthStatuUtils.buildHealthyTrendTotal({ healthy: 3 }).map(({ days, name }) => `${name}${days}`).join()).toBe('健康3,亚健康0,疾病0,数据不足0,建模中0')
})

it('dates a long strip every ten days, and labels the blocks of a short one', () => {
  // Builds days of March from the 1st on, so `days` must not exceed 31.
  const strip = (days: number, reportType = 2) => healthStatuUtils.buildHealthyTrendPoints(Array.from({ length: days }, (_, day) => ({ status: 1, date: `2026-03-${String(day + 1).padStart(2, '0')}` })), reportType)
  // Every tenth day from the first is dated, and the last one as well: day 30 closes the strip.
  // With eleven days the last is itself a tenth day and appears once.
  expect(axisDatesOf(strip(30))).toEqual(['03-01', '03-11', '03-21', '03-30'])
  expect(axisDatesOf(strip(11))).toEqual(['03-01', '03-11'])
  // Seven days still make a week, and the eighth turns the strip into a month.
  expect([trendLayoutOf(2, 7), trendLayoutOf(2, 8), trendLayoutOf(4, 12)]).toEqual(['week', 'month', 'year'])
  expect([strip(1)[0].dateTime, strip(1, 4)[0].dateTime]).toEqual(['03-01', '03'])
})
