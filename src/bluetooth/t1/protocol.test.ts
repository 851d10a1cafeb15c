/*
 * Pins the T1 protocol from both sides: parameters against the exact hex text they produce, and
 * hex answers against the data read from them. The clock is frozen before each test, so frames
 * that carry the current time can be compared literally. The remaining cases cover refused input,
 * codes read from text or bytes, and answers that are cut short or unsupported.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { appCache } from '@/utils/cache'
import { hexToBytes } from '../hex'
import { bluetoothLogger } from '../logger'
import { T1Command as C, instructionCode } from './commands'
import { buildT1Packet } from './encoders'
import { parseT1Packet } from './parse'

/**
 * The frames carry local time and expect 08:30, so the process has to run in a UTC+8 time zone.
 */
const HALF_PAST_EIGHT = Date.parse('2025-03-01T08:30:00+08:00')
/**
 * Entries 1 to 5 are set, so the mask is 2 + 4 + 8 + 16 + 32 = 62, the `3E` in the frames below.
 */
const WORKDAYS = [0, 1, 1, 1, 1, 1, 0]

/**
 * Each zero brings its own leading space, so the result is appended straight after a byte.
 */
const zeros = (count: number) => ' 00'.repeat(count)
const parse = (hex: string) => parseT1Packet(hexToBytes(hex).buffer)

beforeEach(() => {
  // Fixes `Date.now()` for setting the time, and also `new Date()`, the fallback for an unusable
  // time.
  vi.useFakeTimers({ now: HALF_PAST_EIGHT })
})

