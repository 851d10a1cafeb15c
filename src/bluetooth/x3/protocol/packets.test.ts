/*
 * Checks the X3 packets from both sides: the exact frames that the builders give, and the records
 * that the parsers and the ECG reader make of received bytes. Commands are compared as whole
 * frames, CRC and sequence included, so the counter and the clock are fixed before each test.
 * Answers are reduced to what the readers look at, from the id onwards.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { hexToBytes } from '@/bluetooth/hex'
import { buildX3Packet as build, buildX3EcgSwitch } from './builders'
import { readX3EcgNotification } from './ecgNotification'
import { x3FrameSequence } from './frame'
import { parseX3Packet } from './parsers'

/**
 * Starts with a space, so it can be appended directly to a hex string.
 */
const zeros = (count: number) => ' 00'.repeat(count)
/** The readers look at nothing before the id. */
const answer = (fromId: string) => hexToBytes(`AB${zeros(9)} ${fromId}`)

beforeEach(() => {
  x3FrameSequence.next = 0
  // Months count from 0 here, so this is 18 March 2026. The setTime frame and the first medicine
  // reminder take their date from it.
  vi.useFakeTimers({ now: new Date(2026, 2, 18, 14, 35, 9) })
})
// Gives the real clock back, so that the fake one doesn't outlast a test.
afterEach(() => vi.useRealTimers())

describe('commands', () => {
  // The builders are wrapped in functions because the table is made before beforeEach runs; built
  // at once, the frames would carry other sequence numbers and the real date. The medicine case
  // shows five bytes for each reminder, the first filled up with today's date, id 1 and all seven
  // days. In the second, the day flags 95 arrive as 15, since only seven bits are kept.
  it.each<[string, () => string]>([
    ['AB 00 00 05 11 28 00 00 02 00 51 00 00', () => build('getFirmwareVersion')],
    ['AB 00 00 09 61 2A 00 00 02 00 01 00 04 68 E4 E8 C9', () => build('setTime')],
    [`AB 00 00 25 58 B5 00 00 03 00 03 00 20 31 32 33 34 35${zeros(27)}`, () => build('login', 12345)],
    [`AB 00 00 25 B9 5E 00 00 03 00 07 00 20${' 61'.repeat(30)} E6 9E`, () => build('login', `${'a'.repeat(30)}林`, 2)],
    ['AB 00 00 09 37 89 00 00 02 00 10 00 04 42 9E 0E 80', () => build('setUserInfo', { gender: 0, age: 66, height: 158, weight: 58.2 })],
    ['AB 00 00 09 ED FB 00 00 02 00 10 00 04 99 AA 10 40', () => build('setUserInfo', { gender: 1, age: 25 })],
    ['AB 00 00 09 3D B9 00 00 02 00 10 00 04 FF FF FF E0', () => build('setUserInfo', { gender: 1, age: 127, height: 256, weight: 512 })],
    ['AB 00 00 05 C2 BD 00 00 05 00 0B 00 00', () => build('getStepData')],
    ['AB 00 00 05 C0 9D 00 00 05 00 01 00 00', () => build('getHealthData')],
    ['AB 00 00 05 C6 0D 00 00 05 00 1C 00 00', () => build('getHealthDataSuccess')],
    ['AB 00 00 05 0B 98 00 00 02 00 26 00 00', () => build('getSedentaryReminder')],
    ['AB 00 00 0D 1B 8C 00 00 02 00 21 00 08 00 01 01 2C 3C 08 14 7F', () => build('setSedentaryReminder', { switchFlag: 1, threshold: 300, sedentaryTime: 60, startTime: 256 + 8, endTime: 20, dayFlag: 127 })],
    ['AB 00 00 05 1A 98 00 00 02 00 76 00 00', () => build('getHeartRateWarn')],
    ['AB 00 00 07 79 0E 00 00 02 00 75 00 02 01 78', () => build('setHeartRateWarn', { warningSwitch: 3, threshold: 120 })],
    ['AB 00 00 05 D8 19 00 00 02 00 7E 00 00', () => build('getMedicineReminder')],
    ['AB 00 00 0F 99 46 00 00 02 00 7D 00 0A 68 E4 81 48 7F 6F 3F 7E F8 15', () => build('setMedicineReminder', [
      { hour: '08', minute: '05' },
      { year: 27, month: 12, day: 31, hour: 23, minute: 59, id: 7, dayFlags: 0x95 },
    ])],
    ['AB 00 00 05 D8 E9 00 00 02 00 7D 00 00', () => build('setMedicineReminder', [])],
    ['AB 00 00 0A FD 11 00 00 08 00 04 00 05 04 00 02 01 7D', () => build('setBodyTempWarn', 381)],
    ['AB 00 00 0A 8C 71 00 00 08 00 04 00 05 04 00 00 00 00', () => build('setBodyTempWarn', 0)],
    ['AB 40 00 06 8D CF 00 00 05 00 36 00 01 01', () => buildX3EcgSwitch(true)],
    ['AB 40 00 06 4D 0E 00 00 05 00 36 00 01 00', () => buildX3EcgSwitch(false)],
  ])('builds %s', (frame, builder) => {
    // Sequence 0 in each expected frame relies on the reset counter.
    expect(builder()).toBe(frame)
  })

  // The profile with both gender and age wrong must report the gender, which is checked first. The
  // messages are matched as substrings, so the ranges they go on to state are left out.
  it.each<[string, () => string]>([
    ['用户ID必须是非空字符串/数字类型', () => build('login', '')],
    ['性别参数错误', () => build('setUserInfo', { gender: 2, age: 200 })],
    ['年龄参数错误', () => build('setUserInfo', { gender: 0, age: 66.5 })],
    ['身高参数错误', () => build('setUserInfo', { gender: 0, age: 66, height: Number.NaN })],
    ['体重参数错误', () => build('setUserInfo', { gender: 0, age: 66, weight: 513 })],
    ['第 2 个提醒缺少 hour 或 minute 参数', () => build('setMedicineReminder', [{ hour: 0, minute: 0 }, { hour: 8 } as any])],
    ['未定义的构建策略: fly', () => build('fly' as 'setTime')],
    ['Year must be in range 0-63', () => {
      // 2064 gives year 64, one more than six bits hold. The clock is moved inside the case so
      // that it applies when the builder runs.
      vi.setSystemTime(new Date(2064, 0, 1))
      return build('setTime')
    }],
  ])('refuses with %s', (message, builder) => {
    // The function itself is passed, for expect to call and catch the error.
    expect(builder).toThrow(message)
  })
})

