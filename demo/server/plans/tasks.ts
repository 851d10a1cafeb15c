/*
 * Builds the tasks for one day of a plan as blocks of advice, each paired with a code that decides
 * what completes it. tasksOn picks the list of the plan's type, turns the day number into a span
 * of time and asks clockInTimes whether something of the code's kind falls into it. Completion is
 * not stored here but worked out from the records on each call. Diet blocks go further and mark
 * each meal by itself.
 */
import type { Person } from '../data/people'
import type { StoredPlan } from './planTable'
import type { ProgrammeDimension } from '@/domain/plans/programme'
import { PlanType } from '@/domain/plans/plans'
import { DimensionType } from '@/domain/plans/programme'
import { IntegralTaskType as Task } from '@/domain/points/tasks'
import { RecordType } from '@/domain/vitals/metricCodes'
import { clockInTimes } from '../clockIn/calendarRoutes'
import { FOOT_CARE, MEDICINE } from '../clockIn/customKinds'
import { mealsOf } from '../data/readings'
import { timeOn } from '../data/readings/calendar'
import { custom, dietAdvice, exerciseAdvice, MEAL_TITLES, nutrientAdvice, risk, sleepAdvice } from './advice'

/** The kind of record by which a task counts as done, by the task's code. All other tasks stay to be done. */
const RECORDED: Record<number, number> = {
  [Task.DietClockIn]: RecordType.Diet,
  [Task.WaterClockIn]: RecordType.Water,
  [Task.ExerciseClockIn]: RecordType.Exercise,
  [Task.SleepClockIn]: RecordType.Sleep,
  [Task.NutrientsClockIn]: RecordType.Nutrients,
}
const { Glucose, BloodPressure, Weight, UricAcid, BloodFat, Diet, Sleep, Water, Exercise, Nutrients, BowelMovement } = RecordType
/**
 * Codes that are themselves the kind to look for. isDone asks RECORDED first, so a code found in
 * both would go by RECORDED.
 */
const RECORD_CODES = [Glucose, BloodPressure, Weight, UricAcid, BloodFat, Diet, Sleep, Water, Exercise, Nutrients, BowelMovement, MEDICINE, FOOT_CARE]

/** On a plan's n-th day there is nothing to do. */
const FREE_DAYS: Partial<Record<PlanType, number>> = { [PlanType.Glucose]: 10 }

/**
 * The code is sent out as clockInType and also decides through isDone whether the block is done.
 */
type Tasks = [block: ProgrammeDimension, code: number][]

/**
 * Functions instead of ready lists, because exerciseAdvice needs the origin of the request; each
 * call builds its blocks afresh.
 */
const tasksOf: Record<PlanType, (origin: string) => Tasks> = {
  [PlanType.Weight]: origin => [
    [dietAdvice(), RecordType.Diet],
    [exerciseAdvice(origin), RecordType.Exercise],
    [sleepAdvice(), RecordType.Sleep],
    [nutrientAdvice(), Task.NutrientsClockIn],
    [custom('称一称体重', '每天早晨起床后，空腹、穿同样的衣服称重。'), RecordType.Weight],
    [risk('血压偏高提醒', '减重期间血压会变化，请每周校准一次手表的血压。'), Task.CalibrateBloodPressure],
  ],
  [PlanType.Glucose]: origin => [
    [dietAdvice(1700, null), Task.DietClockIn],
    [exerciseAdvice(origin), Task.ExerciseClockIn],
    [custom('测一次血糖', '空腹和餐后两小时各测一次。'), RecordType.Glucose],
    [custom('足部护理', '每晚检查脚底和脚趾缝。'), FOOT_CARE],
    [risk('血糖建模须知', '手表出值前，请先读完须知。'), Task.GlucoseNotice],
  ],
  [PlanType.Sleep]: () => [
    [sleepAdvice(), Task.SleepClockIn],
    [custom('白天喝够水', '晚饭后少喝，免得起夜。'), Task.WaterClockIn],
    [custom('分享健康日报', '让家人也看到您昨晚睡得怎样。'), Task.ShareDayReport],
    [custom('请老友一起来', '有人做伴，更容易坚持。'), Task.InviteToRegister],
    [custom('记录体温', '这一项由管家代为填写。'), 6],
  ],
  [PlanType.Diet]: () => [
    [dietAdvice(1800, null), RecordType.Diet],
    [nutrientAdvice(), RecordType.Nutrients],
    [custom('写下今天的饮食', '在健康方案里记一笔。'), Task.HealthPlan],
    [custom('看看体质', '拍两张舌照，按体质选食材。'), Task.BuyTongueDiagnosis],
    [custom('防癌筛查', '每年一次，早发现早安心。'), Task.BuyCancerScreening],
    [custom('问问医生', '饮食和用药有冲突时，先问一声。'), Task.BuyConsultationCard],
    [risk('血压测量须知', '管家会在随访时讲解。'), Task.BloodPressureNotice],
  ],
}

/** The tasks of a plan's `dayIndex`-th day, counted from 1. What was eaten, done, slept or measured on that day counts. */
export function tasksOn(person: Person, plan: StoredPlan, dayIndex: number, origin: string): ProgrammeDimension[] {
  // A plan type without an entry gives undefined, which equals no day number, so only the glucose
  // plan has a free day, its 10th.
  if (FREE_DAYS[plan.proType] === dayIndex)
    return []
  // Day 1 is startDay itself, hence the - 1: with startDay 100, day 3 is 102. A plan that has not
  // begun has no day, so no span and nothing done.
  const day = plan.startDay === null ? undefined : plan.startDay + dayIndex - 1
  // Ends one millisecond before the next day begins, so neighbouring days do not overlap.
  const span = day === undefined ? undefined : [timeOn(day), timeOn(day + 1) - 1] as const
  // Kinds become titles here because the items of a diet block name their meal by title.
  const meals = span ? mealsOf(person, ...span).map(({ kind }) => MEAL_TITLES[kind]) : []

  function isDone(code: number) {
    // A code in neither table has no kind, so its task stays undone whatever was recorded. For the
    // others one record in the span is enough.
    const kind = RECORDED[code] ?? (RECORD_CODES.includes(code) ? code : undefined)
    return !!span && kind !== undefined && clockInTimes(person, kind, ...span).length > 0
  }

  return tasksOf[plan.proType](origin).map(([block, clockInType]) => {
    const status = Number(isDone(clockInType))
    // With only breakfast eaten, the breakfast item of a diet block gets 1 and lunch 0. Items of
    // other blocks take the status of their block.
    const isEaten = (mealType?: string | null) => Number(meals.includes(mealType ?? ''))
    const dimensionItems = (block.dimensionItems ?? []).map((item) => {
      const clockInStatus = block.dimensionType === DimensionType.Diet ? isEaten(item.mealType) : status
      return { ...item, clockInStatus, hasFinish: clockInStatus, type: clockInType }
    })
    // The block is spread first so that the marks worked out here replace any fields of the same
    // name in it.
    return { ...block, showClockIn: 1, clockInType, clockInStatus: status, dimensionItems }
  })
}
