// What the T1 family's answers mean. A decoder throws when its answer is too short.
import type { T1AlarmClock, T1OsaStatus, T1SedentaryReminder, T1SetResult, T1StepTarget, T1WatchBasicInfo } from './types'
import { T1Command } from './commands'

/**
 * The distance from one alarm to the next. The fields read from an alarm end at offset 9, and the
 * rest is stepped over.
 */
const ALARM_SIZE = 41
/**
 * The id is read as a little-endian word, so an empty slot carries the bytes `FF 57` after its
 * code.
 */
const EMPTY_ALARM_SLOT = 0x57FF
/** The raw brightness above which each level from 1 to 5 begins. */
const BRIGHTNESS_BOUNDS = [13, 11, 9, 7, 5]
const ANCS_TEXTS: Record<number, string> = { 0: '关闭', 1: '使能', 131: '使能并调试' }

type DatePart = number | string

/**
 * Accepts numbers or decimal text and checks no ranges. A year below 100 is put into the 2000s:
 * '25', '3', '1' gives '2025-03-01 00:00:00'.
 */
export function formatT1DateTime(year: DatePart, month: DatePart, day: DatePart, hour: DatePart = 0, minute: DatePart = 0, second: DatePart = 0) {
  const [fullYear, ...rest] = [year, month, day, hour, minute, second].map(part => Number.parseInt(String(part), 10))
  const parts = rest.map(part => String(part).padStart(2, '0'))
  return `${fullYear < 100 ? fullYear + 2000 : fullYear}-${parts.slice(0, 2).join('-')} ${parts.slice(2).join(':')}`
}

/** Reads the fields of what begins at `start`. */
function fieldsOf(view: DataView, start = 0) {
  // Offsets count from the start of the record, not of the packet. Reading past the end makes the
  // DataView throw a RangeError, and that is how a short answer is noticed.
  const byte = (at: number) => view.getUint8(start + at)
  const bytes = (at: number, count: number) => Array.from({ length: count }, (_, index) => byte(at + index))
  // The hex digits of a BCD byte are its decimal digits, so 0x30 gives '30'. There is no padding:
  // 0x05 gives '5'.
  const bcd = (at: number) => byte(at).toString(16)
  // `length` runs to the end of the packet, so within a list it also covers the records that
  // follow.
  return {
    length: view.byteLength - start,
    byte,
    bytes,
    bcd,
    // Little-endian: the bytes `2C 01` give 300.
    word: (at: number) => view.getUint16(start + at, true),
    long: (at: number) => view.getUint32(start + at, true),
    dateTime: (at: number) => formatT1DateTime(bcd(at), bcd(at + 1), bcd(at + 2), bcd(at + 3), bcd(at + 4), bcd(at + 5)),
    // Bit 0 becomes the first entry and bit 7 is dropped: 0x3E gives 0, 1, 1, 1, 1, 1, 0.
    weekDays: (at: number) => Array.from({ length: 7 }, (_, day) => byte(at) >> day & 1),
  }
}

type Fields = ReturnType<typeof fieldsOf>

/**
 * Labels the data with its command. The whole view is passed along for readers that walk through
 * several records themselves.
 */
function decoder<Data>(command: number, read: (fields: Fields, view: DataView) => Data) {
  return (view: DataView) => ({ command, data: read(fieldsOf(view), view) })
}

/** Skips stray bytes, and ignores a rest that is shorter than a record, such as the end mark. */
function recordList<Row>(command: number, size: number, read: (fields: Fields) => Row) {
  // An answer without a whole record, such as `55 FF`, gives an empty list and no error.
  return decoder(command, (_, view) => {
    const records: Row[] = []
    // A found record is stepped over whole, so a value inside it that equals the code does not
    // start another one. With size 10, a record whose last byte is 66, then `AA BB`, then a second
    // record: the reads happen at 0 and 12, and 10 and 11 are skipped singly.
    for (let start = 0; start + size <= view.byteLength; start += view.getUint8(start) === command ? size : 1) {
      if (view.getUint8(start) === command)
        records.push(read(fieldsOf(view, start)))
    }
    return records
  })
}

