import type { AlarmWatch } from './alarmWatch'
import type { T1WatchManager } from '@/bluetooth/t1/T1WatchManager'
import type { T1AlarmClock } from '@/bluetooth/t1/types'
import type { Alarm } from '@/domain/watch/alarms'
import { watchInvoker } from '@/bluetooth/runtime'
import { AlarmClockType } from '@/domain/watch/alarms'
import { clockText } from '@/domain/watch/timesOfDay'
import { steps } from '../steps'

const ask = watchInvoker<T1WatchManager>()

/** What the watch shows when it rings. */
const LABELS: Record<number, string | undefined> = {
  [AlarmClockType.General]: '闹钟',
  [AlarmClockType.Medicine]: '吃药',
  [AlarmClockType.Water]: '喝水',
  [AlarmClockType.Food]: '食物',
}

function alarmOf({ id, enable, type, hour, minute, weekEnable }: T1AlarmClock): Alarm {
  return { id, isOn: enable === 1, type, time: clockText(hour, minute), days: weekEnable }
}

function recordOf({ id, isOn, type, time, days }: Alarm): T1AlarmClock {
  const [hour, minute] = time.split(':')
  // The watch doesn't tell the labels, so each write sets them anew.
  return { id, enable: isOn ? 1 : 0, type, hour, minute, weekEnable: days, text: LABELS[type] ?? '' }
}

/** The watch takes its alarms only all at once. */
const writeAll = (alarms: Alarm[]) => ask({ method: 'setAlarmClock', params: alarms.map(recordOf) })

export const t1Alarms: AlarmWatch = {
  ids: steps(0, 4),
  read: async () => (await ask({ method: 'getAlarmClock' })).map(alarmOf),
  write: (_, all) => writeAll(all),
  remove: (_, rest) => writeAll(rest),
}
