import type { PeriodType } from '../vitals/metricCodes'

/** Among whom a board ranks the user. */
export enum RankScope { Community = 1, National = 2 }

export const rankScopeLabels = { [RankScope.National]: '全国榜', [RankScope.Community]: '社区榜' }

export interface HealthRankEntry {
  /** From 1. */
  rank: number
  /** The address of one picture, the avatar. */
  images?: string | null
  name: string
  /** The city. */
  address?: string | null
}

export interface HealthRankBoard<Entry = HealthRankEntry> {
  /** 0 or empty for a user who is not ranked. */
  userRank?: number | '' | null
  /** A sentence about his place. */
  userContent?: string | null
  community?: string | null
  all?: Entry[] | null
}

export interface StepRankEntry extends HealthRankEntry {
  rankSumStep?: number | null
}

export interface StepRankBoard extends HealthRankBoard<StepRankEntry> {
  userSumStep?: number | null
}

export interface StepPeriod {
  type: PeriodType
  /** "2026-03-09": the day, or the first of the week or month. */
  date: string
  /** The last day of a week. */
  endDate?: string
}

type StepCount = number | string | null

/** A day's points have their label as `time` and their steps in `hrData`. Longer periods use any of the three fields. */
export interface StepPoint {
  time?: string | number | null
  value?: StepCount
  stepData?: StepCount
  hrData?: StepCount
}

export interface StepStats {
  value?: { total?: StepCount, avg?: StepCount } | null
  model?: StepPoint[] | null
}