describe('instructions', () => {
  // A full frame ends in the sum of its other bytes: 01 + 25 + 03 + 01 + 08 + 30 is 62 in hex.
  // Time 0 leaves the date bytes zero, while NaN and 9e15, which lies beyond the range of a Date,
  // both fall back to the frozen clock. The time in seconds shows that both units are accepted.
  // The sixteen letters of the second alarm are cut to fifteen, with length `0F`.
  it.each<[number, unknown, string]>([
    [C.GET_BATTERY, undefined, `13${zeros(14)} 13`],
    [C.SET_TIME, undefined, `01 25 03 01 08 30${zeros(9)} 62`],
    [C.SET_USER_INFO, { gender: 1, age: 68, height: 171, weight: 300 }, `02 01 44 AB FF 46${zeros(9)} 37`],
    [C.SET_WATCH_BASIC, { WRSFlag: '1', SBLevel: 3, timeFlag: true }, '03 80 81 81 80 80 80 00 00 00 00 8B 85 80 81 16'],
    [C.SET_WATCH_BASIC, { WRSFlag: 0, dialPlate: 130 }, '03 80 80 80 80 80 80 00 00 00 00 88 82 80 81 0E'],
    [C.SET_STEP_TARGET, { targetSteps: 8000, targetTime: 60, targetDistance: 5, targetCalories: 300, targetSleep: 8 }, '0B 40 1F 00 00 3C 00 05 00 2C 01 08 00 00 00 E0'],
    [C.SET_SEDENTARY, { startHour: 9, startMinute: 0, endHour: 18, endMinute: 0, weekDays: WORKDAYS, reminderInterval: 60, minSteps: 100, sportSwitch: 1 }, `25 09 00 12 00 3E 3C 64 01${zeros(6)} 1F`],
    [C.SET_OSA, { action: 0 }, `34 00 01${zeros(12)} 35`],
    [C.SET_OSA, { enable: 0 }, `34 01${zeros(13)} 35`],
    [C.CLEAR_ALARM_CLOCK, { isClear: true }, `57 99${zeros(13)} F0`],
    [C.GET_HEART_RATE, { time: 0 }, `55${zeros(14)} 55`],
    [C.GET_HEART_RATE, { time: HALF_PAST_EIGHT }, `55 00 00 00 25 03 01 08 30${zeros(6)} B6`],
    [C.GET_SLEEP_DATA, { time: HALF_PAST_EIGHT / 1000 + 59, flag: 2 }, `53 02 00 00 25 03 01 08 30 59${zeros(5)} 0F`],
    [C.GET_HEART_RATE, { time: 9e15 }, `55 00 00 00 25 03 01 08 30${zeros(6)} B6`],
    [C.GET_HEART_RATE, { time: Number.NaN, flag: 2 }, `55 02 00 00 25 03 01 08 30${zeros(6)} B8`],
    [C.SET_ALARM_CLOCK, [], '23 FF'],
    [C.SET_ALARM_CLOCK, [{ id: 1, type: 2, hour: 7, minute: '30', weekEnable: WORKDAYS, text: '吃药' }, { id: 2, enable: 0, type: 1, hour: 18, minute: 5, weekEnable: [1], text: 'a'.repeat(16) }], `23 02 01 01 02 07 30 3E 02 54 03 83 6F${zeros(26)} 23 02 02 00 01 18 05 01 0F${' 00 61'.repeat(15)} 23 FF`],
    [C.SET_WEATHER, { weather: '大部多云', temperature: '-5', minTemperature: -8, maxTemperature: 2, aqi: 300, address: '杭州' }, '15 07 FB F8 02 2C 01 06 E6 9D AD E5 B7 9E'],
    [C.SET_WEATHER, { weather: '多云转晴' }, `15 99${zeros(6)}`],
  ])('builds %d from %j', (code, params, frame) => {
    expect(buildT1Packet(code, params)).toBe(frame)
  })

  it.each([['T1', '65'], ['J2203', '65'], ['Q2', '62'], ['Q3', '62'], ['Q5', '62']])('asks a %s for temperatures with %s', (deviceType, code) => {
    // The encoder takes the model from this cache and not from a parameter, so the code asked for
    // is the same in each case and only the cached type differs.
    appCache.set('user-info', { deviceType } as never)
    expect(buildT1Packet(C.GET_TEMPERATURE)).toBe(`${code}${zeros(14)} ${code}`)
  })

  it.each([[1, '8F', '0F'], [2, '8D', '0D'], [3, '8B', '0B'], [4, '89', '09'], [5, '86', '06'], [6, '80', '00']])('writes brightness %d as %s and reads it from %s', (SBLevel, written, read) => {
    // Byte 11 holds the brightness in both directions, but only the written one has the top bit
    // set: level 1 goes out as `8F` and is read from `0F`.
    expect(buildT1Packet(C.SET_WATCH_BASIC, { SBLevel }).split(' ')[11]).toBe(written)
    expect(parse(`04${zeros(10)} ${read}${zeros(4)}`)!.data).toMatchObject({ brightnessLevel: SBLevel })
  })

  it('refuses an unknown code and an impossible person', () => {
    // This code is in the command table but has no encoder.
    expect(() => buildT1Packet(C.GET_BREATHING_RATE)).toThrow('未定义的发送策略: 67')
    // The age is impossible too; the gender is checked first and decides the message.
    expect(() => buildT1Packet(C.SET_USER_INFO, { gender: 2, age: 200, height: 170, weight: 60 })).toThrow('性别只能为 0 或 1')
    expect(() => buildT1Packet(C.SET_USER_INFO, { gender: 0, age: 70, height: 301, weight: -1 })).toThrow('身高无效')
  })

  it('finds the code in text and in bytes', () => {
    // In 'xy 01' the first token is not hex, and the valid second one is not consulted.
    expect(['23 FF', Uint8Array.of(85, 1).buffer, '', 'xy 01', undefined].map(instructionCode)).toEqual([35, 85, undefined, undefined, undefined])
  })
})

