/*
 * Holds the codes that encoding, decoding and answer matching share, their names for the log, and
 * the function that reads a code back from an instruction or answer. An answer repeats the code of
 * its request, so applying `instructionCode` to both is what pairs them. The number 0x57 stands
 * for both reading and clearing alarms, so a lookup by number gives one name for the two.
 */
import type { Bytes } from '../hex'

/** Byte 0 of an instruction, and of every answer to it. */
export const T1Command = {
  SET_TIME: 0x01,
  SET_USER_INFO: 0x02,
  SET_WATCH_BASIC: 0x03,
  GET_WATCH_BASIC: 0x04,
  SET_STEP_TARGET: 0x0B,
  GET_BATTERY: 0x13,
  SET_WEATHER: 0x15,
  SET_ALARM_CLOCK: 0x23,
  SET_SEDENTARY: 0x25,
  GET_SEDENTARY: 0x26,
  GET_FIRMWARE_VERSION: 0x27,
  SET_OSA: 0x34,
  GET_TIME: 0x41,
  ENTER_DFU: 0x47,
  GET_STEP_TARGET: 0x4B,
  GET_STEP_TOTAL: 0x51,
  GET_STEP_DETAIL: 0x52,
  GET_SLEEP_DATA: 0x53,
  GET_HEART_RATE: 0x55,
  GET_BLOOD_PRESSURE: 0x56,
  GET_ALARM_CLOCK: 0x57,
  CLEAR_ALARM_CLOCK: 0x57,
  GET_BREATHING_PAUSE_SYNDROME: 0x5F,
  CLEAR_HISTORY_DATA: 0x61,
  GET_Q2_TEMPERATURE: 0x62,
  GET_TEMPERATURE: 0x65,
  GET_BLOOD_OXYGEN: 0x66,
  GET_BREATHING_RATE: 0x67,
  GET_Q3_TEMPERATURE: 0x69,
} as const

/** The names in the command log. */
export const t1CommandDescriptions: Record<number, string | undefined> = {
  [T1Command.SET_TIME]: '设置时间',
  [T1Command.SET_USER_INFO]: '设置用户信息',
  [T1Command.SET_WATCH_BASIC]: '设置手环基本参数',
  [T1Command.GET_WATCH_BASIC]: '获取手环基本参数',
  [T1Command.SET_STEP_TARGET]: '设置运动目标',
  [T1Command.GET_BATTERY]: '获取电量',
  [T1Command.SET_WEATHER]: '设置天气',
  [T1Command.SET_ALARM_CLOCK]: '设置闹钟/吃药/喝水/清空闹钟',
  [T1Command.SET_SEDENTARY]: '设置久坐提醒',
  [T1Command.GET_SEDENTARY]: '获取久坐数据',
  [T1Command.GET_FIRMWARE_VERSION]: '获取固件版本',
  [T1Command.SET_OSA]: 'OSA 功能配置',
  [T1Command.GET_TIME]: '获取时间',
  [T1Command.ENTER_DFU]: '进入 DFU 模式',
  [T1Command.GET_STEP_TARGET]: '获取运动目标',
  [T1Command.GET_STEP_TOTAL]: '获取步数总数',
  [T1Command.GET_STEP_DETAIL]: '获取步数详情',
  [T1Command.GET_SLEEP_DATA]: '获取睡眠数据',
  [T1Command.GET_HEART_RATE]: '获取心率数据',
  [T1Command.GET_BLOOD_PRESSURE]: '获取血压数据',
  [T1Command.GET_ALARM_CLOCK]: '获取闹钟数据',
  [T1Command.GET_BREATHING_PAUSE_SYNDROME]: '获取呼吸暂停综合征(OSA)数据',
  [T1Command.CLEAR_HISTORY_DATA]: '清空历史数据',
  [T1Command.GET_Q2_TEMPERATURE]: '获取Q2体温数据',
  [T1Command.GET_TEMPERATURE]: '获取体温数据',
  [T1Command.GET_BLOOD_OXYGEN]: '获取血氧数据',
  [T1Command.GET_BREATHING_RATE]: '获取呼吸率数据',
  [T1Command.GET_Q3_TEMPERATURE]: '获取Q3睡眠体温数据',
}

/** The code of an instruction or an answer, given as bytes or as hex text. */
export function instructionCode(instruction?: Bytes | string): number | undefined {
  // Missing bytes and an empty buffer both give undefined.
  if (typeof instruction !== 'string')
    return instruction && new Uint8Array(instruction as ArrayBuffer)[0]
  // Only the first token counts, so '23 FF' gives 35. The bytes must be separated: '23FF' would be
  // read as the single number 9215.
  const [token] = instruction.trim().split(/\s/)
  // `parseInt` alone would accept a token that merely starts with a hex digit, such as '5x'. The
  // pattern refuses it, and also the empty token that blank text leaves.
  return /^[\da-f]+$/i.test(token) ? Number.parseInt(token, 16) : undefined
}
