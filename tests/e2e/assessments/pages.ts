import type { PageLines } from '~tests/pages'

const riskSummary = { createTime: '2026-06-10 15:09:02', hscore: 55, dscore: 35.5, cscore: 12, ascore: 80, hrisk: '高风险', drisk: '中风险', crisk: '低风险', arisk: '很高风险' }
const symptoms = { name: '症状', count: 1, addList: [{ name: '头晕头痛' }], hasList: [], delList: [] }

export default {
  'package-health-self/pages/healthSelfTestH5/healthSelfTestH5': { query: { surveyId: 1 } },
  'package-health-self/pages/healthSelfTestDetailH5/healthSelfTestDetailH5': { query: { testPaper: 12, surveyId: 1, surveyType: 1, userId: 1001 } },
  'package-health-self/pages/healthSelfInspectionDetail/healthSelfInspectionDetail': { query: { id: 12 } },
  'package-health-self/pages/healthSymptom/healthSymptom': { query: { bean: symptoms } },
  'package-health-self/pages/healthSelfTestMain/healthSelfTestMain': { query: { surveyId: 1 } },
  'package-health-self/pages/healthSelfTestRecords/healthSelfTestRecords': { query: { surveyId: 1 } },
  'package-health-self/pages/healthRiskAssessment/healthRiskAssessment': { query: { type: 1, bean: riskSummary } },
  'package-health-self/pages/healthRiskDetail/healthRiskDetail': { query: { bean: { type: 1, createTime: riskSummary.createTime, score: 55, title: '高血压风险评估报告', level: '高风险' } } },
  'setting/pages/psychologicalRecords/psychologicalRecords': { query: { type: 1 } },
  'program/pages/physicalfitnessConclusion/physicalfitnessConclusion': { query: { userId: 1001, id: 12 } },
} satisfies PageLines
