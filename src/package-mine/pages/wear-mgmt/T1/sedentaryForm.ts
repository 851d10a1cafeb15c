/*
 * Converts the T1 watch's sedentary reminder into the values of a form and back.
 */
import type { T1SedentaryReminder } from '@/bluetooth/t1/types'
import { clockText } from '@/domain/watch/timesOfDay'

interface SedentaryForm {
  isOn: boolean
  start: string
  end: string
  days: number[]
  /** In minutes. */
  interval: number
  minSteps: number
}

/**
 * Only a sportSwitch of 1 is on. An interval or step count of 0 becomes 60 or 100, which the next
 * save then sends.
 */
export function sedentaryFormOf({ startHour, startMinute, endHour, endMinute, weekDays, reminderInterval, minSteps, sportSwitch }: T1SedentaryReminder): SedentaryForm {
  return {
    isOn: sportSwitch === 1,
    start: clockText(startHour, startMinute),
    end: clockText(endHour, endMinute),
    days: weekDays,
    interval: reminderInterval || 60,
    minSteps: minSteps || 100,
  }
}

export function sedentaryReminderOf({ isOn, start, end, days, interval, minSteps }: SedentaryForm): T1SedentaryReminder {
  // 08:00 and 20:30 become 8, 0, 20, 30, in the order of the names.
  const [startHour, startMinute, endHour, endMinute] = [start, end].flatMap(time => time.split(':').map(Number))
  return { startHour, startMinute, endHour, endMinute, weekDays: days, reminderInterval: interval, minSteps, sportSwitch: isOn ? 1 : 0 }
}
