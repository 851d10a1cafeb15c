// The abnormal readings of a period as the back end sorts them, from the health records or from the watch.
import type { ExceptionPoint } from './abnormalReadings'
import type { PeriodType } from './metricCodes'
import type { Figure } from './vitalSignBands'

/** Pages pass the values of their query on as texts. */
export interface AbnormalQuery {
  id?: number | string
  type?: PeriodType | string
  date?: string
  endDate?: string
}

/** `time` is in seconds. A blood pressure has `high` (systolic) and `low` (diastolic) in place of `data`. */
export interface AbnormalEntry {
  time: number
  data?: Figure
  high?: Figure
  low?: Figure
}

/** One list for each kind of abnormality that the metric has. */
export type AbnormalAnswer = Partial<Record<string, AbnormalEntry[] | null>>

/** Throws when the answer lacks the list: that is no result, and must not read as "none". */
export function abnormalListOf(answer: AbnormalAnswer | null, key: string): ExceptionPoint[] {
  const entries = answer?.[key]
  if (!entries)
    throw new Error(`The answer holds no list "${key}"`)
  return entries.map(({ time, data, high, low }) => ({ values: data ?? (high ? `${high}/${low ?? '--'}` : '--'), time }))
}
