import type { WeekDays } from './timesOfDay'

/** An alarm that a watch keeps, of whichever family. */
export interface Alarm {
  id: number
  isOn: boolean
  /** An `AlarmClockType`; a watch may hold others. */
  type: number
  /** "07:05" */
  time: string
  /** None: it rings once. */
  days: WeekDays
  /** What the watch calls it, when that is not its type's own name. */
  name?: string
}

export const AlarmClockType = { General: 1, Medicine: 2, Water: 3, Food: 4 } as const

/** A watch that holds all the alarms it can has none. */
export const freeAlarmId = (ids: readonly number[], alarms: Alarm[]) => ids.find(id => alarms.every(alarm => alarm.id !== id))

/** In its place, or at the end when it is new. */
export function withAlarm(alarms: Alarm[], alarm: Alarm) {
  return alarms.some(({ id }) => id === alarm.id) ? alarms.map(other => other.id === alarm.id ? alarm : other) : [...alarms, alarm]
}
