// How a result page or a plan's list judges one reading by itself. A figure that is no number has no level.
import type { BloodSugarTarget } from '@/domain/plans/plans'
import { SYSTOLIC_STEPS } from '@/domain/vitals/vitalSignBands'

export type ReadingLevel = 'low' | 'normal' | 'high'

function levelOf(value: number, isLow: boolean, isHigh: boolean): ReadingLevel | undefined {
  if (!Number.isNaN(value))
    return isHigh ? 'high' : isLow ? 'low' : 'normal'
}

export const systolicLevel = (value: number) => levelOf(value, value < SYSTOLIC_STEPS[0], value >= SYSTOLIC_STEPS[1])

/** The programmes hold every glucose against the same two bounds. */
export const programmeGlucoseLevel = (value: number) => levelOf(value, value <= 3.9, value >= 11.2)

/** Against the target for the moment of measuring, such as "空腹". Of several targets with that name the last one counts. */
export function glucoseLevelByTag(value: number, tag: string | undefined, targets: BloodSugarTarget[]) {
  const target = targets.filter(({ name }) => name === tag).pop()
  return target && levelOf(value, value < target.min, value > target.max)
}
