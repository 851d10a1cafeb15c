// The figures of the plans on the health tab, worked out from a person's readings.
import type { Person } from '../data/people'
import type { StoredPlan } from './planTable'
import type { BloodSugarTarget, DefaultPlanRecord } from '@/domain/plans/plans'
import { MEALS } from '@/domain/clockIn/meals'
import { PlanType } from '@/domain/plans/plans'
import { colors } from '@/theme'
import { mealsOf, minutesIn, nightsOf, readingsOf, readingsOfDay, scoreOfNight } from '../data/readings'
import { DAY, dayOf, recordedDays, timeOn } from '../data/readings/calendar'
import { lifeOf } from '../data/readings/lives'
import { GLUCOSE_TAGS, glucoseTagAt } from '../records/pastRecords'
import { glucoseGrade } from '../records/recordAnswer'
import { bmiOf } from '../scale/bodyComposition'
import { bmiLevelOf } from '../scale/bodyIndices'
import { table } from '../state'
import { glucoseStandardOf } from '../vitals/standards'
import { planState, planTableOf } from './planTable'

/** One for each person and day. */
export const sleepEvaluations = table<{ personId: number, day: number, score: number, description: string }>()

/** What a test lays over the plans of one type, to show them waiting, over or without figures. */
export const planChanges = table<DefaultPlanRecord & { proType: PlanType }>()

type Grades = [from: number, name: string, color: string][]

const SLEEP_GRADES: Grades = [[90, '优秀', colors.good.DEFAULT], [75, '良好', colors.ring.start], [60, '一般', colors.caution.DEFAULT], [0, '较差', colors.danger.DEFAULT]]
const MEAL_KINDS = MEALS.map(({ name }) => name)

const gradeOf = (grades: Grades, value: number) => grades.find(([from]) => value >= from)!
const round = (value: number, decimals = 1) => Number(value.toFixed(decimals))
const today = () => dayOf(Date.now())

function weightPlan(person: Person, { startDay, initWeight, targetWeight }: StoredPlan): DefaultPlanRecord {
  if (!initWeight || !targetWeight)
    return {}
  const weights = readingsOf(person, 'weight', timeOn(recordedDays()[0]))
  // A newcomer has not weighed himself since he made the plan.
  const latest = weights.at(-1)?.value ?? initWeight
  const previous = weights.at(-2)?.value ?? latest
  const lost = startDay === null ? 0 : Math.max(0, round(initWeight - latest))
  const [bmi, previousBmi] = [latest, previous].map(kg => bmiOf(kg, person.height ?? 170))
  const { levelName, color } = bmiLevelOf(bmi)
  const direction = latest > previous ? 1 : 2
  return {
    initWeight,
    targetWeight,
    targetName: '已减重',
    completeWeight: lost,
    progress: initWeight > targetWeight ? Math.round(lost / (initWeight - targetWeight) * 100) : 0,
    weight: latest,
    bmi,
    levelName,
    color,
    compareWeightValue: round(Math.abs(latest - previous)) || null,
    compareWeightResult: direction,
    compareBmiValue: round(Math.abs(bmi - previousBmi)) || null,
    compareBmiResult: direction,
  }
}

/** The same range at every moment, so that a reading has one grade on the tile and in the plan. */
export function glucoseTargetsOf(person: Person): BloodSugarTarget[] {
  return GLUCOSE_TAGS.map(name => ({ name, ...glucoseStandardOf(person) }))
}

function glucosePlan(person: Person): DefaultPlanRecord {
  const readings = readingsOfDay(person, 'glucose', Date.now())
  if (!readings.length)
    return {}
  const target = glucoseStandardOf(person)
  const isOnTarget = (value: number) => target.min <= value && value <= target.max
  const values = readings.map(({ value }) => value)
  const [min, max] = [Math.min(...values), Math.max(...values)]
  const { time, value, record } = readings.at(-1)!
  return {
    bloodSugarPlanVo: { dataValue: value, time, remark: record?.remark || glucoseTagAt(lifeOf(person)!, time), ...glucoseGrade(person, value), amplitude: round(max - min), max, min },
    bloodSugarChartsData: { complianceRate: round(values.filter(isOnTarget).length / values.length, 3) },
  }
}

export const sleepEvaluationToday = (person: Person) => sleepEvaluations.find(({ personId, day }) => personId === person.id && day === today())

function sleepPlan(person: Person): DefaultPlanRecord {
  const evaluation = sleepEvaluationToday(person)
  const plan = {
    sleepEvaluationStatus: evaluation ? 1 : 0,
    sleepEvaluatScore: evaluation?.score,
    sleepEvaluatDescription: evaluation?.description,
  }
  const night = nightsOf(person, Date.now() - 2 * DAY).at(-1)
  if (!night)
    return { ...plan, startTime: null, endTime: null }
  const score = scoreOfNight(night)
  const [, scoreName, scoreColor] = gradeOf(SLEEP_GRADES, score)
  return {
    ...plan,
    score,
    scoreName,
    scoreColor,
    startTime: Math.floor(night.start / 1000),
    endTime: Math.floor(night.end / 1000),
    deepSleepMinute: minutesIn(night, 'deep'),
    lightSleepMinute: minutesIn(night, 'light'),
    remSleepMinute: minutesIn(night, 'rem'),
  }
}

function dietPlan(person: Person, { startDay }: StoredPlan): DefaultPlanRecord {
  const meals = mealsOf(person, timeOn(startDay ?? today()))
  const kindsOn = (day: number) => MEAL_KINDS.filter(name => meals.some(({ time, kind }) => kind === name && dayOf(time) === day))
  const rates = [...new Set(meals.map(({ time }) => dayOf(time)))].map(day => kindsOn(day).length / MEAL_KINDS.length * 100)
  const eaten = kindsOn(today())
  return {
    homeManagementDayVo: {
      completedCount: eaten.length,
      totalCount: MEAL_KINDS.length,
      accumulatedDays: rates.length,
      ...rates.length && { averageRate: rates.reduce((sum, rate) => sum + rate) / rates.length, maxRate: Math.max(...rates), minRate: Math.min(...rates) },
      ...Object.fromEntries(MEAL_KINDS.map(kind => [`${kind}Completed`, eaten.includes(kind)])),
    },
  }
}

const figuresOf: Record<PlanType, (person: Person, plan: StoredPlan) => DefaultPlanRecord> = {
  [PlanType.Weight]: weightPlan,
  [PlanType.Glucose]: glucosePlan,
  [PlanType.Sleep]: sleepPlan,
  [PlanType.Diet]: dietPlan,
}

/** What the health tab shows: one plan of each kind. */
export function plansOf(person: Person): DefaultPlanRecord[] {
  return planTableOf(person).filter(({ isShown }) => isShown).sort((a, b) => a.proType - b.proType).map((plan, index) => ({
    id: plan.id,
    type: index + 1,
    proType: plan.proType,
    programmeName: plan.name,
    status: planState(plan),
    currentDay: plan.startDay === null ? 0 : Math.max(0, today() - plan.startDay + 1),
    totalDay: plan.length,
    ...figuresOf[plan.proType](person, plan),
    ...planChanges.find(change => change.proType === plan.proType),
  }))
}
