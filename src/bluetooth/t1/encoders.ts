/*
 * Turns a command code and its parameters into the hex text for the watch. `buildT1Packet` picks
 * the encoder from `t1Encoders` by code, and the same table supplies the parameter types. Most
 * encoders fill one 16-byte frame that ends in a checksum; the alarms are instead a run of records
 * with an end mark and no checksum, and the weather has its own encoder. Only the temperature
 * request depends on state from outside, the cached device type.
 */
import type { T1AlarmClock, T1ReadParams, T1SedentaryReminder, T1StepTarget, T1UserInfo, T1WatchBasicSettings } from './types'
import { appCache } from '@/utils/cache'
import { bytesToHex } from '../hex'
import { T1Command } from './commands'
import { fillT1Time, frameOf, littleEndian, packWeekMask, toBcd } from './frame'
import { encodeWeather } from './weather'

const MODELS_WITH_Q2_TEMPERATURE = ['Q2', 'Q3', 'Q5']
const ALARM_TEXT_UNITS = 15
const CLEAR_ALARMS = 0x99
const STRIDE_CM = 70

/** The watch takes a basic setting only from a byte whose top bit is set. */
const SET = 0x80
/**
 * The raw value falls as the level rises. Each one lies in the range that the decoder maps back to
 * the same level: level 5 is written as 6, which is within four bounds and reads as 5.
 */
const RAW_BRIGHTNESS: Record<number, number> = { 1: 15, 2: 13, 3: 11, 4: 9, 5: 6, 6: 0 }
const DEFAULT_RAW_BRIGHTNESS = 8
const DEFAULT_FACE = 133

const plain = (code: number) => () => frameOf(code)
/**
 * The layout is the code, the flag, two zero bytes and the time from offset 4. Filling in the time
 * wipes the checksum of `frameOf`, so `fillT1Time` computes it again.
 */
const read = (code: number) => ({ flag = 0, time }: T1ReadParams) => fillT1Time(frameOf(code, flag), time, 4)
/**
 * Only the number 1 counts; `true` and '1' give 0 unless they are converted first.
 */
const bit = (value: unknown) => value === 1 ? 1 : 0

function readTemperature(params: T1ReadParams) {
  // The model is looked up at each call. Without cached information or a device type, the code is
  // 0x65.
  const { deviceType } = appCache.get('user-info') || {}
  return read(MODELS_WITH_Q2_TEMPERATURE.includes(deviceType ?? '') ? T1Command.GET_Q2_TEMPERATURE : T1Command.GET_TEMPERATURE)(params)
}

function userInfo({ gender, age, height, weight }: T1UserInfo) {
  if (gender !== 0 && gender !== 1)
    throw new Error('性别只能为 0 或 1')
  // Checked in this order, so a height of 301 with a weight of -1 is reported as a bad height.
  for (const [value, max, message] of [[age, 150, '年龄无效'], [height, 300, '身高无效'], [weight, 500, '体重无效']] as const) {
    if (value < 0 || value > max)
      throw new Error(message)
  }
  // The accepted limits are wider than a byte. Without the cap a weight of 300 would be kept
  // modulo 256 and arrive as 44; with it, 255 is sent.
  return frameOf(T1Command.SET_USER_INFO, gender, age, Math.min(height, 0xFF), Math.min(weight, 0xFF), STRIDE_CM)
}

/**
 * `dialPlate` is sent as given, so a caller has to include the top bit: 130 is 0x82.
 */
function watchBasics({ timeFlag, WRSFlag, SBLevel = 0, dialPlate = DEFAULT_FACE }: T1WatchBasicSettings) {
  // `Number` makes `true` and '1' count as on; a missing flag becomes NaN and is sent as off.
  const switched = (flag: unknown) => SET | bit(Number(flag))
  // `??` matters here, because level 6 has the raw value 0, which `||` would replace with the
  // default.
  const brightness = SET | (RAW_BRIGHTNESS[SBLevel] ?? DEFAULT_RAW_BRIGHTNESS)
  // The position decides the meaning, with brightness at 11 and the face at 12. The four zeros
  // lack the top bit and so set nothing, whereas the fixed `SET` bytes do write a 0. By the
  // decoder's offsets, each call therefore also sets kilometres and switches night mode off.
  return frameOf(T1Command.SET_WATCH_BASIC, SET, switched(timeFlag), switched(WRSFlag), SET, SET, SET, 0, 0, 0, 0, brightness, dialPlate, SET, SET | 1)
}

function stepTarget({ targetSteps, targetTime, targetDistance, targetCalories, targetSleep }: T1StepTarget) {
  // The order is fixed: four bytes of steps, then two for each of these. 8000 steps become `40 1F
  // 00 00`.
  const others = [targetTime, targetDistance, targetCalories, targetSleep].flatMap(target => littleEndian(target, 2))
  return frameOf(T1Command.SET_STEP_TARGET, ...littleEndian(targetSteps, 4), ...others)
}

