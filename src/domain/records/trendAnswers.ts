// What the back end tells of the development of one kind of record. Times are in seconds.
import type { PeriodType, RecordType } from '@/domain/vitals/metricCodes'
import type { Figure } from '@/domain/vitals/vitalSignBands'

export type RecentField = 'dataValue' | 'bmi' | 'tc' | 'tg' | 'hdl' | 'ldl'

/** The newest records, oldest first, with the bounds of each field that their kind has. */
export interface RecentRecords extends Partial<Record<`${'min' | 'max'}${'' | 'Bmi' | 'Tc' | 'Tg' | 'Hdl' | 'Ldl'}`, number | null>> {
  list?: ({ time: number } & Partial<Record<RecentField, Figure>>)[] | null
}

export interface TrendPeriod {
  type: PeriodType
  /** "2026-03-09", "2026-03" or "2026"; of a week, its first day. */
  date: string
  /** Empty but for a week. */
  endDate: string
}

export type TrendQuery = TrendPeriod & { id: number, dataType: RecordType }

/** The glucose or blood pressure of a period. "High" is the systolic pressure and "low" the diastolic, except in `total`. */
export interface HealthDataPeriod {
  /** How many readings have each grade. Of blood pressures only the normal ones are counted. */
  total?: Partial<Record<'normal' | 'high' | 'low', number | null>> | null
  model?: ({ time: number } & Partial<Record<'dataValue' | 'high' | 'low' | 'highDbp' | 'lowDbp', number | null>>)[] | null
  value?: Partial<Record<`${'min' | 'max'}${'' | 'High' | 'Low'}`, number | null>> | null
}
