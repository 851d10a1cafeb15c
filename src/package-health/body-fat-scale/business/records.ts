import type { ScaleUser } from '../api/config'
import type { ScaleDevice } from '../api/device'
import type { ScaleServerFieldMap } from '../vocabulary/serverFields'

/** By segment, at 20 and at 100 kHz, in ohms. */
export const SEGMENT_IMPEDANCES = [
  'resistance20_left_arm',
  'resistance20_right_arm',
  'resistance20_left_leg',
  'resistance20_right_leg',
  'resistance20_trunk',
  'resistance100_left_arm',
  'resistance100_left_leg',
  'resistance100_right_arm',
  'resistance100_right_leg',
  'resistance100_trunk',
] as const
export type SegmentImpedances = Record<typeof SEGMENT_IMPEDANCES[number], number>

/** What some scales work out by themselves. */
export interface ScaleIndices {
  score: number
  bodyfat: number
  subfat: number
  visfat: number
  water: number
  bmr: number
  bodyAge: number
  muscle: number
  bone: number
  bmi: number
  muscleMass: number
  protein: number
  bodyShape: number
  lbm: number
  heartIndex: number
}

/** What a protocol has read from its scale. */
export interface ScaleReading extends Partial<SegmentImpedances & ScaleIndices> {
  /** In kg. */
  weight: number
  /** In cm. */
  height?: number
  /** At 50 and at 500 kHz, in ohms. */
  resistance50?: number
  resistance500?: number
  /** Whether the weighing counts as one with an impedance. */
  hasResistance?: 0 | 1
  heartRate?: number
  userFlag?: boolean
  userIndex?: number
  /** The slot again, in the records that a scale has stored for its users. */
  userId?: number
  pregnantFlag?: boolean
  time?: Date
  mac?: string
}

type MeasuredField = Exclude<typeof ScaleServerFieldMap[keyof typeof ScaleServerFieldMap], 'time' | 'hmac' | 'birthday'>

/** The measurement that the app receives, in the units of the cloud or the scale. What neither gave is missing. */
export interface ScaleMeasure extends Partial<Record<MeasuredField, number>> {
  user: ScaleUser | null
  device: ScaleDevice
  /** A date, or the cloud's milliseconds. */
  time?: Date | number
  birthday?: string
  heartIndex?: number
  /** In cm. */
  stature?: number
  /** The fitting value, for the next connection's `hmac`. */
  hmac?: string
}

/** What was chosen for this model and user. */
export interface ScaleAlgorithmParams {
  method: number
  /** Which indices the model shows: see `measures.ts`. */
  bodyIndexFlag: number
  extraFlag: number
  /** Where a scale with Wi-Fi sends its measurements. */
  dockerServerUrl: string
  encryptKey: string
}

export interface ScaleResult {
  /** The cloud's answer, unless the scale's own indices are the result. */
  response?: Record<string, unknown>
  measure: ScaleMeasure
  scaleData: ScaleReading
  sdkObj: ScaleAlgorithmParams
}

/** A measurement that the scale made while no phone was there. */
export interface ScaleStoredRecord {
  measure: Omit<ScaleMeasure, 'time'> & { time: Date, weight: number }
  scaleData: Omit<ScaleReading, 'weight'>
  sdkObj: ScaleAlgorithmParams
  /** The same again, in the records that a scale has stored for its users. */
  sdk?: ScaleAlgorithmParams
}

export interface TeenagerReport {
  time: number
  birthday: string
  gender: number
  height: number
  stature?: number
  weight: number
  bmi: number
  bodyfat: number
  muscle: number
  bone: number
  bmr: number
  bodyShape: number
  score: number
  bodyfatMass: number
  obesity: number
  waterMass: number
  proteinMass: number
  lbm: number
  muscleMass: number
  heightAnalysis: Record<string, unknown>
  weightAnalysis: Record<string, unknown>
  standValue: Record<string, unknown>
}
