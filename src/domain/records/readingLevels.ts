// How one reading is judged where the back end has not graded it. A figure that is no number has no level.
import type { BloodSugarTarget } from '@/domain/plans/plans'
import type { Figure } from '@/domain/vitals/vitalSignBands'
import { getBloodPressureStatus, getBloodPressureStatusText } from '@/domain/vitals/vitalSignBands'

export type ReadingLevel = 'low' | 'normal' | 'high'

function levelOf(value: number, isLow: boolean, isHigh: boolean): ReadingLevel | undefined {
  if (!Number.isNaN(value))
    return isHigh ? 'high' : isLow ? 'low' : 'normal'
}

/** Both halves count. Result, card, chart and lists all judge by this, in the same words. */
export function bloodPressureGrade(systolic: Figure, diastolic: Figure) {
  const status = getBloodPressureStatus(systolic, diastolic)
  const level: ReadingLevel = status === 0 ? 'normal' : status === 1 ? 'low' : 'high'
  return { level, text: getBloodPressureStatusText(status) }
}

/** "132,112" as a record holds it. A half that is missing or 0 was not measured, and leaves the reading without a grade. */
export function recordedPressureGrade(dataValue: string | null) {
  const [systolic, diastolic] = String(dataValue ?? '').split(',').map(Number)
  return systolic && diastolic ? bloodPressureGrade(systolic, diastolic) : undefined
}

/** The grade that takes the place of the back end's: where that gives none, or calls a high pressure low or normal. */
export function ownPressureGrade({ dataValue, statusName }: { dataValue: string | null, statusName?: string | null }) {
  const grade = recordedPressureGrade(dataValue)
  return !statusName || (grade?.level === 'high' && /低|正常/.test(statusName)) ? grade : undefined
}

/** The programmes hold every glucose against the same two bounds. */
export const programmeGlucoseLevel = (value: number) => levelOf(value, value <= 3.9, value >= 11.2)

/** Against the target for the moment of measuring, such as "空腹". Of several targets with that name the last one counts. Without any, only what is abnormal for everyone has a level. */
export function glucoseLevelByTag(value: number, tag: string | undefined, targets: BloodSugarTarget[]) {
  const target = targets.filter(({ name }) => name === tag).pop()
  if (target)
    return levelOf(value, value < target.min, value > target.max)
  const level = levelOf(value, value < 3.9, value > 11.1)
  return level === 'normal' ? undefined : level
}
