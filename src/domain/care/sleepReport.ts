// The bed monitor's sleep reports as the back end gives them. Times and durations are in seconds.
import type { BodySample } from './bodyData'
import { colors } from '@/theme'
import { splitMinutes } from '@/utils/numbers'

type Amount = number | null

export enum ElderlySleepStage {
  Nobody,
  Awake,
  Light,
  Deep,
}

/** From the top of the chart down. */
export const elderlySleepStages: Record<ElderlySleepStage, { name: string, color: string }> = {
  [ElderlySleepStage.Nobody]: { name: '无人', color: '#E24E4E' },
  [ElderlySleepStage.Awake]: { name: '清醒', color: colors.sleepStage.awake },
  [ElderlySleepStage.Light]: { name: '浅睡', color: colors.sleepStage.light },
  [ElderlySleepStage.Deep]: { name: '深睡', color: colors.sleepStage.deep },
}

export interface ElderlySleepStageBlock {
  startTime: number
  endTime: number
  type: ElderlySleepStage
}

export type ElderlyVitalSample = BodySample<number>

/** One stay in bed. */
export interface ElderlySleepSegment {
  goBed?: Amount
  leaveBed?: Amount
  sleepStart?: Amount
  sleepEnd?: Amount
  /** The score. */
  evaluation?: Amount
  deepTime?: Amount
  lightTime?: Amount
  soberTime?: Amount
  noBodyTime?: Amount
  sleepDataList?: ElderlySleepStageBlock[] | null
  heartRateList?: ElderlyVitalSample[] | null
  respList?: ElderlyVitalSample[] | null
  bodyMovementList?: ElderlyVitalSample[] | null
}

/** A day without readings has no `avg`. */
export interface ElderlySleepRange {
  min?: Amount
  avg?: Amount
  max?: Amount
}

export interface SleepTotals {
  totalSleepTime?: Amount
  deepTime?: Amount
  lightTime?: Amount
}

/** What weeks and months both have. `Day` is what else an entry of their lists holds. */
export interface DailyFigures<Day = unknown> {
  turnRespList?: (Day & { count?: Amount })[] | null
  respiratoryRespList?: (Day & ElderlySleepRange)[] | null
  hrRespList?: (Day & ElderlySleepRange)[] | null
  respMap?: ElderlySleepRange | null
  hrMap?: ElderlySleepRange | null
}

export interface SleepDayReport {
  itemList?: ElderlySleepSegment[] | null
}

/** Its lists begin on Monday. */
export interface SleepWeekReport extends SleepTotals, DailyFigures {
  previonusWeek?: SleepTotals | null
  sleepRespList?: { deep?: Amount, light?: Amount, sober?: Amount }[] | null
  bedRespList?: { time?: Amount }[] | null
  bedMap?: ElderlySleepRange | null
}

export interface SleepMonthReport extends DailyFigures<{ date: string }> {
  avgEvaluation?: number | string | null
  avgSleepTime?: Amount
  minSleepTime?: Amount
  maxSleepTime?: Amount
  /** Only the days that have a score. */
  evaluationList?: { date: string, value: number }[] | null
  turnMap?: { max?: Amount } | null
}

/** The form of the answer follows the `type` that was asked for. */
export type ElderlySleepReport = SleepDayReport | SleepWeekReport | SleepMonthReport

export type SleepReportQuery = { id: number | string } & (
  | { type: '1', date: string }
  | { type: '2', date: string, endDate: string }
  | { type: '3', date: string }
)

export type SleepGrade = 'excellent' | 'good' | 'normal' | 'poor'

export function sleepGradeOf(score: number): SleepGrade {
  return score > 90 ? 'excellent' : score >= 80 ? 'good' : score >= 60 ? 'normal' : 'poor'
}

/** What is left of a minute is dropped. */
export function splitSeconds(seconds?: Amount) {
  const [hours, minutes, shortText, longText] = splitMinutes(Math.floor((seconds ?? 0) / 60))
  return { hours, minutes, shortText, longText }
}
