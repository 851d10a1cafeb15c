/*
 * Answers the requests for a user's plans, glucose targets and sleep evaluation. An evaluation
 * belongs to one person and day, so a second one on the same day changes the stored entry instead
 * of adding another.
 */
import type { Routes } from '../endpoint'
import { dayOf } from '../data/readings/calendar'
import { refuse } from '../endpoint'
import { glucoseTargetsOf, plansOf, sleepEvaluations, sleepEvaluationToday } from './plans'

export const plans: Routes = {
  'POST customer/weight/findDefaultPlanList': ({ user }) => plansOf(user),
  'POST customer/weight/findDefaultPlan': ({ user, params }) => plansOf(user).find(plan => plan.proType === params.proType) ?? null,
  'POST healthdata/bloodsugarbusiness/findBloodSugarInfoList': ({ user }) => glucoseTargetsOf(user),

  'POST v2/user/healthmanage/sleepplans/evaluation/add': ({ user, params: { score, description = '' } }) => {
    // includes compares strictly, so a score sent as the text '3' is refused too.
    if (![1, 2, 3, 4, 5].includes(score))
      refuse('请选择睡眠评价')
    const earlier = sleepEvaluationToday(user)
    if (earlier)
      Object.assign(earlier, { score, description })
    else
      sleepEvaluations.push({ personId: user.id, day: dayOf(Date.now()), score, description })
  },
}
