// What the back end answers when two periods of a watch's readings are compared.
import type { SleepRecord } from '@/domain/sleep/sleepSegments'
import type { Figure } from '@/domain/vitals/vitalSigns'

type Fields<Name extends string> = Partial<Record<Name, number | null>>

type Extreme = 'Avg' | 'Max' | 'Min'
/** The fields whose twin of the compared period begins with "compare". */
export type Prefixed = 'count' | 'normal' | 'avg' | 'max' | 'min' | `${'high' | 'low' | 'sugar'}${Extreme}` | `${Lowercase<Extreme>}Data`
/** The counts of abnormal readings, whose twin ends in "Compare". Only that of high temperatures is `compareHigh`. */
export type Suffixed = 'tachycardia' | 'bradycardia' | 'deficiency' | 'hyoxemia' | 'tachypnea' | 'oligopnea' | 'high' | 'low'

/** Both periods in one record, with the fields of one sign. */
export type CompareStats = Fields<Prefixed | `compare${Capitalize<Prefixed> | 'High'}` | Suffixed | `${Suffixed}Compare`>

type Fat = 'tc' | 'tg' | 'hdl' | 'ldl'

export type BloodFatCompareStats = Fields<'count' | `${Lowercase<Extreme>}${Capitalize<Fat>}` | `${Fat}${'Normal' | 'Abnormal'}`>

/** It carries the fields of its own sign only; `time` is in seconds. */
export type ChartReading = { time: number | string } & Partial<Record<'value' | 'dataValue' | 'highDbp' | 'high' | 'lowDbp' | 'low' | 'uaValue' | Fat, Figure>>

export interface CompareAnswer<Stats = CompareStats> {
  value?: Stats | null
  model?: ChartReading[] | null
  modelCompare?: ChartReading[] | null
  comprehensiveContent?: string | null
}

export type BloodFatCompareAnswer = CompareAnswer<BloodFatCompareStats> & Partial<Record<`${Fat}Content`, string | null>> & { valueCompare?: BloodFatCompareStats | null }

/** The sleep of a day or a month, in minutes. */
export interface SleepItem {
  date: string
  deep?: number | null
  light?: number | null
}

/** Durations are minutes; `count` is that of the days with sleep. A day has `model` and `value`, longer periods the rest. */
export type SleepCompareStats = Fields<'count' | 'avg' | 'max' | 'min' | 'deepAvg' | 'lightAvg' | 'sleepLackCount' | 'sleepMuchCount'> & {
  model?: Fields<'deepSleepTotal' | 'lightSleepTotal' | 'soberSleepCount'> | null
  value?: SleepRecord[] | null
  list?: SleepItem[] | null
}

export interface SleepCompareAnswer {
  sleepMap?: SleepCompareStats | null
  sleepCompareMap?: SleepCompareStats | null
  comprehensiveContent?: string | null
}

export const TOO_LITTLE_DATA = '由于数据不足，无法进行比较，请重新选择有数据的日期'

export function hasReadings({ model, modelCompare }: { model?: unknown[] | null, modelCompare?: unknown[] | null }) {
  return Boolean(model?.length || modelCompare?.length)
}