describe('answers', () => {
  // The expected versions split the last four bytes from the low end into 4, 8, 15 and 5 bits: 08
  // 01 23 45 gives 5, 52, 18 and 1. In the heart rate answer, 0B is the switch in the lowest bit
  // with 5 above it. A medicine list ignores two bytes left over after its whole records, but is
  // null when fewer bytes arrive than its length states.
  it.each([
    ['parseFirmwareVersion', `52 00 0B${zeros(7)} 08 01 23 45`, { versionCode: '05.52.18.01' }],
    ['parseFirmwareVersion', `52 00 0B${zeros(7)} FF FF FF FF`, { versionCode: '15.255.32767.31' }],
    ['parseFirmwareVersion', `52 00 0A${zeros(7)} 08 01 23`, { versionCode: '' }],
    ['parseFirmwareVersion', `27 00 0B${zeros(7)} 08 01 23 45`, { versionCode: '' }],
    ['parseLoginResult', '04 00 01 00', { loginResult: 1, message: '登录成功' }],
    ['parseLoginResult', '04 00 01 01', { loginResult: 0, message: '登录失败' }],
    ['parseLoginResult', '04 00 01 02', { loginResult: 2, message: '需要重新绑定' }],
    ['parseLoginResult', '04 00 00', { loginResult: 3, message: '未知登录结果' }],
    ['parseSedentaryReminder', '27 00 08 00 01 01 2C 3C 08 14 7F', { reserve: 0, enable: 1, threshold: 300, idleTime: 60, startTime: 8, endTime: 20, dayFlag: 127 }],
    ['parseSedentaryReminder', '77 00 02 01 78', null],
    ['parseHeartRateWarn', '77 00 02 0B 78', { reserve: 5, warningSwitch: 1, threshold: 120 }],
    ['parseMedicineReminder', '7F 00 0C 68 E4 81 48 7F 6F 3F 7E F8 15 FF FF', [
      { year: 26, month: 3, day: 18, hour: 8, minute: 5, id: 1, dayFlags: 127, enabled: true, time: '08:05' },
      { year: 27, month: 12, day: 31, hour: 23, minute: 59, id: 7, dayFlags: 0x15, enabled: true, time: '23:59' },
    ]],
    ['parseMedicineReminder', '7F 00 0A 68 E4 81 48 7F', null],
  ] as const)('%s reads %s', (parser, bytes, expected) => {
    // An answer with another command's id must not be read as this one: 77 gives the sedentary
    // parser null, and 27 gives the firmware parser no version.
    expect(parseX3Packet(parser, answer(bytes))).toEqual(expected)
  })

  it('gives null without data or a parser', () => {
    expect(parseX3Packet('parseLoginResult', null)).toBeNull()
    // An unknown parser gives null, unlike an unknown builder, which throws.
    expect(parseX3Packet('guess' as 'parseLoginResult', answer('04'))).toBeNull()
  })
})

describe('eCG notifications', () => {
  // Samples are half of each signed word: FF FD is -3 and gives -1.5. The first five words are
  // dropped only when more follow, so five words stay five samples. Of 27 words 25 are read, which
  // leaves 20. Progress is counted from the end of the packet: 48 is eighth from last, a pulse of
  // 72, and 1E is last, 30.
  it.each([
    ['ff0a', '00', { kind: 'end' }],
    ['0000FF0A-0000-1000-8000-00805F9B34FB', '01', { kind: 'start' }],
    ['FF0A', '02 09 48 00 00 00 00 00 00 1E', { kind: 'progress', bpm: 72, progress: 30 }],
    ['FF0A', '03 00', undefined],
    ['FF0A', '03 FF FD 01', { kind: 'wave', samples: [-1.5] }],
    ['FF0A', `03${' 00 02'.repeat(5)}`, { kind: 'wave', samples: [1, 1, 1, 1, 1] }],
    ['FF0A', `03${zeros(10)} 7F FE`, { kind: 'wave', samples: [16383] }],
    ['FF0A', `03${zeros(10)}${' 00 04'.repeat(22)}`, { kind: 'wave', samples: Array.from({ length: 20 }).fill(2) }],
    ['FF0A', '04 04', { kind: 'failure' }],
    ['FF0A', '04 03', undefined],
    ['FF03', '38 00 01 02', { kind: 'end' }],
    ['FF03', '03 00 02 00 04', undefined],
  ])('on %s, %s', (characteristicId, bytes, expected) => {
    // The status frame 38 is understood on FF03 as well, while a wave id there gives nothing.
    expect(readX3EcgNotification({ characteristicId, value: answer(bytes).buffer })).toEqual(expected)
  })
})
