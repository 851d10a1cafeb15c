/*
 * Turns the answers of an X3 into records. Callers go through parseX3Packet, which picks a parser
 * by name and turns missing data or a throw into null, so the parsers themselves may throw. Except
 * for the login result, they find their place in the frame and leave the bits to unpackBits, where
 * the order of the width table decides which bits a field gets.
 */
import type { X3HeartRateWarning, X3LoginResult, X3MedicineReminder, X3SedentaryState } from './records'
import { bluetoothLogger } from '@/bluetooth/logger'
import { ID_OFFSET, toX3Bytes, VALUE_OFFSET, wordAt } from './frame'
import { REMINDER_BITS, REMINDER_LENGTH, unpackBits, VERSION_BITS, X3Login } from './records'

const DEVICE_INFO_ID = 82
const VERSION_OFFSET = 20

/** By the byte on the wire, where 0 is the success. */
const LOGIN_RESULTS: X3LoginResult[] = [
  { loginResult: X3Login.SUCCEEDED, message: '登录成功' },
  { loginResult: X3Login.FAILED, message: '登录失败' },
  { loginResult: X3Login.NEEDS_REBINDING, message: '需要重新绑定' },
]

const twoDigits = (number: number) => String(number).padStart(2, '0')

/**
 * The widths add up to 40 bits, the five bytes of REMINDER_LENGTH. Without an offset it reads from
 * the very first byte.
 */
function parseSingleReminder(bytes: Uint8Array, offset = 0): X3MedicineReminder {
  const { unused, ...fields } = unpackBits(REMINDER_BITS, bytes.subarray(offset))
  return { ...fields, enabled: true, time: `${twoDigits(fields.hour)}:${twoDigits(fields.minute)}` }
}

/** Each takes a whole frame. */
export const x3Parsers = {
  parseFirmwareVersion(bytes: Uint8Array) {
    if (bytes.length < VERSION_OFFSET + 4 || bytes[ID_OFFSET] !== DEVICE_INFO_ID)
      return { versionCode: '' }
    // The last part sits in the highest bits: the hex bytes 08 00 20 34 give 04.03.02.01.
    const { first, second, third, fourth } = unpackBits(VERSION_BITS, bytes.subarray(VERSION_OFFSET))
    return { versionCode: [first, second, third, fourth].map(twoDigits).join('.') }
  },
  // The byte is a place in the table, not an X3Login number: byte 0 gives loginResult 1. A byte
  // above 2 or a frame without one gives UNKNOWN. The spread keeps callers from changing the
  // shared table.
  parseLoginResult: (bytes: Uint8Array): X3LoginResult =>
    ({ ...LOGIN_RESULTS[bytes[VALUE_OFFSET]] ?? { loginResult: X3Login.UNKNOWN, message: '未知登录结果' } }),
  parseSedentaryReminder: (bytes: Uint8Array, offset = VALUE_OFFSET): X3SedentaryState =>
    unpackBits({ reserve: 8, enable: 8, threshold: 16, idleTime: 8, startTime: 8, endTime: 8, dayFlag: 8 }, bytes.subarray(offset)),
  parseHeartRateWarn: (bytes: Uint8Array, offset = VALUE_OFFSET): X3HeartRateWarning =>
    unpackBits({ reserve: 7, warningSwitch: 1, threshold: 8 }, bytes.subarray(offset)),
  parseMedicineReminder(bytes: Uint8Array) {
    // The word before the value is taken as its length in bytes. Of 12 bytes, two reminders are
    // read and the last two bytes are ignored.
    const count = Math.floor(wordAt(bytes, VALUE_OFFSET - 2) / REMINDER_LENGTH)
    return Array.from({ length: count }, (_, index) => parseSingleReminder(bytes, VALUE_OFFSET + index * REMINDER_LENGTH))
  },
  parseSingleReminder,
}

export type X3Parser = keyof typeof x3Parsers

/** Null, and a line in the log, for an answer that can't be read. */
export function parseX3Packet<Name extends X3Parser>(name: Name, data?: Uint8Array | ArrayBuffer | null) {
  if (!data) {
    bluetoothLogger.error('收到无效的X3数据包')
    return null
  }
  try {
    if (!x3Parsers[name])
      throw new Error(`未定义的解析策略: ${name}`)
    return x3Parsers[name](toX3Bytes(data).slice()) as ReturnType<typeof x3Parsers[Name]>
  }
  catch (error) {
    bluetoothLogger.error('X3数据包解析失败', { error })
    return null
  }
}
