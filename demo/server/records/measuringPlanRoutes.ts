/*
 * Keeps one blood pressure measuring plan for each person and answers with it and the state of the
 * current week. Saving checks the plan and then changes the stored row or adds one; reading works
 * out the days afresh from the records, so a new measurement shows without touching the plan.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { BpMeasuringPlan, BpPlanSettings } from '@/domain/records/measuringPlan'
import { MOST_PLAN_TIMES, PlanDayStatus, planWeekdays } from '@/domain/records/measuringPlan'
import { getWeekBounds } from '@/utils/DateUtils'
import { FATHER } from '../data/cast'
import { refuse } from '../endpoint'
import { table } from '../state'
import { recordsOf } from './records'

const plans = table<BpPlanSettings & { personId: number }>(() => [{ personId: FATHER, weeks: '1,2,3,5,7', times: [{ time: '07:00' }, { time: '20:00' }], isOpen: 1 }])

const planOf = (person: Person) => plans.find(plan => plan.personId === person.id)

/** A planned day of this week is done by any blood pressure on record for it. */
function currentWeek(person: Person, weeks: string) {
  const { startOfWeek } = getWeekBounds(Date.now())
  return planWeekdays.map(({ key }, index) => {
    // The index counts days from the start of the week, so planWeekdays must follow the same order
    // as the week.
    const day = startOfWeek.add(index, 'day')
    const isMeasured = recordsOf(person, 'bloodPressure', +day, +day.endOf('day')).length > 0
    // With weeks '1,2,3,5,7' the day '4' is NotSet even if it was measured. A planned day still to
    // come reads NotDone.
    return { week: key, status: !weeks.split(',').includes(key) ? PlanDayStatus.NotSet : isMeasured ? PlanDayStatus.Done : PlanDayStatus.NotDone }
  })
}

export const measuringPlans: Routes = {
  'GET customer/healthData/getUserHealhDbpPlan': ({ user }): BpMeasuringPlan | undefined => {
    const plan = planOf(user)
    return plan && { weeks: plan.weeks, times: plan.times, isOpen: plan.isOpen, dateList: currentWeek(user, plan.weeks) }
  },

  'POST customer/healthData/saveUserHealthDbpPlan': ({ user, params: { weeks, times, isOpen } }) => {
    // Weekdays must be digits from 1 to 7 with single commas between them: '1,3' passes, while ''
    // and '1,' don't.
    if (!/^[1-7](?:,[1-7])*$/.test(weeks) || !times?.length || times.length > MOST_PLAN_TIMES)
      refuse('测量计划不完整')
    const plan = planOf(user)
    if (plan)
      Object.assign(plan, { weeks, times, isOpen })
    else
      plans.push({ personId: user.id, weeks, times, isOpen })
  },
}
