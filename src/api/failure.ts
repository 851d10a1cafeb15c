import type { HttpAnswer } from './types'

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
