// What a failed read means for the rest of a report. The kit puts its codes in many places, and the queue wraps them once more.
import { BleErrorCode, isEnvironmentCode } from '@/bluetooth/ble/errors'
import { causeChain, CommandErrorCode, findInCauses } from '@/bluetooth/commands'

const { INTERRUPTED, CLEARED, DESTROYED, DISCONNECTED, SCOPE_CONFLICT, TIMEOUT } = CommandErrorCode
const LINK_IS_GONE: number[] = [INTERRUPTED, CLEARED, DESTROYED, DISCONNECTED, SCOPE_CONFLICT, BleErrorCode.DEVICE_NOT_CONNECTED]
const WOULD_FAIL_AGAIN: number[] = [BleErrorCode.INVALID_PARAMETER, BleErrorCode.DATA_CONVERSION_FAILED]

export const isRecord = (value: unknown): value is Record<string, any> => !!value && typeof value === 'object'
const isNumber = (value: unknown) => typeof value === 'number'
const recordIn = (message: unknown) => isRecord(message) ? message : {}

/**
 * Collects numbers from each link of the cause chain and from its message when that is an object:
 * { message: { errCode: 20501 } } gives [20501]. Codes given as strings are dropped.
 */
export function errorCodesOf(failure: unknown) {
  return causeChain(failure)
    .flatMap(link => [link, recordIn(link.message)])
    .flatMap(({ code, resultCode, errCode }) => [code, resultCode, errCode])
    .filter(isNumber)
}

export function classifyFailure(failure: unknown) {
  const codes = errorCodesOf(failure)
  // Checked first, so a lost link ends the phase even when the same chain also holds a time-out.
  if (codes.some(code => LINK_IS_GONE.includes(code) || isEnvironmentCode(code)))
    return 'stop-phase'
  return codes.some(code => code === TIMEOUT || WOULD_FAIL_AGAIN.includes(code)) ? 'stop-type' : 'continue'
}

/**
 * A time-out may be retried although it classifies as 'stop-type'; the type is given up only after
 * the last try. Failures that would repeat are excluded here.
 */
export function isWorthRetrying(failure: unknown) {
  return classifyFailure(failure) !== 'stop-phase' && !errorCodesOf(failure).some(code => WOULD_FAIL_AGAIN.includes(code))
}

export function failureLogFields(error: unknown) {
  const chain = causeChain(error)
  // The first number in this order wins. The outermost code is left out because errorCode already
  // shows it.
  const sdkCodes = [
    ...chain.flatMap(({ errCode, message }) => [errCode, recordIn(message).errCode]),
    ...chain.map(({ message }) => recordIn(message).code),
    ...chain.slice(1).map(({ code }) => code),
  ]
  return {
    errorCode: chain[0]?.code,
    errorMessage: chain[0]?.message,
    resultCode: findInCauses(error, 'resultCode'),
    sdkErrorCode: sdkCodes.find(isNumber),
    sdkErrorMessage: chain.map(({ message }) => message).filter(message => typeof message === 'string').pop(),
    error,
  }
}
