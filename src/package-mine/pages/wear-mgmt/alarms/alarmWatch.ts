import type { Subject } from '../subjects'
import type { Alarm } from '@/domain/watch/alarms'
import { AlarmClockType } from '@/domain/watch/alarms'
import { subjects } from '../subjects'

/** How a family of watches keeps its alarms. */
export interface AlarmWatch {
  /** One for each alarm that fits in. */
  ids: readonly number[]
  read: () => Promise<Alarm[]>
  /** Stores one alarm, new or changed. `all` is the list with it. */
  write: (alarm: Alarm, all: Alarm[]) => Promise<unknown>
  /** `rest` is the list without it. */
  remove: (alarm: Alarm, rest: Alarm[]) => Promise<unknown>
}

/** In the order of the editor's tiles. */
export const alarmKinds: (Subject & { type: number })[] = [
  { type: AlarmClockType.General, label: '普通提醒', icon: 'i-tabler-bell', tint: subjects.alarm.tint },
  { ...subjects.drinking, type: AlarmClockType.Water },
  { ...subjects.medication, type: AlarmClockType.Medicine, label: '吃药提醒' },
  { type: AlarmClockType.Food, label: '食物提醒', icon: 'i-tabler-bowl-chopsticks', tint: subjects.sedentary.tint },
]

/** A type that we don't know counts as the last. */
export const alarmKindOf = (type: number) => alarmKinds.find(kind => kind.type === type) ?? alarmKinds[3]
