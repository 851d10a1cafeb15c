import type { HeartRateAlarmKind } from '../heartRateAlarm'
import { bradycardia, tachycardia } from '../heartRateAlarm'
import { EXERCISE_HEART_RATE_NOTE } from '../notes'
import { steps } from '../steps'

/** One of the alarms of an X2, A3, T2 or A2. */
export interface Lite4GHeartRateAlarm extends HeartRateAlarmKind {
  page: string
  hrState: number
  /** For an alarm that was never set: on its own page, and where that differs, in the list. */
  usualLimit: number
  listedLimit?: number
}

export const fastHeart: Lite4GHeartRateAlarm = { ...tachycardia, page: 'tachycardia-tips', hrState: 0, usualLimit: 120 }
export const slowHeart: Lite4GHeartRateAlarm = { ...bradycardia, page: 'bradycardia-tips', hrState: 1, usualLimit: 45, listedLimit: 50 }

export const exercisingHeart: Lite4GHeartRateAlarm = {
  ...tachycardia,
  title: '运动心率预警提醒',
  icon: 'i-tabler-run',
  page: 'exercise-hr-tips',
  hrState: 2,
  usualLimit: 160,
  choiceTitle: '请选择心率上限',
  choices: steps(130, 220),
  note: EXERCISE_HEART_RATE_NOTE,
}