/**
 * The shared head is the code, a two-byte id at 1 and six BCD date bytes at 3, which is why a
 * record's own values begin at offset 9.
 */
function datedList<Row>(command: number, size: number, read: (fields: Fields) => Row) {
  return recordList(command, size, fields => ({ id: fields.word(1), date: fields.dateTime(3), ...read(fields) }))
}

/**
 * The rule sees all the bytes of the answer. One that is too short for the rule counts as a failed
 * setting and does not throw.
 */
function setResult(command: number, isSuccess: (bytes: number[]) => boolean) {
  return decoder(command, ({ bytes, length }): T1SetResult => {
    const success = isSuccess(bytes(0, length))
    return { success, desc: success ? '设置成功' : '设置失败' }
  })
}

/**
 * A lone code byte passes too, being both first and last.
 */
const isFramedBy = (bytes: number[], code: number) => bytes[0] === code && bytes[bytes.length - 1] === code
/**
 * Gives text with two decimals: 12345 becomes '123.45'.
 */
const hundredths = (value: number) => (value / 100).toFixed(2)
const onOff = (value: number) => value === 1 ? '开启' : '关闭'

/**
 * The brightness level is one more than the number of bounds that the raw value does not exceed,
 * so a lower raw value is a higher level. Raw 8 is within 13, 11 and 9, which gives 1 + 3 = 4. The
 * answer has to reach offset 14.
 */
function watchBasics({ byte }: Fields): T1WatchBasicInfo {
  return {
    distanceUnit: byte(1) === 1 ? 'MILE' : 'KM',
    timeFormat: byte(2) === 1 ? 1 : 0,
    raiseHandCheck: byte(3) === 1,
    tempUnit: byte(4) === 1 ? '华摄氏度' : '摄氏度',
    nightMode: onOff(byte(5)),
    ANCS: ANCS_TEXTS[byte(6)] ?? `未知(${byte(6).toString(16)})`,
    heartRateSetting: byte(9),
    brightnessLevel: 1 + BRIGHTNESS_BOUNDS.filter(bound => byte(11) <= bound).length,
    dialInterface: byte(12),
    socialDistance: onOff(byte(13)),
    language: byte(14) === 0 ? '英文' : '中文',
  }
}

/**
 * Walks in fixed steps and does not search for the code as `recordList` does, so the alarms must
 * follow each other without stray bytes. A last alarm may lack one byte: 122 bytes hold three
 * alarms, 121 only two.
 */
function alarmClocks(_: Fields, view: DataView) {
  const alarms: T1AlarmClock[] = []
  // Six alarms are one byte more than a notification holds.
  for (let start = 0; start + ALARM_SIZE - 1 <= view.byteLength; start += ALARM_SIZE) {
    const { byte, word, bcd, weekDays } = fieldsOf(view, start)
    // An empty slot is passed over and does not end the list, so alarms behind it are still found.
    // Hours and minutes stay BCD text without padding, such as '7'.
    if (word(1) !== EMPTY_ALARM_SLOT)
      alarms.push({ id: word(1), count: byte(3), number: byte(4), enable: byte(5), type: byte(6), hour: bcd(7), minute: bcd(8), weekEnable: weekDays(9) })
  }
  return alarms
}

/**
 * `parseT1Packet` looks up an answer's first byte here, so a code without an entry is logged as
 * unsupported. The key and the command given to the helper must agree: the record lists also use
 * the latter to find their records.
 */
