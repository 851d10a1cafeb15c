import type { PageLines } from '~tests/pages'
import { PlanType } from '@/domain/plans/plans'

export default {
  'program/pages/weightManagementProgramDetails/weightManagementProgramDetails': {
    query: { planId: 1001001 },
    // Not opened yet, and beginning in ten days.
    moreQueries: [{ planId: 1001005 }, { planId: 1001006 }],
  },
  'program/pages/weightPlanList/weightPlanListPage': { query: { proType: PlanType.Weight } },
} satisfies PageLines
