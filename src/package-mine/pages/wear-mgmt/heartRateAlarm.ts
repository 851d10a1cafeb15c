import type { FeatureRow } from './featureRow'
import type { Note } from './notes'
import { BRADYCARDIA_NOTE, TACHYCARDIA_NOTE } from './notes'
import { steps } from './steps'
import { subjects } from './subjects'

/** An alarm with one limit, as the user knows it on every watch that has it. */
export interface HeartRateAlarmKind {
  title: string
  icon: string
  textOf: (limit: number) => string
  limitLabel: string
  /** Over the wheel, when that is not the limit's name. */
  choiceTitle?: string
  choices: number[]
  note: Note
}

export const tachycardia: HeartRateAlarmKind = {
  title: '心动过速提醒',
  icon: 'i-tabler-heart-up',
  textOf: limit => `心率高于${limit}次/分钟时提醒`,
  limitLabel: '心率上限',
  choices: steps(100, 150),
  note: TACHYCARDIA_NOTE,
}

export const bradycardia: HeartRateAlarmKind = {
  title: '心动过缓提醒',
  icon: 'i-tabler-heart-down',
  textOf: limit => `心率低于${limit}次/分钟时提醒`,
  limitLabel: '心率下限',
  choices: steps(30, 50),
  note: BRADYCARDIA_NOTE,
}

/** What `ThresholdPage` shows of it. */
export function alarmPageOf({ title, textOf, limitLabel, choiceTitle, choices, note }: HeartRateAlarmKind, limit: number) {
  return { subject: subjects.heartRate, title, text: textOf(limit), limit, limitLabel, choiceTitle, unit: '次/分钟', choices, notes: [note] }
}

/** Its row on the page that lists a watch's alarms. */
export function alarmRowOf({ title, icon, textOf }: HeartRateAlarmKind, limit: number): FeatureRow {
  return { label: title, detail: textOf(limit), icon, tint: subjects.heartRate.tint }
}
