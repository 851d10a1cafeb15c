import type { Figure } from './vitalSigns'

/** What is normal during sleep, in milliseconds. */
export const hrvRange = { min: 20, max: 60 }

/** A day's heart-rate variability, as the back end has worked it out. */
export interface HrvDailyData {
  /** Steps of ten minutes; `time` is "08:10". */
  curveData?: { time: string, averageValue?: Figure, levelDesc?: string }[]
  /** Pairs of successive intervals between heartbeats, in milliseconds. */
  scatterData?: { dataX: number, dataY: number, color?: string }[]
  /** An index from 0 to 100. Its `status` is 1 normal, 2 mild, 3 abnormal. */
  heartHealth?: { value?: Figure, status?: number, text?: string }
  /** What the shape of the scatter plot says. */
  starIndexData?: { key: string, typeName: string, starIndex?: Figure, typeValue: string }[]
  dayAverage?: Figure
  dayLatest?: Figure
  dayLatestTime?: string
  dayMax?: Figure
  dayMin?: Figure
  unit?: string
}
