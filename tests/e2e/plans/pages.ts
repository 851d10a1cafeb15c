import type { PageLines } from '~tests/pages'
import { PlanType } from '@/domain/plans/plans'

export default {
  'program/pages/healthProgram/healthProgram': { query: { userId: 1001 } },
  'program/pages/professionalProgram/professionalProgram': { query: { userId: 1001 } },
  'program/pages/professionalProgramDetail/professionalProgramDetail': { query: { id: 1, userId: 1001 } },
  'program/pages/weightManagementBasicInformation/weightManagementBasicInformationPage': { query: { id: 101, userId: 1001, cycleType: 2, dateType: 1, cycleNum: 3 } },
  'program/pages/weightManagementDetails/weightManagementDetailsPage': {
    query: { id: 101 },
    // No longer on sale.
    moreQueries: [{ id: 108 }],
  },
  'program/pages/weightManagementProgramAgreement/weightManagementProgramAgreement': {
    query: { planId: 1001005, bmi: 25.4, days: 28, title: '秋季巩固计划', type: 309 },
    moreQueries: [{}],
  },
  'program/pages/weightManagementProgramDetails/weightManagementProgramDetails': {
    query: { planId: 1001001 },
    // Not opened yet, and beginning in ten days.
    moreQueries: [{ planId: 1001005 }, { planId: 1001006 }],
  },
  'program/pages/weightPlanList/weightPlanListPage': { query: { proType: PlanType.Weight } },
  'program/pages/weightSchemeDetails/weightSchemeDetailsPage': { query: { planId: 1001001, dayIndex: 1, userId: 1001 } },
  'program/pages/personHealthProgram/personHealthProgram': { query: { id: 1 } },
  'setting/pages/butlerSolution/butlerSolution': { query: { userId: 1001 } },
  // Waiting for the exercise, running, and closed.
  'setting/pages/exerciseProgramDetail/exerciseProgramDetail': { query: { id: 2, isedit: true }, moreQueries: [{ id: 3, isedit: true }, { id: 6, isedit: true }] },
  'setting/pages/personalizedSolutionAdd/personalizedSolutionAdd': { query: { id: 1 }, moreQueries: [{ id: 1, bean: '{' }] },
  'program/pages/zhiHuiTestReport/zhiHuiTestReport': {
    query: { id: 1 },
    // With one abnormal value, and with none.
    moreQueries: [{ id: 2 }, { id: 3 }],
  },
} satisfies PageLines
