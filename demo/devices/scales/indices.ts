// What a scale works out by itself once it knows who stands on it.
import type { Weighing } from './person'
import { bmiOf, bodyCompositionOf } from '../../server/scale/bodyComposition'

export interface KnownUser {
  isMan: boolean
  age: number
  /** In cm. */
  height: number
}

const BODY_SHAPE = 5

/** All but weight and BMI are 0 for someone who kept his shoes on. */
export function indicesOf({ weight, resistance50: impedance, heartRate }: Weighing, { height, ...user }: KnownUser) {
  const body = bodyCompositionOf({ weight, height, impedance, ...user })
  const indices = { ...body, bodyShape: BODY_SHAPE, heartRate, heartIndex: Math.round(heartRate / 2.5) / 10 }
  const shown = impedance ? indices : Object.fromEntries(Object.keys(indices).map(name => [name, 0])) as typeof indices
  return { ...shown, weight, bmi: bmiOf(weight, height) }
}

export type OwnIndices = ReturnType<typeof indicesOf>
