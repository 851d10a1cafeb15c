import type { Values } from './metrics'
import type { SleepStage } from './sleep'

export interface MeasuredValues extends Values {
  /** One stretch of a night. Its time is where it begins. */
  sleep: { stage: SleepStage, minutes: number }
  sleepTemperature: number
  /** Pauses of breath in an hour. */
  apnoea: number
}

export type MeasuredType = keyof MeasuredValues

/** What a watch takes and the back end gets out of an upload. The time is in milliseconds. */
export type Measurement<Type extends MeasuredType = MeasuredType> = { [T in Type]: { type: T, time: number, value: MeasuredValues[T] } }[Type]
