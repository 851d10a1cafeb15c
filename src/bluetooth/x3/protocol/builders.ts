/*
 * Turns commands into the hex text of complete X3 frames. Callers name a command to buildX3Packet,
 * which looks up its builder in x3Builders. The builder checks and packs the values, and frame
 * wraps them with a group and an id. Building uses up a sequence number from the counter in the
 * frame module, so each call gives a new frame, while a refused value throws before a number is
 * taken.
 */
import type { X3HeartRateWarning, X3MedicineReminderDraft, X3SedentarySetting, X3UserInfo } from './records'
import { utf8Bytes } from '@/utils/utf8'
import { buildX3Ack, buildX3Frame, wordBytes, x3Payload } from './frame'
import { packBits, PROFILE_BITS, REMINDER_BITS, TIME_BITS } from './records'

export const LoginMode = { LOGIN: 1, REBIND: 2 } as const

const USER_ID_LENGTH = 32
/**
 * Seven low bits set, one for each day.
 */
const EVERY_DAY = 127

const frame = (group: number, id: number, value?: number[]) => buildX3Frame({ l2Package: x3Payload(group, id, value) })
/**
 * Both ends are allowed. NaN and numeric strings fail.
 */
const isBetween = (value: unknown, min: number, max: number) => typeof value === 'number' && value >= min && value <= max

/**
 * Years count from 2000 and months from 1, so March 2026 is 26 and 3.
 */
function today(now = new Date()) {
  return { year: now.getFullYear() - 2000, month: now.getMonth() + 1, day: now.getDate() }
}

/**
 * Date and time come from one `now`, so they can't fall on either side of midnight. 2026-03-18
 * 14:35:09 packs into 68 E4 E8 C9.
 */
function timeValue(now = new Date()) {
  const time = { ...today(now), hour: now.getHours(), minute: now.getMinutes(), second: now.getSeconds() }
  // The other fields of a clock's time always fit.
  if (!isBetween(time.year, 0, 63))
    throw new RangeError('Year must be in range 0-63')
  return packBits(TIME_BITS, time)
}

function userIdValue(userId: string | number) {
  const text = typeof userId === 'number' ? String(userId) : userId
  if (!text || typeof text !== 'string')
    throw new Error('用户ID必须是非空字符串/数字类型')
  const bytes = utf8Bytes(text)
  // Shorter ids are filled up with zeros, longer ones cut at 32 bytes, even inside a character.
  return Array.from({ length: USER_ID_LENGTH }, (_, index) => bytes[index] ?? 0)
}

/**
 * The defaults stand in for undefined only; null is refused by the range checks.
 */
function profileValue({ gender, age, height = 170, weight = 65 }: X3UserInfo) {
  if (gender !== 0 && gender !== 1)
    throw new Error('性别参数错误：仅支持0（女）或1（男）')
  if (!Number.isInteger(age) || !isBetween(age, 0, 127))
    throw new Error('年龄参数错误：必须是0-127之间的整数（7bit存储上限）')
  if (!isBetween(height, 0, 256))
    throw new Error('身高参数错误：必须是0.0-256.0之间的数字（单位cm，9bit存储上限）')
  if (!isBetween(weight, 0, 512))
    throw new Error('体重参数错误：必须是0.0-512.0之间的数字（单位KG，10bit存储上限）')
  // The highest values allowed are one more than their fields hold, and would arrive as 0.
  const halves = (value: number, width: number) => Math.min(Math.round(value * 2), 2 ** width - 1)
  // Half units keep one binary place: 158 cm becomes 316, and 58.2 kg becomes 116 after rounding.
  return packBits(PROFILE_BITS, { gender, age, halfCentimetres: halves(height, PROFILE_BITS.halfCentimetres), halfKilograms: halves(weight, PROFILE_BITS.halfKilograms) })
}

function reminderValue(reminder: X3MedicineReminderDraft, index: number) {
  // Tests for absence, not falsiness, since 0 is a valid hour and minute.
  if ([reminder.hour, reminder.minute].some(part => (part ?? '') === ''))
    throw new Error(`第 ${index + 1} 个提醒缺少 hour 或 minute 参数`)
  const now = today()
  const { year = now.year, month = now.month, day = now.day, id = index + 1, dayFlags = EVERY_DAY } = reminder
  return packBits(REMINDER_BITS, { year, month, day, hour: Number(reminder.hour), minute: Number(reminder.minute), id, dayFlags })
}

export const x3Builders = {
  getFirmwareVersion: () => frame(2, 81),
  ackPacket: buildX3Ack,
  setTime: () => frame(2, 1, timeValue()),
  // A mode other than LOGIN selects id 7, the confirmation of a binding.
  login: (userId: string | number, mode: number = LoginMode.LOGIN) => frame(3, mode === LoginMode.LOGIN ? 3 : 7, userIdValue(userId)),
  setUserInfo: (user: X3UserInfo) => frame(2, 16, profileValue(user)),
  getStepData: () => frame(5, 11),
  getHealthData: () => frame(5, 1),
  /** On this the watch forgets the records that it has just sent. */
  getHealthDataSuccess: () => frame(5, 28),
  getSedentaryReminder: () => frame(2, 38),
  // The threshold takes two bytes, 300 being 01 2C. The other fields keep their low byte only.
  setSedentaryReminder: ({ switchFlag, threshold, sedentaryTime, startTime, endTime, dayFlag }: X3SedentarySetting) =>
    frame(2, 33, [0, switchFlag, ...wordBytes(threshold), sedentaryTime, startTime, endTime, dayFlag]),
  getHeartRateWarn: () => frame(2, 118),
  setHeartRateWarn: ({ warningSwitch, threshold }: X3HeartRateWarning) => frame(2, 117, [warningSwitch & 1, threshold]),
  getMedicineReminder: () => frame(2, 126),
  // flatMap also passes the index, which supplies default ids and the position in error messages.
  // An empty list sends an empty value.
  setMedicineReminder: (reminders: X3MedicineReminderDraft[]) => frame(2, 125, reminders.flatMap(reminderValue)),
  /** In tenths of a degree; 0 switches the warning off. */
  setBodyTempWarn: (threshold: number) => frame(8, 4, [4, 0, threshold ? 2 : 0, ...wordBytes(threshold)]),
}

export type X3Builder = keyof typeof x3Builders
export type X3BuilderArgs<Name extends X3Builder> = Parameters<typeof x3Builders[Name]>

export function buildX3Packet<Name extends X3Builder>(name: Name, ...args: X3BuilderArgs<Name>) {
  // The cast admits undefined, because a name forced past the types may have no builder.
  const build = x3Builders[name] as ((...args: unknown[]) => string) | undefined
  if (!build)
    throw new Error(`未定义的构建策略: ${name}`)
  return build(...args)
}

/**
 * Sets dataNoAck, so the flags byte is 40 where the commands above have 00.
 */
export function buildX3EcgSwitch(on: boolean) {
  return buildX3Frame({ l2Package: x3Payload(5, 54, [on ? 1 : 0]), dataNoAck: 1 })
}
