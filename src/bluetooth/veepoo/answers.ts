// How a command knows its answer among the SDK's notifications.
import type { VeepooNotification } from '#phone/veepoo'

export const VeepooResponseType = {
  PASSWORD_CHECK: 1,
  BATTERY: 2,
  USER_INFO: 3,
  SLEEP_DATA: 4,
  DAILY_DATA: 5,
  WEATHER_INFO: 10,
  DEVICE_SWITCHES: 11,
  ALARM_CLOCK: 13,
  SCREEN_OFF_DURATION: 19,
  HEART_RATE_WARNING: 20,
  SEDENTARY_REMINDER: 23,
  RAISE_WRIST_SCREEN: 25,
  HEALTH_REMINDER: 26,
  ECG: 42,
  TIME: 47,
  RESET_DEVICE: 90,
} as const

export type AnswerTest = (notification: VeepooNotification) => boolean

/** `also` tells apart the answers that share a type. */
export function ofType(type: keyof typeof VeepooResponseType, also: AnswerTest = () => true): AnswerTest {
  return notification => Number(notification.type) === VeepooResponseType[type] && also(notification)
}

const PASS_WORDS = ['passTheVerification', 'successfulVerification']
const statusWord = ({ content }: VeepooNotification): string => content?.VPDeviceAck || content?.VPDevicepassword || ''

export const isPasswordCheckPassed = ofType('PASSWORD_CHECK', answer => PASS_WORDS.includes(statusWord(answer)))
export const isPasswordCheckAnswer = ofType('PASSWORD_CHECK', answer => [...PASS_WORDS, 'verifyNotPass'].includes(statusWord(answer)))
export const isSettingSaved: AnswerTest = ({ content }) => content?.settingState === true
export const isAcknowledged: AnswerTest = ({ deviceAck }) => String(deviceAck).toLowerCase() === 'success'

/** The SDK writes "no value" in three ways. */
export const isPresent = (value: unknown) => value !== undefined && value !== null && value !== ''

/** Unlike `Number`, it makes no 0 of a missing value. */
export function numberOf(value: unknown) {
  return isPresent(value) && Number.isFinite(Number(value)) ? Number(value) : undefined
}
