// What the pages of glucose management ask the back end, and what it answers. All values are in mmol/L.
import type { PeriodType } from '@/domain/vitals/metricCodes'

export enum BloodSugarType { Fingertip = 1, Continuous = 2 }

/** `date` is "YYYY-MM-DD" for a day and for a week's Monday, "YYYY-MM" for a month, "YYYY" for a year. Only a week has an `endDate`. */
export interface BloodSugarQuery {
  userId: number | string
  type: PeriodType
  date: string
  endDate: string
  tagType: 1
  bloodSugarType: BloodSugarType | string
}

export interface BloodSugarCompareQuery extends BloodSugarQuery {
  compareDate: string
  compareEndDate: string
}

export interface SugarReading {
  /** In seconds. */
  time: number
  dataValue: number
  /** The moment of measuring, such as "空腹". */
  remark?: string | null
  statusName?: string | null
  color?: string | null
}

/** Each may be missing for a period without readings. `complianceRate` is a fraction of 1. */
type Figures<Name extends string> = Partial<Record<Name, number | null>>
type Statistic = 'max' | 'min' | 'avg' | 'complianceRate' | 'lowCount' | 'normalCount' | 'highCount'

export type BloodSugarStatistics = Figures<Statistic | 'amplitude'> & { dataList?: SugarReading[] | null }

/** `middleValue` is the median. */
type ComparedStatistic = Statistic | 'middleValue'

export type BloodSugarCompareStatistics = Figures<ComparedStatistic | `compare${Capitalize<ComparedStatistic>}`> & {
  dataList?: SugarReading[] | null
  compareDataList?: SugarReading[] | null
  /** The conclusion. */
  comprehensiveContent?: string | null
}

export interface BloodSugarNormalValue {
  name: string
  idealValue: string
  acceptable: string
  poor: string
}

export interface BloodSugarIndicatorNote {
  name: string
  target: string
  description: string
}

/** The `type` in the query of the list of low or high readings. */
export enum SugarSide { Low = 0, High = 1 }

/** A fraction in whole percent, yet with two decimals: 0.857 reads "86.00". */
export const wholePercentText = (fraction: number) => Math.round(fraction * 100).toFixed(2)
