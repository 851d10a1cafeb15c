/*
 * Holds the ways to send a stream request, each of which delivers to a `Connection` and returns
 * its abort function. They form a chain of fallbacks: a chunked `uni.request` gives way to fetch,
 * fetch to the native request object, and that to a plain request that brings the whole answer at
 * once. Which one runs is decided at each call from what `streamMeans` reports. Failures go to
 * `connection.fail`, with the body attached when the server answered with an error status, so that
 * a refusal in it can be read.
 */
import type { Connection, StreamRequest, Transport } from './connection'
import { isMiniProgram } from '@/utils/tools/system'
import { getPhoneProfile } from '#phone/profile'
import { createNativeRequest, streamMeans } from '#phone/streams'
import { SseError } from './connection'
import { readRequestObject } from './requestObject'
import { createChunkDecoder } from './utf8'

/** WeChat on an Android phone has none of the means that the app has there. */
export const takesAndroidPath = () => getPhoneProfile().platform.toLowerCase() === 'android' && !isMiniProgram()

/**
 * Undefined for other methods, as fetch throws on a GET that has a body.
 */
const bodyOf = ({ method, data }: StreamRequest) => ['POST', 'PUT'].includes(method) ? JSON.stringify(data) : undefined
const errorStatus = (status: number, body: string) => new SseError(`HTTP Error ${status}`, body)
const uniOptionsOf = ({ url, method, headers, data }: StreamRequest) => ({ url, method: method as 'POST', header: headers, data })

function throughRequestObject(create: () => XMLHttpRequest, manner: { filtersHeaders: boolean, pollMs?: number }, request: StreamRequest, connection: Connection) {
  // `create` is called inside the `try`, so a request object that cannot be made also ends in
  // `connection.fail`. The caller sees no exception and gets an abort function that does nothing.
  try {
    return readRequestObject(create(), {
      ...request,
      ...manner,
      body: bodyOf(request),
      onOpen: status => connection.open({ status }),
      onText: connection.feed,
      onDone: connection.done,
      onErrorStatus: (status, body) => connection.fail(errorStatus(status, body)),
      // The event is missing when the loss was noticed by the ready state with status 0, hence the
      // substitute error.
      onLost: event => connection.fail(event ?? new Error('network')),
    })
  }
  catch (error) {
    console.error('流式请求发起失败', error)
    connection.fail(error)
    return () => {}
  }
}

export const webViewRequest: Transport = (request, connection) =>
  throughRequestObject(() => new XMLHttpRequest(), { filtersHeaders: true, pollMs: 16 }, request, connection)

const nativeRequest: Transport = (request, connection) =>
  throughRequestObject(createNativeRequest, takesAndroidPath() ? { filtersHeaders: true, pollMs: 20 } : { filtersHeaders: false }, request, connection)

/** The last resort: the whole answer at its end. */
const plainRequest: Transport = (request, connection) => {
  const task = uni.request({
    ...uniOptionsOf(request),
    dataType: 'text',
    success(answer) {
      // The connection takes text only, so an answer that was parsed despite `dataType` is turned
      // back into JSON.
      const body = typeof answer.data === 'string' ? answer.data : JSON.stringify(answer.data ?? {})
      // `uni.request` calls `success` for error statuses too, so they are sorted out here.
      if (answer.statusCode >= 400)
        return connection.fail(errorStatus(answer.statusCode, body))
      connection.open({ status: answer.statusCode })
      connection.feed(body)
      connection.done()
    },
    fail: connection.fail,
  })
  return () => task?.abort?.()
}

export const nativeOrPlainRequest: Transport = (request, connection) => (streamMeans().nativeRequest ? nativeRequest : plainRequest)(request, connection)

const fetchStream: Transport = (request, connection) => {
  const abortController = new AbortController()
  // Android would hold a compressed answer back until its end.
  const asksForPlainBytes = takesAndroidPath() && !request.headers['Accept-Encoding'] && !request.headers['accept-encoding']
  const headers = asksForPlainBytes ? { ...request.headers, 'Accept-Encoding': 'identity' } : request.headers

  async function read() {
    const response = await fetch(request.url, { method: request.method, headers, body: bodyOf(request), cache: 'no-store', signal: abortController.signal })
    // An error answer is read to its end first, since its body may hold the back end's refusal.
    if (!response.ok) {
      const body = await response.text()
      throw new SseError(`HTTP ${response.status}: ${body}`, body)
    }
    connection.open(response)
    const reader = response.body?.getReader?.()
    if (!reader)
      throw new Error('当前环境 response.body 不可读，无法流式读取')
    // One decoder for the whole answer: it keeps the first bytes of a character that is split
    // between two chunks.
    const decode = createChunkDecoder()
    for (let chunk = await reader.read(); !chunk.done; chunk = await reader.read())
      connection.feed(decode(chunk.value))
  }

  // Everything thrown in `read` arrives at `fail`, also the rejection caused by an abort. The
  // client has cleared its connection by then and ignores it.
  read().then(connection.done, connection.fail)
  return () => abortController.abort()
}

export const fetchOrNativeRequest: Transport = (request, connection) => (streamMeans().fetchStream ? fetchStream : nativeOrPlainRequest)(request, connection)

interface ReceivedHeaders { statusCode?: number, header?: Record<string, string> }

interface ChunkedTask {
  abort?: () => void
  onHeadersReceived?: (listener: (received: ReceivedHeaders) => void) => void
  onChunkReceived?: (listener: (chunk: { data: ArrayBuffer }) => void) => void
}

/** Older versions of WeChat tell the status only at the end. Until then the content type must do. */
function mayBeErrorBody({ statusCode, header = {} }: ReceivedHeaders) {
  // A status settles it. Without one, `application/json` counts as a possible error, while
  // `text/event-stream;charset=utf-8` or no content type at all does not.
  if (statusCode)
    return statusCode >= 400
  return Object.entries(header).some(([name, value]) => name.toLowerCase() === 'content-type' && !value.includes('event-stream'))
}

export const chunkedRequest: Transport = (request, connection) => {
  const decode = createChunkDecoder()
  let isAbandoned = false
  // While this is set, text is collected instead of fed, because it may be an error body that must
  // go into the failure and not to the parser.
  let holdsBack = false
  let heldBack = ''

  const options: UniApp.RequestOptions & { enableChunked: boolean } = {
    ...uniOptionsOf(request),
    enableChunked: true,
    responseType: 'arraybuffer',
    success({ statusCode }) {
      if (isAbandoned)
        return
      if (statusCode >= 400)
        return connection.fail(errorStatus(statusCode, heldBack))
      // The suspicion was wrong, for example an ordinary JSON answer with status 200, so the
      // collected text is delivered now. If nothing was held back this is an empty string, which
      // the client's connection skips.
      connection.feed(heldBack)
      connection.done()
    },
    fail: failure => isAbandoned || connection.fail(failure),
  }
  const task = uni.request(options) as unknown as ChunkedTask | undefined

  if (!task?.onChunkReceived) {
    // Set before the abort, whose `fail` callback would otherwise end the connection that the
    // fallback is about to use.
    isAbandoned = true
    task?.abort?.()
    return fetchOrNativeRequest(request, connection)
  }
  task.onHeadersReceived?.((received) => {
    holdsBack = mayBeErrorBody(received)
    connection.open(received)
  })
  task.onChunkReceived(({ data }) => {
    // Decoded even when held back, so that the decoder sees all bytes in order.
    const text = decode(new Uint8Array(data))
    if (holdsBack)
      heldBack += text
    else
      connection.feed(text)
  })
  return () => task.abort?.()
}
