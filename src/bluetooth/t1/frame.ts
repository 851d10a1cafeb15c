// How numbers, times and week days are packed for the T1 family.
import type { WeekDays } from '@/domain/watch/timesOfDay'
import { parseDateValue } from '@/utils/DateUtils'
import { bluetoothLogger } from '../logger'

const FRAME_LENGTH = 16
const CHECKSUM_AT = FRAME_LENGTH - 1

export const t1Checksum = (bytes: Iterable<number>) => [...bytes].reduce((sum, byte) => sum + byte, 0) & 0xFF

function seal(frame: Uint8Array) {
  frame[CHECKSUM_AT] = t1Checksum(frame.subarray(0, CHECKSUM_AT))
  return frame
}

/** Each value is kept modulo 256, and what is no number as 0. */
export function frameOf(code: number, ...parameters: number[]) {
  const frame = new Uint8Array(FRAME_LENGTH)
  frame.set([code, ...parameters])
  return seal(frame)
}

export function toBcd(value: number | string) {
  return Math.floor(Number(value) / 10) << 4 | Number(value) % 10
}

export const littleEndian = (value: number, size: number) => Array.from({ length: size }, (_, index) => value >>> 8 * index & 0xFF)

export const packWeekMask = (flags: WeekDays = []) => flags.slice(0, 7).reduce((mask, flag, day) => flag === 1 ? mask | 1 << day : mask, 0)

function bcdTime(time: number) {
  let date = new Date(parseDateValue(time))
  if (Number.isNaN(date.getTime())) {
    bluetoothLogger.error('接收到非法时间参数，已自动重置为当前时间', { invalidTime: time })
    date = new Date()
  }
  return [date.getFullYear() % 100, date.getMonth() + 1, date.getDate(), date.getHours(), date.getMinutes(), date.getSeconds()].map(toBcd)
}

/** Ends a frame with a time (seconds or milliseconds) as the phone's clock shows it, or with zeros when there is none. */
export function fillT1Time(frame: Uint8Array, time = 0, position = 2) {
  frame.fill(0, position)
  // NaN is a damaged date, not a missing one: zeros would make the watch start over.
  if (time || Number.isNaN(time))
    frame.set(bcdTime(time), position)
  return seal(frame)
}
