import dayjs from 'dayjs'
import { logOtaError } from '../errors'

const lineOf = (scope: string, text: string) => `[T1-OTA][${scope}] ${dayjs().format('YYYY-MM-DD HH:mm:ss.SSS')} ${text}`

/** To the phone's console only: a watch that is being upgraded sends no Bluetooth log. */
export function logT1Ota(scope: string, text: string, details: unknown = '') {
  console.log(lineOf(scope, text), typeof details === 'string' ? details : JSON.stringify(details))
}

export function logT1OtaError(scope: string, text: string, error: unknown, details?: object) {
  logOtaError(lineOf(scope, text), error, details)
}
