// A watch of the T1 family, as its firmware answers.
import type { SimulatedDevice } from '../central'
import type { Watch } from '../watches'
import { FATHERS_WATCH, watchNameOf } from '../../server/data/cast'
import { clearHistory } from '../sensors'
import { isReadIgnored } from '../switches'
import { bootLoaderOf } from './bootLoader'
import { answerRead, historyCodesOf } from './history'
import { bcdOfTime, lowFirst, NOTIFICATION_SIZE, sealed, sumOf, timeOfBcd, zeros } from './wire'

/**
 * Frames with these codes may have any length and are not checked for a sum.
 */
const WITHOUT_SUM = [0x15, 0x23]
/**
 * Reads that get no answer while reads are ignored. 0x34 is missing here because only its second
 * byte tells a read from a write.
 */
const SETTING_READS = [0x04, 0x26, 0x4B, 0x57]
/**
 * Nine bytes up to the label's length, then 15 letters of two bytes.
 */
const WRITTEN_ALARM_SIZE = 39
const [MEDICINE, GENERAL] = [2, 1]
/**
 * Bit 0 is Sunday, so 0x3E, binary 0111110, is Monday to Friday.
 */
const [EVERY_DAY, WORKDAYS] = [0x7F, 0x3E]

/**
 * The length, then always 15 letters with the high byte first: 吃 (U+5403) becomes 54 03. Places
 * after the label's end are zeros, since charCodeAt gives NaN there.
 */
const labelled = (label: string) => [label.length, ...zeros(15).flatMap((_, at) => lowFirst(label.charCodeAt(at) || 0).reverse())]

/** As the app writes them: his pills every morning, and a walk that he has switched off. */
const FATHERS_ALARMS = [
  [0x23, 2, 0, 1, MEDICINE, 0x07, 0x30, EVERY_DAY, ...labelled('吃药')],
  [0x23, 2, 1, 0, GENERAL, 0x16, 0x00, WORKDAYS, ...labelled('闹钟')],
]

/**
 * The first use puts the settings into the watch's memory, and later calls get that same object,
 * so a command may change it in place.
 */
function settingsOf({ memory, mac }: Watch): Settings {
  return memory.settings ??= { ...factorySettings(), alarms: mac === FATHERS_WATCH.mac ? FATHERS_ALARMS : [] }
}

/**
 * A function, so that no two watches share an object or a list.
 */
function factorySettings() {
  return {
    battery: 82,
    /** How far its clock is ahead of the phone's. */
    clockError: 0,
    weather: [] as number[],
    basics: { is12Hour: 0, raiseWrist: 1, brightness: 9, face: 5 },
    sedentary: [9, 0, 18, 0, 0x3E, 60, 100, 0],
    targets: [...lowFirst(6000), 0, 0, ...[30, 4, 200, 8].flatMap(lowFirst)],
    osa: 1,
    /** As they were written. */
    alarms: [] as number[][],
  }
}

type Settings = ReturnType<typeof factorySettings>

/**
 * Turns each written alarm of 39 bytes into a record of 41: the code changes, the id grows to two
 * bytes, and the alarm's place in the list is added. All records go into one notification, which
 * is cut at 245 bytes. An empty list is answered with the end mark alone.
 */
function readAlarms({ alarms }: Settings) {
  const records = alarms.flatMap(([, count, id, ...rest], number) => [0x57, ...lowFirst(id), count, number, ...rest])
  return records.length ? records.slice(0, NOTIFICATION_SIZE) : [0x57, 0xFF]
}

/** By code: what a write does, and the answer if there is one. */
const commands: Record<number, (settings: Settings, frame: number[], watch: Watch) => number[] | void> = {
  0x13: ({ battery }, _frame, watch) => sealed(0x13, watch.battery ?? battery),
  0x27: (_settings, _frame, { version }) => sealed(0x27, ...version.split('.').map(Number)),
  // Keeps the distance to the phone's clock and not the time itself, so the watch's clock runs on.
  // `void` matters: a returned number would be taken for an answer.
  0x01: (settings, frame) => void (settings.clockError = timeOfBcd(frame.slice(1, 7)) - Date.now()),
  0x41: ({ clockError }) => sealed(0x41, ...bcdOfTime(Date.now() + clockError)),
  0x15: (settings, frame) => void (settings.weather = frame.slice(1)),
  // Clock format, wrist, brightness and face stand at 2, 3, 11 and 12, the same places from which
  // 0x03 takes them.
  0x04: ({ basics }) => sealed(0x04, 0, basics.is12Hour, basics.raiseWrist, ...zeros(5), 1, 0, basics.brightness, basics.face, 0, 1),
  0x03(settings, frame) {
    // The high bit is dropped from each value: 8B gives brightness 11.
    const [is12Hour, raiseWrist, brightness, face] = [2, 3, 11, 12].map(at => frame[at] & 0x7F)
    settings.basics = { is12Hour, raiseWrist, brightness, face }
    return sealed(0x03)
  },
  0x26: ({ sedentary }) => sealed(0x26, ...sedentary),
  0x25(settings, frame) {
    settings.sedentary = frame.slice(1, 9)
    return sealed(0x25)
  },
  0x4B: ({ targets }) => sealed(0x4B, ...targets),
  0x0B(settings, frame) {
    // Six numbers of two bytes, the step target first.
    settings.targets = frame.slice(1, 13)
    return sealed(0x0B)
  },
  // A write, with an action other than 0, has no answer; only a read does.
  0x34: (settings, [, action, state]) => action ? void (settings.osa = state) : sealed(0x34, 0, settings.osa),
  0x57: readAlarms,
  0x23(settings, frame) {
    // Replaces the whole list. Rounding down ignores a tail shorter than an alarm, so 41 bytes
    // hold one alarm, and a frame of just 23 FF empties the list.
    settings.alarms = zeros(Math.floor(frame.length / WRITTEN_ALARM_SIZE)).map((_, index) => frame.slice(index * WRITTEN_ALARM_SIZE, (index + 1) * WRITTEN_ALARM_SIZE))
    return sealed(0x23)
  },
  0x61: (_settings, _frame, watch) => clearHistory(watch),
}

