import type { PhysiologicalMetricsReport } from '@/domain/reports/physiologicalMetrics'
import { expect, it } from 'vitest'
import { dealReportAnalysisUtils } from '@/package-health-self/utils/dealReportAnalysisUtils'
import { figuresOf } from './metricFigures'

it.each<[string, PhysiologicalMetricsReport, string, string[]]>([
  ['blood fats without a word', { bloodFat: { count: 1, tcAvg: 7.4, ldlAvg: 6.2, ldlAvgStatus: '偏高' } }, '', ['7.4 ', '- ', '- ', '6.2 偏高']],
  ['high blood pressures called low and normal', { dbMean: { count: 2, avg: '185/55', avgStatus: '低血压', max: '185/95', maxStatus: '正常', min: '85/55', minStatus: '低血压', status: '低血压' } }, '3级高血压', ['185/55 3级高血压', '185/95 3级高血压', '85/55 低血压']],
])('calls no figure better than it is: %s', (_, report, status, figures) => {
  const card = dealReportAnalysisUtils.dealAnalysisNewData(report).find(({ count }) => count)!
  expect([card.synthesizeList.status, figuresOf(card).map(({ value, status }) => `${value} ${status}`)]).toEqual([status, figures])
})
