/*
 * Supplies the queries with which the assessment pages are opened. Some need just an id or a type,
 * while others expect a whole object as `bean`. The risk data is computed from the father's demo
 * readings by the same functions that the server and the app use, so it keeps in step with them.
 */
import type { PageLines } from '~tests/pages'
import { riskReportsOf } from '@/domain/assessments/risks'
import { riskSummary, riskTestsOf } from '~demo/server/assessments/risks'
import { FATHER, personById } from '~demo/server/data/people'

/**
 * The summary of the first of his risk tests. The assessment page gets it whole, and the detail
 * page gets the first report drawn from it.
 */
const risks = riskSummary(riskTestsOf(personById(FATHER)!)[0])
/**
 * One symptom, with the lists of kept and removed ones empty.
 */
const symptoms = { name: '症状', count: 1, addList: [{ name: '头晕头痛' }], hasList: [], delList: [] }

/**
 * `satisfies` checks the entries against `PageLines` but keeps their exact types.
 */
export default {
  'package-health-self/pages/healthSelfTestH5/healthSelfTestH5': { query: { surveyId: 1 } },
  'package-health-self/pages/healthSelfTestDetailH5/healthSelfTestDetailH5': { query: { testPaper: 12, surveyId: 1, surveyType: 1, userId: 1001 } },
  'package-health-self/pages/healthSelfInspectionDetail/healthSelfInspectionDetail': { query: { id: 12 } },
  'package-health-self/pages/healthSymptom/healthSymptom': { query: { bean: symptoms } },
  'package-health-self/pages/healthSelfTestMain/healthSelfTestMain': { query: { surveyId: 1 } },
  'package-health-self/pages/healthSelfTestRecords/healthSelfTestRecords': { query: { surveyId: 1 } },
  'package-health-self/pages/healthRiskAssessment/healthRiskAssessment': { query: { type: 1, bean: risks } },
  'package-health-self/pages/healthRiskDetail/healthRiskDetail': { query: { bean: riskReportsOf(risks)[0] } },
  'setting/pages/psychologicalRecords/psychologicalRecords': { query: { type: 1 } },
  'program/pages/physicalfitnessConclusion/physicalfitnessConclusion': { query: { userId: 1001, id: 12 } },
  'program/pages/healthAssessment/healthAssessmentPage': { query: { answerId: 1, status: 1 } },
  'setting/pages/diseaseWarning/diseaseWarning': { query: { userId: 1001 } },
  'setting/pages/diseaseWarningDetail/diseaseWarningDetail': { query: { bean: { type: '高血压', riskData: '12.3', content: '<p>每天吃盐不超过 5 克</p>' } } },
} satisfies PageLines
