/*
 * Translates between the app's alarms and a Veepoo watch's records, and stores or deletes them one
 * at a time. Reading finds an alarm's kind by comparing its name with the labels in `alarmKinds`,
 * and writing sends the label as the name. If a label is reworded, alarms stored under the old one
 * will read as General.
 */
import type { AlarmWatch } from './alarmWatch'
import type { VeepooAlarmClock } from '@/bluetooth/veepoo/records'
import type { VeepooWatchManager } from '@/bluetooth/veepoo/VeepooWatchManager'
import type { Alarm } from '@/domain/watch/alarms'
import { watchInvoker } from '@/bluetooth/runtime'
import { AlarmClockType } from '@/domain/watch/alarms'
import { clockText } from '@/domain/watch/timesOfDay'
import { steps } from '../steps'
import { alarmKindOf, alarmKinds } from './alarmWatch'

const ask = watchInvoker<VeepooWatchManager>()

/**
 * A day's place here is its place in `days`, so Sunday is 0.
 */
const DAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'] as const

function alarmOf({ alarmId, alarmSwitch, time, alarmRepeat, name }: VeepooAlarmClock): Alarm {
  // A time without minutes counts as the full hour.
  const [hour, minute = 0] = time.split(':')
  // The watch keeps an alarm's kind only as the words by which the user knows it.
  const type = alarmKinds.find(({ label }) => label === name)?.type
  // A name that matches no label is kept, so that switching the alarm later doesn't rename it.
  return { id: alarmId, isOn: !!alarmSwitch, type: type ?? AlarmClockType.General, time: clockText(hour, minute), days: DAYS.map(day => alarmRepeat[day] ? 1 : 0), name: type ? undefined : name }
}

/**
 * Leaves out the name, which `write` adds and a deletion goes without. The switch is read as
 * `alarmSwitch` but sent as `switch`.
 */
function recordOf({ id, isOn, time, days }: Alarm): VeepooAlarmClock {
  return { alarmId: id, switch: isOn, time, alarmRepeat: Object.fromEntries(DAYS.map((day, index) => [day, !!days[index]])) }
}

/** The ET620's, too. */
export const x5Alarms: AlarmWatch = {
  ids: steps(1, 10),
  read: async () => (await ask({ method: 'getAlarmClock' })).map(alarmOf),
  // A kept name wins over the kind. The editor clears it, so a kind chosen there does get stored.
  write: alarm => ask({ method: 'setAlarmClock', params: { ...recordOf(alarm), name: alarm.name || alarmKindOf(alarm.type).label } }),
  remove: alarm => ask({ method: 'deleteAlarmClock', params: recordOf(alarm) }),
}
