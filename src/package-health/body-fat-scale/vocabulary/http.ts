// The SDK's own way to the vendor's cloud, for an adapter that can't send requests. It needs a browser's XMLHttpRequest.
import { toast } from '@/utils/toast'

type Data = string | FormData | Record<string, unknown> | undefined

interface AjaxOptions {
  url?: string
  type?: string
  responseType?: XMLHttpRequestResponseType
  async?: boolean
  data?: Data
  headers?: Record<string, string>
  /** In ms; 0 waits for ever. */
  timeout?: number
  beforeSend?: (request: XMLHttpRequest) => void
  success?: (answer: any, status: number, request: XMLHttpRequest) => void
  error?: (request: XMLHttpRequest, status: number, event: Event) => void
  complete?: (request: XMLHttpRequest, status: number) => void
}

const FORM = 'application/x-www-form-urlencoded;charset=UTF-8'
const TIMED_OUT = 408

/**
 * The tag of a FormData is a different one, so it doesn't count as a record and is passed on as it
 * is.
 */
const isRecord = (data: unknown): data is Record<string, unknown> => Object.prototype.toString.call(data) === '[object Object]'

/**
 * Values go through String, so null is sent as the text "null". What is not a record gives an
 * empty text.
 */
function getQueryString(record: unknown) {
  return isRecord(record) ? Object.entries(record).map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`).join('&') : ''
}

const getQueryData = (data: Data) => isRecord(data) ? getQueryString(data) : data as string | FormData | undefined

/** What is put behind the address. One that has a query must end where the next pair may begin. */
function getUrlParam(url: string, data: Data) {
  // For example, "/a?x=1&" with { b: 2 } becomes "/a?x=1&b=2", and "/a" becomes "/a?b=2".
  return data ? `${url.includes('?') ? '' : '?'}${getQueryData(data)}` : ''
}

/**
 * A browser throws when responseText or responseXML is read under a response type that doesn't
 * fit, so the type decides which property is touched.
 */
function answerOf(request: XMLHttpRequest) {
  if (request.responseType === 'text')
    return request.responseText
  return request.responseType === 'document' ? request.responseXML : request.response
}

function ajax(own: AjaxOptions) {
  // The caller's options come last and win, even where one is explicitly undefined: a timeout
  // given that way sets no limit.
  const options = { url: '', type: 'GET', responseType: 'json' as const, async: true, timeout: 20_000, ...own }
  const { url, type, responseType, data } = options
  if (!url || !type || !responseType)
    return toast('参数有误')
  const method = type.toUpperCase()
  const hasBody = !['GET', 'DELETE'].includes(method)
  // Spreading false adds nothing, so other methods get no default Content-Type. The caller's
  // headers come later and replace the default under the same name.
  const headers = { ...['POST', 'PUT'].includes(method) && { 'Content-Type': FORM }, ...options.headers }

  const request = new XMLHttpRequest()
  // GET and DELETE carry their data in the address, which is why send gets null for them below.
  request.open(type, hasBody ? url : url + getUrlParam(url, data), options.async)
  request.responseType = responseType
  Object.entries(headers).forEach(([name, value]) => request.setRequestHeader(name, value))
  if (options.async && options.timeout)
    request.timeout = options.timeout
  request.onloadstart = () => options.beforeSend?.(request)
  request.onload = (event) => {
    const { status } = request
    // The load event also fires for answers such as 404 or 500, so the status has to decide
    // between success and error.
    if ((status >= 200 && status < 300) || status === 304)
      options.success?.(answerOf(request), status, request)
    else
      options.error?.(request, status, event)
  }
  request.onerror = event => options.error?.(request, request.status, event)
  // The request's own status is 0 after a timeout, as after a network error; the fixed code tells
  // the two apart.
  request.ontimeout = event => options.error?.(request, TIMED_OUT, event)
  // The browser fires loadend after load, error or timeout, so this runs after success or error.
  request.onloadend = () => options.complete?.(request, request.status)
  request.send(hasBody ? getQueryData(data) : null)
}

/**
 * The promise's own success and error replace those of the caller, while beforeSend and complete
 * still run. It resolves with the answer alone, without status or request.
 */
function ajaxPromise(options: AjaxOptions) {
  return new Promise<any>((resolve, reject) => ajax({
    ...options,
    success: resolve,
    // Callers catch a plain record, not an Error; detail is the browser's event.
    error: (xhr, status, detail) => reject({ xhr, status, detail }), // eslint-disable-line prefer-promise-reject-errors
  }))
}

export const scaleHttp = { ajax, ajaxPromise, getQueryString, getQueryData, getUrlParam }
