// How one reading is judged where the back end has not graded it, or has missed a high blood pressure. A figure that is no number has no level.
import type { BloodSugarTarget } from '@/domain/plans/plans'
import type { AbnormalAnswer, AbnormalEntry } from '@/domain/vitals/abnormalAnswer'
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

/** "132,112" as a record holds it, or "132/112" as a report does. A half that is missing or 0 was not measured, and leaves the reading without a grade. */
export function recordedBloodPressureGrade(dataValue: Figure) {
  const [systolic, diastolic] = String(dataValue ?? '').split(/[,/]/).map(Number)
  return systolic && diastolic ? bloodPressureGrade(systolic, diastolic) : undefined
}

interface WordedBloodPressure {
  dataValue: Figure
  /** The back end's word for it. */
  statusName?: string | null
}

/** The grade of a pressure that is high although the back end says nothing, or calls it low or normal. */
export function missedHighBloodPressure({ dataValue, statusName }: WordedBloodPressure) {
  const grade = recordedBloodPressureGrade(dataValue)
  return grade?.level === 'high' && (!statusName?.trim() || /低|正常/.test(statusName)) ? grade : undefined
}

/** The grade that takes the place of the back end's in a list of records, where ours also stands in for a missing one. */
export const ownBloodPressureGrade = (pressure: WordedBloodPressure) => pressure.statusName?.trim() ? missedHighBloodPressure(pressure) : recordedBloodPressureGrade(pressure.dataValue)

/** Where the back end lists the abnormal blood pressures of a period, by their grades from 2 up. Before these it has "hypotension". */
const HIGH_LISTS = ['one', 'two', 'three']

/** Its lists, with those that are high taken out of the low ones. */
export function regradedBloodPressures(answer: AbnormalAnswer): AbnormalAnswer {
  const isIn = (key: string) => ({ high, low }: AbnormalEntry) => HIGH_LISTS[getBloodPressureStatus(high, low) - 2] === key
  const lowOnes = answer.hypotension || []
  const regraded = { ...answer }
  for (const key of HIGH_LISTS) {
    const missed = lowOnes.filter(isIn(key))
    if (missed.length) {
      regraded[key] = [...answer[key] || [], ...missed].sort((a, b) => a.time - b.time)
      regraded.hypotension = regraded.hypotension!.filter(entry => !missed.includes(entry))
    }
  }
  return regraded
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
