// Everyone with a life on record follows four plans. Their figures are worked out from his readings.
import type { Person } from '../data/people'
import type { BloodSugarTarget, DefaultPlanRecord } from '@/domain/plans/plans'
import { MEALS } from '@/domain/clockIn/meals'
import { PlanStatus, PlanType } from '@/domain/plans/plans'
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

function weightPlan(person: Person): DefaultPlanRecord {
  const programmeName = '体重管理计划'
  const weights = readingsOf(person, 'weight', timeOn(recordedDays()[0]))
  if (!weights.length)
    return { programmeName, currentDay: 1 }
  const latest = weights.at(-1)!.value
  const previous = weights.at(-2)?.value ?? latest
  // The plan began on the morning when the scale showed the most.
  const first = weights.filter(({ time }) => time < Date.now() - 7 * DAY).reduce((most, reading) => reading.value > most.value ? reading : most, weights[0])
  const targetWeight = Math.round(first.value - 2)
  const lost = Math.max(0, round(first.value - latest))
  const [bmi, previousBmi] = [latest, previous].map(kg => bmiOf(kg, person.height ?? 170))
  const { levelName, color } = bmiLevelOf(bmi)
  const direction = latest > previous ? 1 : 2
  return {
    programmeName,
    currentDay: today() - dayOf(first.time) + 1,
    initWeight: first.value,
    targetWeight,
    targetName: '已减重',
    completeWeight: lost,
    progress: Math.round(lost / (first.value - targetWeight) * 100),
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
  const plan = { programmeName: '血糖管理计划', currentDay: 12 }
  const readings = readingsOfDay(person, 'glucose', Date.now())
  if (!readings.length)
    return plan
  const target = glucoseStandardOf(person)
  const isOnTarget = (value: number) => target.min <= value && value <= target.max
  const values = readings.map(({ value }) => value)
  const [min, max] = [Math.min(...values), Math.max(...values)]
  const { time, value, record } = readings.at(-1)!
  return {
    ...plan,
    bloodSugarPlanVo: { dataValue: value, time, remark: record?.remark || glucoseTagAt(lifeOf(person)!, time), ...glucoseGrade(person, value), amplitude: round(max - min), max, min },
    bloodSugarChartsData: { complianceRate: round(values.filter(isOnTarget).length / values.length, 3) },
  }
}

export const sleepEvaluationToday = (person: Person) => sleepEvaluations.find(({ personId, day }) => personId === person.id && day === today())

function sleepPlan(person: Person): DefaultPlanRecord {
  const evaluation = sleepEvaluationToday(person)
  const plan = {
    programmeName: '睡眠改善计划',
    currentDay: 9,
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

function dietPlan(person: Person): DefaultPlanRecord {
  const currentDay = 16
  const meals = mealsOf(person, timeOn(today() - currentDay + 1))
  const kindsOn = (day: number) => MEAL_KINDS.filter(name => meals.some(({ time, kind }) => kind === name && dayOf(time) === day))
  const rates = [...new Set(meals.map(({ time }) => dayOf(time)))].map(day => kindsOn(day).length / MEAL_KINDS.length * 100)
  const eaten = kindsOn(today())
  return {
    programmeName: '饮食管理计划',
    currentDay,
    homeManagementDayVo: {
      completedCount: eaten.length,
      totalCount: MEAL_KINDS.length,
      accumulatedDays: rates.length,
      ...rates.length && { averageRate: rates.reduce((sum, rate) => sum + rate) / rates.length, maxRate: Math.max(...rates), minRate: Math.min(...rates) },
      ...Object.fromEntries(MEAL_KINDS.map(kind => [`${kind}Completed`, eaten.includes(kind)])),
    },
  }
}

const figuresOf = [[PlanType.Weight, weightPlan], [PlanType.Glucose, glucosePlan], [PlanType.Sleep, sleepPlan], [PlanType.Diet, dietPlan]] as const

export function plansOf(person: Person): DefaultPlanRecord[] {
  if (!lifeOf(person))
    return []
  return figuresOf.map(([proType, figures], index) => ({
    id: person.id * 10 + proType,
    type: index + 1,
    proType,
    status: PlanStatus.Running,
    totalDay: 90,
    ...figures(person),
    ...planChanges.find(change => change.proType === proType),
  }))
}
