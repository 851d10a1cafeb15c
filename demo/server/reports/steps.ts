/*
 * Adds up the steps of each report day and measures them against a daily goal. Days without
 * readings stay undefined from stepsByDay onwards, so they lower neither the average nor the share
 * of days that met the goal. The average over the period decides both the figures and the closing
 * advice.
 */
import type { Person } from '../data/people'
import type { ReportDay, ReportPeriod } from './reportDays'
import type { MotionAnalysis } from '@/domain/reports/motionAnalysis'
import { mean } from '../vitals/monitorPeriods'
import { blocksOf, readingsByDay } from './reportDays'

const DAILY_GOAL = 7000

function conclusionOf(avgSteps: number, isOneDay: boolean) {
  const [walked, missing] = [isOneDay ? `这一天走了${avgSteps}步` : `平均每天走${avgSteps}步`, DAILY_GOAL - avgSteps]
  // At an average of 5400 steps 1600 are missing, which rounds up to two thousands and so to 20
  // minutes.
  return missing <= 0
    ? `${walked}，达到了${DAILY_GOAL}步的目标。请穿软底鞋，走路前后各拉伸五分钟。`
    : `${walked}，离${DAILY_GOAL}步的目标还差${missing}步，晚饭后再散步${Math.ceil(missing / 1000) * 10}分钟就够了。`
}

/** A day on which the watch was not worn has none. */
export function stepsByDay(person: Person, days: ReportDay[]) {
  return readingsByDay(person, 'steps', days).map(readings => readings.length ? readings.reduce((sum, { value }) => sum + value, 0) : undefined)
}

export function motionAnalysisOf(person: Person, days: ReportDay[], period: ReportPeriod): MotionAnalysis {
  const steps = stepsByDay(person, days)
  const counted = days.map((reportDay, index) => ({ ...reportDay, steps: steps[index] }))
  const averageOf = (rows: typeof counted) => {
    const known = rows.flatMap(({ steps }) => steps ?? [])
    return known.length ? Math.round(mean(known)) : null
  }
  const avgSteps = averageOf(counted)
  // Compared with null, because an average of 0 steps is still a result.
  if (avgSteps === null)
    return { list: [], summary: '请佩戴手表走动，步数会自动同步到这里。' }

  // The rate is out of these days: 3 of 4 worn days on goal make 75, even in a week.
  const worn = counted.flatMap(({ steps }) => steps ?? [])
  const compliantDays = worn.filter(steps => steps >= DAILY_GOAL).length
  return {
    sumSteps: worn.reduce((sum, steps) => sum + steps, 0),
    avgSteps,
    stepReference: DAILY_GOAL,
    compliantDays,
    complianceRate: Math.round(100 * compliantDays / worn.length),
    // A month of a year has the mean of its days, so that the goal holds for it too.
    list: blocksOf(counted, period).map(({ date, rows }) => ({ date, steps: averageOf(rows) })),
    summary: conclusionOf(avgSteps, days.length === 1),
  }
}
