// One day's sleep in figures and grades. Lengths are minutes.
import type { SleepDaySummary } from './sleepAnswers'
import type { SleepRecord } from './sleepSegments'
import { numberOrZero, splitMinutes } from '@/utils/numbers'

export interface SleepNowAnswer {
  /** Empty when the watch gave nothing for the day. */
  value?: SleepRecord[] | null
  model?: { deepSleepTotal: number, lightSleepTotal: number, score?: number | null } | null
  score?: number | null
  sleepTotalDiff?: number | null
  deepSleepDiff?: number | null
  lightSleepDiff?: number | null
}

/** The `dataValue` of a sleep that was entered by hand, as JSON. */
export interface ManualSleepValue {
  sleepTotal: number
  star: number
}

export interface ManualSleepEntry {
  userId: number
  upType: number
  star: number
  /** "2026-06-16 23:10:00", as is the end. */
  startTime: string
  endTime: string
}

export interface SleepFigure {
  total: number
  /** Of the whole night, in percent. */
  share?: number
  grade: { text: string, color: string }
  change: number
}

const TOTAL_COLORS = { normal: '#008465', other: '#FE8D02' }
const SHARE_COLORS = { normal: '#0DAA69', other: '#E8833F' }
/** The lowest score of each number of stars. */
const STAR_SCORES = [1, 40, 60, 80, 95]

function gradeOf(isLow: boolean, isHigh: boolean, { normal, other }: typeof TOTAL_COLORS) {
  return { text: isLow ? '偏低' : isHigh ? '偏高' : '正常', color: isLow || isHigh ? other : normal }
}

/** 425 as "7" and "05". */
export function hoursAndMinutes(total: number) {
  const [hours, minutes] = splitMinutes(Math.round(total))
  return { hours: String(hours), minutes: String(minutes).padStart(2, '0') }
}

export function nightFiguresOf({ model, score: ownScore, sleepTotalDiff, deepSleepDiff, lightSleepDiff }: SleepNowAnswer) {
  const [deep, light] = [model?.deepSleepTotal, model?.lightSleepTotal].map(numberOrZero)
  const total = deep + light
  const [deepShare, lightShare] = [deep, light].map(part => total ? Math.round(100 * part / total) : 0)
  const score = Math.max(0, Math.floor(numberOrZero(ownScore ?? model?.score)))
  return {
    score,
    stars: STAR_SCORES.filter(lowest => score >= lowest).length,
    whole: { total, grade: gradeOf(total <= 360, total > 600, TOTAL_COLORS), change: numberOrZero(sleepTotalDiff) },
    deep: { total: deep, share: deepShare, grade: gradeOf(deepShare < 20, deepShare > 60, SHARE_COLORS), change: numberOrZero(deepSleepDiff) },
    light: { total: light, share: lightShare, grade: gradeOf(false, lightShare >= 55, SHARE_COLORS), change: numberOrZero(lightSleepDiff) },
  }
}

/** The grades that the back end gave the night, which the monitor shows too. Ours stand in for those that it lacks. */
export function nightGradesOf({ whole, deep, light }: ReturnType<typeof nightFiguresOf>, night?: SleepDaySummary | null) {
  const gradeOr = (own: SleepFigure['grade'], text?: string | null, color?: string | null) => text ? { text, color: color || SHARE_COLORS[text === '正常' ? 'normal' : 'other'] } : own
  return {
    whole: gradeOr(whole.grade, night?.totalDurationStatus, night?.totalDurationStatusColor),
    deep: gradeOr(deep.grade, night?.deepSleepStatus, night?.deepSleepStatusColor),
    light: gradeOr(light.grade, night?.lightSleepTotalStatus),
  }
}
