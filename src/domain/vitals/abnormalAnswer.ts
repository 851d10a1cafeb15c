// The abnormal readings of a period as the back end sorts them, from the health records or from the watch.
import type { ExceptionPoint } from './abnormalReadings'
import type { PeriodType } from './metricCodes'
import type { Figure } from './vitalSignBands'
import { hasValue, orDashes } from '@/utils/numbers'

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

/** The lists under these keys, all that the metric has. An empty one may come as null. Throws when none of them is there: that is no result, and must not read as "none". */
export function abnormalListsOf(answer: AbnormalAnswer | null, keys: string[]): ExceptionPoint[][] {
  if (!answer || !keys.some(key => key in answer))
    throw new Error(`The answer holds none of the lists ${keys.join()}`)
  return keys.map(key => (answer[key] || []).map(({ time, data, high, low }) => ({ values: hasValue(data) ? data : high ? `${high}/${orDashes(low)}` : '--', time })))
}
