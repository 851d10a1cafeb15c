import type { HttpAnswer, RequestConfig } from './types'

// A query can hold an SMS code or a password's digest.
const pathOf = (config: RequestConfig) => config.url.split('?')[0]

/** What may be logged of a failure: a whole answer holds the token and, for a login, the password's digest. */
export function describeFailure(failure: unknown) {
  if (!(failure instanceof Object))
    return failure
  // A call that could not be made rejects with its bare configuration.
  if ('url' in failure && 'header' in failure)
    return { path: pathOf(failure as RequestConfig) }
  if (!('config' in failure))
    return failure
  const { statusCode, data, errMsg, config } = failure as HttpAnswer
  return { status: statusCode, code: data?.code, message: data?.msg || errMsg, path: pathOf(config) }
}

/** The back end's own words for a refusal; empty for any other failure. */
export function refusalText(failure: unknown) {
  return (failure as Partial<HttpAnswer> | undefined)?.data?.msg ?? ''
}

/** What the user reads when no answer came, or one whose status the client does not accept. */
export function transportFailureText({ errMsg, data }: Pick<HttpAnswer, 'errMsg' | 'data'>) {
  if (errMsg.includes('timeout'))
    return '系统接口请求超时'
  if (errMsg.includes('Request failed with status code'))
    return `系统接口${errMsg.slice(-3)}异常`
  if (errMsg === 'Network Error' || /^(?:request|uploadFile):fail/.test(errMsg))
    return '网络异常，请检查您的网络连接'
  return (errMsg.endsWith(':ok') ? data?.msg : errMsg) || '请求出错，请稍后重试！'
}
