import type { Figure } from '@/domain/vitals/vitalSigns'
import { hasValue, numberOrZero, toPercent } from '@/utils/numbers'

/** A plan's `proType`. */
export enum PlanType {
  Weight = 2,
  Glucose = 3,
  Sleep = 4,
  Diet = 5,
}

/** Any other status, and none, means that the plan is over. */
export enum PlanStatus {
  Waiting = 0,
  Running = 1,
}

/** Weights are in kg. */
interface WeightPlanFields {
  initWeight?: number | null
  targetWeight?: number | null
  /** The caption of `completeWeight`. */
  targetName?: string | null
  /** How much of the planned change is done. */
  completeWeight?: number | null
  /** In percent; it may exceed 100. */
  progress?: number | null
  weight?: number | null
  bmi?: Figure
  levelName?: string | null
  color?: string | null
  /** Against the reading before; null when there is none. */
  compareWeightValue?: Figure
  /** 1: it rose. */
  compareWeightResult?: Figure
  compareBmiValue?: Figure
  compareBmiResult?: Figure
}

interface GlucosePlanFields {
  /** The latest reading, graded by the back end, and the figures of the period. In mmol/L. */
  bloodSugarPlanVo?: {
    dataValue?: Figure
    time?: number | string
    /** The moment of measuring, such as "空腹". */
    remark?: string | null
    statusName?: string
    color?: string
    amplitude?: number | null
    max?: number | null
    min?: number | null
  } | null
  /** The share of readings within target, from 0 to 1. */
  bloodSugarChartsData?: { complianceRate?: Figure } | null
}

interface SleepPlanFields {
  // The score comes under one of four names: read it with `sleepScoreOf`.
  score?: Figure
  sleepScore?: Figure
  completion?: Figure
  planScore?: Figure
  scoreName?: string | null
  scoreColor?: string | null
  /** In seconds; null without a night on record. */
  startTime?: number | null
  endTime?: number | null
  deepSleepMinute?: number | null
  lightSleepMinute?: number | null
  remSleepMinute?: number | null
  /** 0: the user has not yet said how he slept. */
  sleepEvaluationStatus?: number
  sleepEvaluatScore?: Figure
  sleepEvaluationScore?: Figure
  sleepEvaluatDescription?: string | number | null
  sleepEvaluationDescription?: string | number | null
}

/** The names under which each daily completion rate may come, the preferred one first. */
const RATE_NAMES = {
  average: ['averageRate', 'avgRate', 'averagePunchRate', 'avgClockRate'],
  highest: ['maxRate', 'maxPunchRate', 'maxClockRate', 'highestRate'],
  lowest: ['minRate', 'minPunchRate', 'minClockRate', 'lowestRate'],
} as const

type Rate = keyof typeof RATE_NAMES

/** Today's clock-ins of a diet plan, and the rates of its period in percent. */
interface DietPlanDay extends Partial<Record<typeof RATE_NAMES[Rate][number], Figure>> {
  completedCount?: Figure
  totalCount?: Figure
  /** The days with at least one clock-in. */
  accumulatedDays?: Figure
  breakfastCompleted?: boolean
  lunchCompleted?: boolean
  dinnerCompleted?: boolean
  snackCompleted?: boolean
}

/** One of the user's current plans. It has the fields of its `proType` only. */
export interface DefaultPlanRecord extends WeightPlanFields, GlucosePlanFields, SleepPlanFields {
  id?: number | string
  /** Tells the plans of one list apart. */
  type?: number | string
  proType?: PlanType
  programmeName?: string | null
  status?: number
  currentDay?: number
  totalDay?: number
  homeManagementDayVo?: DietPlanDay | null
}

/** The range to keep at one moment of measuring, such as "空腹". In mmol/L. */
export interface BloodSugarTarget {
  name: string
  min: number
  max: number
}

export const wholeCount = (figure: Figure) => Math.floor(numberOrZero(figure))

export const weightText = (kg: Figure) => numberOrZero(kg) ? Number(kg).toFixed(2) : '--'

export const compliancePercentOf = (plan: GlucosePlanFields) => Math.round(numberOrZero(plan.bloodSugarChartsData?.complianceRate) * 100)

export const sleepScoreOf = (plan: SleepPlanFields) => toPercent(plan.score ?? plan.sleepScore ?? plan.completion ?? plan.planScore)

export function clockInsToday(day: DietPlanDay) {
  const [done, due] = [wholeCount(day.completedCount), wholeCount(day.totalCount)]
  return { done, due, percent: due > 0 ? Math.round(done / due * 100) : 0 }
}

/** What a finished diet plan has come to. */
export function dietStatisticsOf(day: DietPlanDay) {
  function rateText(rate: Rate) {
    const value = Number(RATE_NAMES[rate].map(name => day[name]).find(hasValue))
    return Number.isFinite(value) ? value.toFixed(2) : '--'
  }

  return [
    { label: '累计打卡天数', value: hasValue(day.accumulatedDays) ? day.accumulatedDays : '--', unit: '天', tip: '计划统计周期内，你完成任意 1 项健康打卡的总天数。只要当天完成了至少 1 项任务，就会被记为 1 个有效打卡天。' },
    { label: '平均打卡率', value: rateText('average'), unit: '%', tip: '计划统计周期内，每日打卡完成率的平均值，反映你的整体坚持情况。计算方式：周期内每日完成率总和 ÷ 累计打卡天数' },
    { label: '最高打卡率', value: rateText('highest'), unit: '%', tip: '计划统计周期内，你单日打卡完成率的最高值，代表你打卡状态最好的一天。' },
    { label: '最低打卡率', value: rateText('lowest'), unit: '%', tip: '计划统计周期内，你单日打卡完成率的最低值，代表你打卡状态最松懈的一天。' },
  ]
}

/** How the user says he slept: a score from 1 to 5, and his own words. */
export interface SleepEvaluation {
  score: number
  remark: string
}

export interface SleepEvaluationPrefill extends Pick<SleepPlanFields, 'sleepEvaluatScore' | 'sleepEvaluatDescription' | 'score'> {
  remark?: string | number | null
}

const SATISFIED = 4

/** What the form starts with. The back end writes 0 where there is no score or no remark. */
export function sleepEvaluationFrom(prefill: SleepEvaluationPrefill): SleepEvaluation {
  const score = numberOrZero(prefill.sleepEvaluatScore ?? prefill.score) || SATISFIED
  const remark = String(prefill.sleepEvaluatDescription ?? prefill.remark ?? '')
  return { score: Math.min(5, Math.max(1, Math.round(score))), remark: remark === '0' ? '' : remark.trim() }
}
