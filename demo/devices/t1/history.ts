import type { MeasuredType, MeasuredValues } from '../../server/data/readings/measurement'
import type { Watch } from '../watches'
import { senses, storedIn } from '../sensors'
import { bcdOfTime, lowFirst, NOTIFICATION_SIZE, SLEEP_QUALITY, timeOfBcd, zeros } from './wire'

const TRANSFER_LENGTH = 50
const GO_ON = 2
/** The app can't read their dates, and so can't say where to go on: what does not fit waits for the next report. */
const UNPAUSABLE = [0x62, 0x69, 0x5F]

type Sense = ReturnType<typeof senses>

/** Gives the records from a time on; `fields` are the bytes after a record's date. */
function kind<Type extends MeasuredType>(type: Type, fields: (value: MeasuredValues[Type], time: number, sense: Sense) => number[]) {
  return (watch: Watch, from: number) => {
    const sense = senses(watch)
    return storedIn(watch, type, from).map(({ time, value }) => [...bcdOfTime(time), ...fields(value as MeasuredValues[Type], time, sense)])
  }
}

const tenths = (value: number) => lowFirst(Math.round(value * 10))

const kinds: Record<number, ReturnType<typeof kind>> = {
  0x55: kind('heartRate', rate => [rate]),
  0x66: kind('bloodOxygen', percent => [percent]),
  0x56: kind('bloodPressure', ({ systolic, diastolic }, time, sense) => [sense('hrv', time), 0, sense('heartRate', time), sense('stress', time), systolic, diastolic]),
  0x65: kind('temperature', tenths),
  0x62: kind('temperature', tenths),
  0x69: kind('sleepTemperature', tenths),
  0x5F: kind('apnoea', tenths),
  // A step is 0.04 kcal and 0.7 m; the watch counts in hundredths of kcal and km, and minute by minute.
  0x52: kind('steps', steps => [...lowFirst(steps), ...lowFirst(steps * 4), ...lowFirst(Math.round(steps * 0.07)), ...zeros(10).map((_, minute) => Math.floor((steps + minute) / 10))]),
  0x53: kind('sleep', ({ stage, minutes }) => [minutes, ...zeros(120).fill(SLEEP_QUALITY[stage], 0, minutes)]),
}

export function historyCodesOf(model: string) {
  const own: Record<string, number[]> = { Q2: [0x62], Q3: [0x62, 0x69], Q5: [0x62, 0x5F] }
  return [0x55, 0x66, 0x56, 0x52, 0x53, ...own[model] ?? [0x65]]
}

/** The notifications that answer a read. Without the end mark, the watch waits to be asked to go on. */
export function answerRead(watch: Watch, frame: number[]) {
  const [code, flag] = frame
  const from = timeOfBcd(frame.slice(4, 10)) + (flag === GO_ON ? 1 : 0)
  const notifications: number[][] = []
  for (const [index, fields] of kinds[code](watch, from).entries()) {
    const record = [code, ...lowFirst(index), ...fields]
    const last = notifications[notifications.length - 1]
    if (last && last.length + record.length <= NOTIFICATION_SIZE)
      last.push(...record)
    else
      notifications.push(record)
  }
  const sent = UNPAUSABLE.includes(code) ? notifications.slice(0, TRANSFER_LENGTH - 2) : notifications
  return [...sent, [code, 0xFF]].slice(0, TRANSFER_LENGTH)
}