function answersTo(frame: number[], watch: Watch) {
  const [code] = frame
  // Any other frame must have 16 bytes, the last being the sum of the 15 before it. Otherwise the
  // watch stays silent.
  if (!WITHOUT_SUM.includes(code) && (frame.length !== 16 || frame[15] !== sumOf(frame.slice(0, 15))))
    return []
  // The codes depend on the model. One that the model lacks, such as 0x65 on a Q2, falls through
  // to `commands`, finds no entry there and gets no answer.
  if (historyCodesOf(watch.model).includes(code))
    return answerRead(watch, frame)
  const isSettingRead = SETTING_READS.includes(code) || (code === 0x34 && !frame[1])
  if (isSettingRead && isReadIgnored())
    return []
  const answer = commands[code]?.(settingsOf(watch), frame, watch)
  return answer ? [answer] : []
}

/** Its settings in a form that can be read. */
export function describeT1(watch: Watch) {
  const { basics, sedentary: [startHour, startMinute, endHour, endMinute, days, minutes, steps, on], targets, osa, alarms } = settingsOf(watch)
  // Joins each low byte with the high byte after it, then skips the steps and the unused pair. The
  // factory values give 30, 4, 200 and 8.
  const [, , ...otherTargets] = targets.filter((_, at) => at % 2 === 0).map((low, at) => low + 256 * targets[2 * at + 1])
  // Picks the day signs whose bits are set: 0x3E gives 一二三四五.
  const daysText = (mask: number) => [...'日一二三四五六'].filter((_, day) => mask >> day & 1).join('')
  return {
    basics,
    sedentary: { on, from: `${startHour}:${startMinute}`, to: `${endHour}:${endMinute}`, days: daysText(days), minutes, steps },
    targets: { steps: targets[0] + 256 * targets[1], otherTargets },
    osa,
    alarms: alarms.map(([, , id, isOn, type, hour, minute, mask, length, ...letters]) => ({
      id,
      on: isOn,
      type,
      time: `${hour.toString(16)}:${minute.toString(16)}`,
      days: daysText(mask),
      label: String.fromCharCode(...letters.filter((_, at) => at % 2 === 0).map((high, at) => 256 * high + letters[2 * at + 1])).slice(0, length),
    })),
  }
}

function normalMode(watch: Watch): SimulatedDevice {
  return {
    mac: watch.mac,
    advertisement: { name: watchNameOf(watch), RSSI: -52, manufacturerData: [0xF0, 0xFF, ...watch.mac.split(':').map(byte => Number.parseInt(byte, 16))] },
    services: { FFF0: { FFF6: ['write'], FFF7: ['notify'], FFD1: ['write'] } },
    onWrite(id, bytes, link) {
      if (id === 'FFF6')
        return answersTo([...bytes], watch).forEach(answer => link.notify('FFF7', answer))
      // Only FFD1 is left to write to here. The link has to end, because the boot loader has
      // another address and other services.
      if (bytes[0] === 0x01) {
        link.drop()
        watch.isInBootLoader = true
      }
    },
  }
}

/** One device with two faces. */
export function simulateT1(watch: Watch): SimulatedDevice {
  // Both faces are made once and keep their own state. Which one shows is looked up at every
  // access, so a change of `isInBootLoader` works at once, without a new device.
  const [normal, bootLoader] = [normalMode(watch), bootLoaderOf(watch)]
  const current = () => watch.isInBootLoader ? bootLoader : normal
  return {
    get mac() {
      return current().mac
    },
    get advertisement() {
      return current().advertisement
    },
    get services() {
      return current().services
    },
    onWrite: (...packet) => current().onWrite!(...packet),
    onDisconnect: () => current().onDisconnect?.(),
  }
}
