// "Pressure" is mental stress, as the watch estimates it. It has nothing to do with blood pressure.
import type { PeriodType } from './metricCodes'
import type { Figure } from './vitalSigns'

export interface PressureQuery {
  userId: number | string
  /** "2026-03-09" for a day or a week, "2026-03" for a month, "2026" for a year. */
  startTime: string
  endTime: string
  timeType: PeriodType
}

interface Levelled {
  /** From 1, the first of `pressureBands`, to 4. */
  level?: Figure
  levelDesc?: string
}

export interface PressurePoint extends Levelled {
  ts?: number
  pressure?: Figure
}

export interface PressureQueryData {
  /** Of a day. */
  points?: PressurePoint[]
  /** The days of a week or a month, or the months of a year. */
  series?: (Levelled & { period?: string, average?: Figure })[]
  latest?: PressurePoint
  averageValue?: Figure
  averageLevel?: Figure
  averageLevelDesc?: string
  /** Against the period before. The code is 1 risen, 3 fallen; for 2 and 4 there is only the text. */
  compare?: { compareStatusCode?: Figure, compareStatus?: string, currentAverage?: Figure, previousAverage?: Figure }
  statistics?: {
    maxPressure?: Figure
    minPressure?: Figure
    levelStats?: { level: Figure, desc?: string, min?: number, max?: number, count?: Figure, ratio?: Figure }[]
  }
}

export interface PressureLevelBand {
  level: number
  label: string
  min: number
  max: number
  /** Its colour among the theme's. */
  tone: 'low' | 'good' | 'caution' | 'high'
}

export const pressureBands: PressureLevelBand[] = [
  { level: 1, label: '放松', min: 1, max: 29, tone: 'low' },
  { level: 2, label: '正常', min: 30, max: 59, tone: 'good' },
  { level: 3, label: '中等', min: 60, max: 79, tone: 'caution' },
  { level: 4, label: '偏高', min: 80, max: 99, tone: 'high' },
]

export const isValidPressure = (figure: Figure) => Number(figure) > 0

/** What lies above the last band counts to it. */
export function bandOfPressure(figure: Figure) {
  return isValidPressure(figure) ? pressureBands.find(({ max }) => Number(figure) <= max) ?? pressureBands[3] : undefined
}

/** Level 0 is taken for the first. */
export function bandOfLevel(level: Figure) {
  const number = Number.parseFloat(String(level))
  return pressureBands.find(band => band.level === (number === 0 ? 1 : number))
}
