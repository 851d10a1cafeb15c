/*
 * Turns the answer or error of one RCSP command into a single call of onResult or onError. Both
 * paths share one flag, which the first outcome raises, so whatever comes later is only logged.
 */
import type { RcspAnswerCallbacks, RcspCommand } from '#phone/rcsp'
import type { OtaResult } from '#phone/rcspOta'

/** The library's own numbers. */
const [BAD_STATUS, BAD_RESULT] = [-65, -66]

/** Settles a command once, however often it is answered. Without `takeResult` the answer alone is the result. */
export function createCommandHandler<Result = boolean>(
  name: string,
  callback?: OtaResult<Result>,
  takeResult: (answer: RcspCommand) => Result | undefined = () => true as Result,
): RcspAnswerCallbacks {
  let isAnswered = false

  function fail(code: number, message: string) {
    if (isAnswered)
      return console.log(`${name}: 结果已回调过，忽略迟到的错误 code=${code} ${message}`)
    isAnswered = true
    callback?.onError(code, `${name}:${message}`)
  }

  return {
    onCmdResponse(_, answer) {
      if (isAnswered)
        return console.log(`${name}: 结果已回调过，忽略重复响应`)
      // A non-zero status fails before takeResult runs, so takeResult never has to judge such an
      // answer.
      if (answer.status)
        return fail(BAD_STATUS, `设备返回错误状态 ${answer.status}`)
      const result = takeResult(answer)
      // Only undefined counts as a bad result: false, 0 and null still reach onResult. The flag
      // goes up after this check, because fail would merely log once it is up.
      if (result === undefined)
        return fail(BAD_RESULT, '设备返回错误结果')
      isAnswered = true
      callback?.onResult(result)
    },
    onError: (_, code, message) => fail(code, message),
  }
}