/** Unlike an alarm's, these times are plain numbers. */
function sedentaryReminder({ startHour, startMinute, endHour, endMinute, weekDays, reminderInterval, minSteps, sportSwitch }: T1SedentaryReminder) {
  return frameOf(T1Command.SET_SEDENTARY, startHour, startMinute, endHour, endMinute, packWeekMask(weekDays), reminderInterval, minSteps, bit(sportSwitch))
}

/** Replaces all the alarms of the watch. */
function alarmClocks(alarms: T1AlarmClock[]) {
  const records = alarms.flatMap(({ id, enable = 1, type, hour, minute, weekEnable, text = '' }) => {
    // Characters go high byte first, hence the `reverse`: 吃 becomes `54 03`. Past the end of the
    // text `charCodeAt` gives NaN, which the bit operations turn into zero padding.
    const units = Array.from({ length: ALARM_TEXT_UNITS }, (_, index) => littleEndian(text.charCodeAt(index), 2).reverse())
    const textLength = Math.min(text.length, ALARM_TEXT_UNITS)
    return [T1Command.SET_ALARM_CLOCK, alarms.length, id, bit(enable), type, toBcd(hour), toBcd(minute), packWeekMask(weekEnable), textLength, ...units.flat()]
  })
  // With an empty list this end mark is the whole instruction, `23 FF`.
  return [...records, T1Command.SET_ALARM_CLOCK, 0xFF]
}

export const t1Encoders = {
  [T1Command.SET_TIME]: () => fillT1Time(frameOf(T1Command.SET_TIME), Date.now(), 1),
  [T1Command.SET_USER_INFO]: userInfo,
  [T1Command.SET_WATCH_BASIC]: watchBasics,
  [T1Command.SET_STEP_TARGET]: stepTarget,
  [T1Command.SET_SEDENTARY]: sedentaryReminder,
  [T1Command.SET_ALARM_CLOCK]: alarmClocks,
  [T1Command.SET_WEATHER]: encodeWeather,
  /** With `action` 0 it only asks. */
  [T1Command.SET_OSA]: ({ action, enable = 1 }: { action?: number, enable?: number }) => frameOf(T1Command.SET_OSA, action === 0 ? 0 : 1, bit(enable)),
  [T1Command.GET_ALARM_CLOCK]: ({ isClear }: { isClear?: boolean }) => frameOf(T1Command.GET_ALARM_CLOCK, isClear ? CLEAR_ALARMS : 0),

  [T1Command.GET_WATCH_BASIC]: plain(T1Command.GET_WATCH_BASIC),
  [T1Command.GET_BATTERY]: plain(T1Command.GET_BATTERY),
  [T1Command.GET_FIRMWARE_VERSION]: plain(T1Command.GET_FIRMWARE_VERSION),
  [T1Command.ENTER_DFU]: plain(T1Command.ENTER_DFU),
  [T1Command.GET_TIME]: plain(T1Command.GET_TIME),
  [T1Command.GET_STEP_TOTAL]: plain(T1Command.GET_STEP_TOTAL),
  [T1Command.GET_SEDENTARY]: plain(T1Command.GET_SEDENTARY),
  [T1Command.GET_STEP_TARGET]: plain(T1Command.GET_STEP_TARGET),
  [T1Command.CLEAR_HISTORY_DATA]: plain(T1Command.CLEAR_HISTORY_DATA),

  [T1Command.GET_HEART_RATE]: read(T1Command.GET_HEART_RATE),
  [T1Command.GET_BLOOD_OXYGEN]: read(T1Command.GET_BLOOD_OXYGEN),
  [T1Command.GET_BLOOD_PRESSURE]: read(T1Command.GET_BLOOD_PRESSURE),
  [T1Command.GET_Q3_TEMPERATURE]: read(T1Command.GET_Q3_TEMPERATURE),
  [T1Command.GET_SLEEP_DATA]: read(T1Command.GET_SLEEP_DATA),
  [T1Command.GET_STEP_DETAIL]: read(T1Command.GET_STEP_DETAIL),
  [T1Command.GET_BREATHING_PAUSE_SYNDROME]: read(T1Command.GET_BREATHING_PAUSE_SYNDROME),
  [T1Command.GET_TEMPERATURE]: readTemperature,
}

type Encoders = typeof t1Encoders

export type T1Params<Code extends number> = Code extends keyof Encoders ? Parameters<Encoders[Code]>[0] : unknown

/** The instruction as hex text. */
export function buildT1Packet<Code extends number>(code: Code, params?: T1Params<Code>) {
  const encode = (t1Encoders as Record<number, ((params: any) => Uint8Array | number[]) | undefined>)[code]
  if (!encode)
    throw new Error(`未定义的发送策略: ${code.toString(16)}`)
  // The empty object lets encoders that destructure their parameters be called without any.
  return bytesToHex(encode(params ?? {}))
}
