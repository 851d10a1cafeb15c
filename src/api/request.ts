/*
 * Builds the client through which requests reach the back end. A call is merged with the defaults,
 * given the session's headers, stripped of its loading option and sent; its answer then resolves
 * or is turned into a toast and a rejection. The session is watched from before sending, so an
 * answer that arrives after it changed neither shows a message nor reaches the session handler.
 * The loading indicator is begun before sending and ended by id.
 */
import type { HttpAnswer, LoadingOption, RequestConfig, RequestOptions, ResponseEnvelope } from './types'
import { appCache } from '@/utils/cache'
import { envConfig } from '@/utils/envConfig'
import { watchSession } from '@/utils/session'
import { storage } from '@/utils/storage'
import { muteToastsForThisTurn, toast, unmuteToasts } from '@/utils/toast'
import { authExpiredHandler } from './authExpired'
import { backgroundFlags } from './background'
import { transportFailureText } from './failure'
import { requestLoading } from './requestLoading'
import { send, summaryOf } from './transport'

const LOADING_KEYS = ['loading', '_loading', '$loading', '__loading']

/** Header names know no case: a browser would join "Content-Type" and "content-type" into one wrong value. */
function overlayHeader(defaults: Record<string, string>, own: Record<string, string> = {}) {
  const ownNames = Object.keys(own).map(name => name.toLowerCase())
  // With a default "content-type" and the caller's "Content-Type", the default is dropped and the
  // caller's spelling is sent.
  const kept = Object.entries(defaults).filter(([name]) => !ownNames.includes(name.toLowerCase()))
  return { ...Object.fromEntries(kept), ...own }
}

/** Takes the loading option out of the call, so that it is not sent. The last one found wins. */
function takeLoadingOption(config: RequestConfig) {
  let option: LoadingOption | undefined
  for (const place of ['data', 'params', 'custom'] as const) {
    const record = config[place]
    // The test uses "in", so a value of false counts as found. Bodies that are plain text, and
    // places left undefined, are skipped, as "in" would throw on them.
    const key = record instanceof Object && LOADING_KEYS.find(key => key in record)
    if (key) {
      // The rest is a copy, which leaves the caller's own object as it was.
      const { [key]: found, ...rest } = record as Record<string, LoadingOption>
      option = found
      config[place] = rest
    }
  }
  return option
}

/** Adds the session and starts the loading indicator; returns the id of that. */
function requestInterceptor(config: RequestConfig) {
  // Read on each call, so signing in or out takes effect without a new client.
  const token = storage.get('token')
  if (config.custom?.auth && token)
    config.header = { ...config.header, 'auth-id': String(appCache.get('auth-id') || ''), 'Authorization': token }

  // This has to happen before send, which builds the address and body from what is left in config.
  const loading = takeLoadingOption(config)
  if (loading === false)
    return undefined
  return requestLoading.begin(typeof loading === 'string' ? { title: loading } : loading instanceof Object ? loading : {})
}

function requestErrorInterceptor(config: RequestConfig, error: unknown): never {
  const call = summaryOf(config)
  console.error('网络请求发起之前报错', call, error)
  throw call
}

function responseInterceptor(answer: HttpAnswer) {
  // Success needs status 200 and a code of 0 or none at all. An empty body resolves as an empty
  // object, so callers can read fields from it.
  if (answer.statusCode === 200 && (answer.data?.code ?? 0) === 0)
    return answer.data || {}
  if (!answer.config.custom?.noShowErrorToast && !answer.config.custom?.silent)
    toast(answer.data?.msg || '系统未知错误，请反馈给管理员', { duration: 2000 })
  throw answer
}

function responseErrorInterceptor(answer: HttpAnswer): never {
  console.error('网络请求响应后报错拦截', answer)
  // Only silent is asked here; noShowErrorToast does not hide a transport failure.
  if (!answer.config.custom?.silent)
    toast(transportFailureText(answer), { duration: 2000 })
  throw answer
}

/** Its calls resolve with the whole envelope, or show why they failed and reject with the `HttpAnswer`. */
export function createRequestClient() {
  // Host and headers are read once, when the client is made. The same object is exposed as config,
  // so changing it affects later calls.
  const defaults = { baseURL: envConfig.getHost(), header: envConfig.getHttpHeader(), timeout: envConfig.timeout, custom: { auth: true } }

  async function request<Data>(call: RequestConfig) {
    // A fresh object, because the interceptor replaces its parts. The background flags come last
    // and win over the call's own.
    const config = {
      ...call,
      baseURL: call.baseURL ?? defaults.baseURL,
      header: overlayHeader(defaults.header, call.header),
      custom: { ...defaults.custom, ...call.custom, ...backgroundFlags() },
    }
    const session = watchSession()
    const loadingId = requestInterceptor(config)
    // Ending the indicator comes before the catch, so it also happens when the call could not be
    // made. The id is checked first because end without an id would close the entries of other
    // calls too.
    const answer = await send(config, defaults.timeout)
      .finally(() => loadingId && requestLoading.end(loadingId))
      .catch(error => requestErrorInterceptor(config, error))

    // The answer to a session that has ended says nothing, neither about the next one nor to the user.
    const isCurrent = session.isUnchanged()
    // Toasts are muted or unmuted before the response interceptors run, since those show them.
    isCurrent ? unmuteToasts() : muteToastsForThisTurn()
    if (isCurrent && config.custom.skipAuthRedirect !== true)
      authExpiredHandler(answer.data?.code ?? 0)
    const { statusCode = 0 } = answer
    // A lost connection has no status and counts as 0, so it goes to the error side, as do 402 and
    // above.
    const isAccepted = statusCode >= 200 && statusCode <= 401
    return (isAccepted ? responseInterceptor(answer) : responseErrorInterceptor(answer)) as ResponseEnvelope<Data>
  }

  return {
    config: defaults,
    request,
    get: <Data>(url: string, options?: RequestOptions) => request<Data>({ ...options, method: 'GET', url }),
    post: <Data>(url: string, data?: unknown, options?: RequestOptions) => request<Data>({ ...options, method: 'POST', url, data }),
    delete: <Data>(url: string, data?: unknown, options?: RequestOptions) => request<Data>({ ...options, method: 'DELETE', url, data }),
    upload: <Data>(url: string, { filePath, name = 'file', formData = {} }: { filePath: string, name?: string, formData?: object }) =>
      request<Data>({ method: 'UPLOAD', url, platformOptions: { filePath, name, formData } }),
  }
}
