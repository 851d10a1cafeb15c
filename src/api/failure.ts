import type { HttpAnswer } from './types'
import { toast } from '@/utils/toast'

type ToastOptions = Parameters<typeof toast>[1]

const NO_NETWORK = '网络异常，请检查您的网络连接'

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
    return NO_NETWORK
  return (errMsg.endsWith(':ok') ? data?.msg : errMsg) || '请求出错，请稍后重试！'
}

/** What the user can act on: the back end's own words, or that there is no network. Empty for any other failure. */
export function reasonOf(failure: unknown) {
  // An upload rejects with what the user has read.
  if (typeof failure === 'string')
    return failure
  const { errMsg = '', data } = (failure ?? {}) as Partial<HttpAnswer>
  return refusalText(failure) || (transportFailureText({ errMsg, data }) === NO_NETWORK ? NO_NETWORK : '')
}

/** For a page's `catch`: its own words for a failed request, which never cover the reason that the client has shown. */
export function explainFailure(failure: unknown, words: string, options?: ToastOptions) {
  if ((failure as Partial<HttpAnswer> | undefined)?.config?.custom?.inBackground)
    return
  const reason = reasonOf(failure)
  toast(reason || words, reason ? { duration: 2000 } : options)
}

/** The same as a `catch` of its own: `request().catch(toastFailure('获取列表失败'))`. The failure goes on. */
export function toastFailure(...words: [text: string, options?: ToastOptions]) {
  return (failure: unknown): never => {
    explainFailure(failure, ...words)
    throw failure
  }
}