export const t1Decoders = {
  [T1Command.GET_BATTERY]: decoder(T1Command.GET_BATTERY, ({ byte }) => ({ batteryLevel: byte(1), formatted: `${byte(1)}%` })),
  [T1Command.GET_FIRMWARE_VERSION]: decoder(T1Command.GET_FIRMWARE_VERSION, ({ bytes }) => ({ versionCode: bytes(1, 4).join('.'), version: bytes(1, 4).join('.') })),
  [T1Command.GET_TIME]: decoder(T1Command.GET_TIME, ({ dateTime }) => ({ time: dateTime(1) })),
  [T1Command.GET_WATCH_BASIC]: decoder(T1Command.GET_WATCH_BASIC, watchBasics),
  [T1Command.GET_ALARM_CLOCK]: decoder(T1Command.GET_ALARM_CLOCK, alarmClocks),
  [T1Command.SET_OSA]: decoder(T1Command.SET_OSA, ({ byte }): T1OsaStatus => ({ type: byte(1), status: byte(2) > 0 })),
  [T1Command.GET_SEDENTARY]: decoder(T1Command.GET_SEDENTARY, ({ byte, weekDays }): T1SedentaryReminder =>
    ({ startHour: byte(1), startMinute: byte(2), endHour: byte(3), endMinute: byte(4), weekDays: weekDays(5), reminderInterval: byte(6), minSteps: byte(7), sportSwitch: byte(8) })),
  [T1Command.GET_STEP_TARGET]: decoder(T1Command.GET_STEP_TARGET, ({ long, word }): T1StepTarget =>
    ({ targetSteps: long(1), targetTime: word(5), targetDistance: word(7), targetCalories: word(9), targetSleep: word(11) })),

  [T1Command.SET_WATCH_BASIC]: setResult(T1Command.SET_WATCH_BASIC, bytes => bytes[15] === T1Command.SET_WATCH_BASIC && bytes.slice(1, 15).every(byte => byte === 0)),
  [T1Command.SET_ALARM_CLOCK]: setResult(T1Command.SET_ALARM_CLOCK, bytes => bytes.includes(0x8F, 1) || isFramedBy(bytes, T1Command.SET_ALARM_CLOCK)),
  [T1Command.SET_SEDENTARY]: setResult(T1Command.SET_SEDENTARY, bytes => isFramedBy(bytes, T1Command.SET_SEDENTARY)),
  [T1Command.SET_STEP_TARGET]: setResult(T1Command.SET_STEP_TARGET, bytes => bytes[0] === T1Command.SET_STEP_TARGET),

  [T1Command.GET_HEART_RATE]: datedList(T1Command.GET_HEART_RATE, 10, ({ byte }) => ({ value: byte(9) })),
  [T1Command.GET_BLOOD_OXYGEN]: datedList(T1Command.GET_BLOOD_OXYGEN, 10, ({ byte }) => ({ value: byte(9) })),
  [T1Command.GET_TEMPERATURE]: datedList(T1Command.GET_TEMPERATURE, 11, ({ word }) => ({ value: (word(9) / 10).toFixed(1) })),
  [T1Command.GET_BLOOD_PRESSURE]: datedList(T1Command.GET_BLOOD_PRESSURE, 15, ({ byte }) =>
    ({ HRV: byte(9), vascularAging: byte(10), heartRate: byte(11), fatigue: byte(12), highPressure: byte(13), lowPressure: byte(14) })),
  [T1Command.GET_SLEEP_DATA]: datedList(T1Command.GET_SLEEP_DATA, 130, ({ byte, bytes, length }) =>
    ({ len: byte(9), sleepQuality: bytes(10, Math.min(byte(9), length - 10)) })),
  [T1Command.GET_STEP_DETAIL]: datedList(T1Command.GET_STEP_DETAIL, 25, ({ word, bytes }) =>
    ({ steps: word(9), calories: hundredths(word(11)), distance: hundredths(word(13)), stepDetails: bytes(15, 10) })),
  [T1Command.GET_STEP_TOTAL]: recordList(T1Command.GET_STEP_TOTAL, 27, ({ byte, bcd, word, long }) => ({
    id: byte(1),
    date: formatT1DateTime(bcd(2), bcd(3), bcd(4)),
    steps: long(5),
    exerciseTime: long(9),
    distance: hundredths(long(13)),
    calories: hundredths(long(17)),
    target: word(21),
    fastExerciseTime: long(23),
  })),
}

type Decoders = typeof t1Decoders

export type T1Answer = ReturnType<Decoders[keyof Decoders]>
/**
 * Derived from the table, so changing a decoder also changes what `ask` returns for its code. A
 * code without a decoder gives `unknown`.
 */
export type T1Data<Code extends number> = Code extends keyof Decoders ? ReturnType<Decoders[Code]>['data'] : unknown
