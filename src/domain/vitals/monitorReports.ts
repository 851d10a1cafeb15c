// What the health monitor asks the back end, and what it answers. A `time` that is a number is in seconds.
import type { ExceptionPoint, PeriodReading } from './abnormalReadings'
import type { PeriodType } from './metricCodes'
import type { BloodFatKey, Figure } from './vitalSigns'

/** `date` is "YYYY-MM-DD" for a day and for a week (which ends on `endDate`), "YYYY-MM" for a month, and the year itself. */
export interface PeriodReportParams {
  id: number | string
  type: PeriodType
  date: string | number
  endDate?: string
}

/** The latest reading of a sign, under its own field or fields. `timeDay` is the date to show. */
export type LatestReading<Field extends string> = Partial<Record<Field, Figure>> & { timeDay?: string, time?: number }

/** `time` is the date, a blank and the time of day. `model` is 1 while the person's model is still being built. */
export interface LatestGlucose {
  bloodsugar?: Figure
  time?: string
  model?: number
}

/** `status` is 1 while the person's model is still being built. */
export interface LatestEstimate<Field extends string> {
  data?: LatestReading<Field> | null
  status?: number
}

/** Blood pressure has the `high…` (systolic) and `low…` (diastolic) keys, glucose the `sugar…` ones, all others the plain ones. */
export type StatisticKey = 'avg' | 'max' | 'min' | `${'high' | 'low' | 'sugar'}${'Avg' | 'Max' | 'Min'}`

export interface PeriodReport {
  model?: PeriodReading[] | null
  value?: Partial<Record<StatisticKey, Figure>> | null
}

/** HbA1c in percent. Code 1: fewer than 90 days are on record, so there is none yet. Code 2: here it is. */
export interface Hemoglobin {
  code: number
  hemoglobin?: Figure
}

/** Each blood fat over a period, already graded by the back end. */
export type BloodFatTrend = Partial<Record<BloodFatKey, {
  list?: PeriodReading[] | null
  normalCount?: Figure
  abnormalCount?: Figure
  abnormalList?: ExceptionPoint[] | null
} | null>>