describe('answers', () => {
  // The six BCD bytes and the text in `dated` are the same moment. Records that carry a full date
  // share them.
  const DATE = '25 03 01 08 30 00'
  const dated = { id: 1, date: '2025-03-01 08:30:00' }
  // Ten bytes up to the week mask and 31 zeros make one whole slot of 41. The id is given as two
  // bytes, low byte first, so `FF 57` makes the slot an empty one.
  const alarm = (id: string) => `57 ${id} 03 00 01 02 07 05 3E${zeros(31)}`

  // The second `66` record follows two stray bytes, and the first ends in a value equal to the
  // code, so the row checks both skipping and stepping. In the temperature row `6D 01` is 365,
  // read as '36.5'. The lone `FF` after a code shows that an end mark yields no record.
  it.each<[string, unknown]>([
    ['13 50', { batteryLevel: 80, formatted: '80%' }],
    ['27 01 00 03 0C', { versionCode: '1.0.3.12', version: '1.0.3.12' }],
    [`41 ${DATE}`, { time: dated.date }],
    [`55 01 00 ${DATE} 48 FF`, [{ ...dated, value: 72 }]],
    [`66 01 00 ${DATE} 66 AA BB 66 00 01 ${DATE} 61 66 FF`, [{ ...dated, value: 102 }, { ...dated, id: 256, value: 97 }]],
    [`65 01 00 ${DATE} 6D 01`, [{ ...dated, value: '36.5' }]],
    [`56 01 00 ${DATE} 22 01 48 1E 87 53`, [{ ...dated, HRV: 34, vascularAging: 1, heartRate: 72, fatigue: 30, highPressure: 135, lowPressure: 83 }]],
    [`53 01 00 ${DATE} 03 01 02 03${zeros(117)}`, [{ ...dated, len: 3, sleepQuality: [1, 2, 3] }]],
    [`52 01 00 ${DATE} 2C 01 B0 04 15 00 01${zeros(8)} 09`, [{ ...dated, steps: 300, calories: '12.00', distance: '0.21', stepDetails: [1, 0, 0, 0, 0, 0, 0, 0, 0, 9] }]],
    ['51 02 25 03 01 A0 86 01 00 3C 00 00 00 F4 01 00 00 39 30 00 00 40 1F 0A 00 00 00', [{ id: 2, date: '2025-03-01 00:00:00', steps: 100000, exerciseTime: 60, distance: '5.00', calories: '123.45', target: 8000, fastExerciseTime: 10 }]],
    ['55 FF', []],
    ['57 FF', []],
    [`${alarm('01 00')} ${alarm('FF 57')}`, [{ id: 1, count: 3, number: 0, enable: 1, type: 2, hour: '7', minute: '5', weekEnable: WORKDAYS }]],
    ['04 01 01 00 00 01 83 00 00 02 00 08 05 00 01', { distanceUnit: 'MILE', timeFormat: 1, raiseHandCheck: false, tempUnit: '摄氏度', nightMode: '开启', ANCS: '使能并调试', heartRateSetting: 2, brightnessLevel: 4, dialInterface: 5, socialDistance: '关闭', language: '中文' }],
    [`03${zeros(14)} 03`, { success: true, desc: '设置成功' }],
    [`03 01${zeros(13)} 03`, { success: false, desc: '设置失败' }],
    ['23 00 8F 00', { success: true, desc: '设置成功' }],
    ['25 00 24', { success: false, desc: '设置失败' }],
  ])('reads %s', (hex, data) => {
    // `parseInt` stops at the first space, so the expected command comes from the first byte: '13
    // 50' gives 19.
    expect(parse(hex)).toEqual({ command: Number.parseInt(hex, 16), data })
  })

  it('reads a last alarm that lacks one byte, but not one that lacks two', () => {
    // Three slots are 123 bytes, so the cuts at 122 and 121 remove one and two bytes from the last
    // alarm.
    const three = hexToBytes(alarm('01 00').repeat(3))
    expect([122, 121].map(length => parseT1Packet(three.subarray(0, length))!.data)).toMatchObject([{ length: 3 }, { length: 2 }])
  })

  it('logs what it can\'t decode, and never throws', () => {
    const logged = vi.spyOn(bluetoothLogger, 'error')
    // The four inputs are no value, a code without a decoder, an empty packet, and a step target
    // that ends before its first field. Only the first gives undefined.
    expect([parseT1Packet(), parse('62 01'), parse(''), parse('4B 01')]).toEqual([undefined, null, null, null])
    expect(logged.mock.calls.map(([message]) => message)).toEqual(['T1协议数据包无效', 'T1协议命令不支持', 'T1协议数据包解析失败', 'T1协议数据包解析失败'])
  })
})
