/*
 * Sends one request over a transport that suits the platform and turns the answer into events for
 * its listeners. `connect` builds the request and a fresh connection. The transport pushes text
 * into that connection, which repairs it, parses it and emits messages or progress.
 * `this.connection` is the state everything depends on: it names the one connection that may still
 * deliver, and clearing it silences a request before its transport has stopped. A JSON body that
 * refuses the request becomes an error, not a message.
 */
import type { Connection, StreamRequest, Transport } from './connection'
import type { RenderHandOver } from './renderSession'
import { joinAddress } from '@/api/transport'
import { appCache } from '@/utils/cache'
import { envConfig } from '@/utils/envConfig'
import { storage } from '@/utils/storage'
import { isMiniProgram } from '@/utils/tools/system'
import { streamMeans } from '#phone/streams'
import { refusalIn, SseError } from './connection'
import { EventStreamParser } from './EventStreamParser'
import { renderLayerRequest } from './renderSession'
import { chunkedRequest, fetchOrNativeRequest, nativeOrPlainRequest, takesAndroidPath, webViewRequest } from './transports'
import { repairMisdecodedUtf8 } from './utf8'

interface SseEvents {
  /**
   * What arrives here depends on the transport: an object with just the status, the fetch
   * `Response`, or the headers that `uni.request` received.
   */
  open: (answer: object) => void
  message: (data: object | string, event: string, id: string) => void
  /** The data of an event that is still growing. */
  streamData: (text: string, event: string) => void
  error: (failure: unknown) => void
  close: () => void
}

export interface SseClientOptions {
  method?: string
  data?: object
  header?: Record<string, string>
  onOpen?: SseEvents['open']
  onMessage?: SseEvents['message']
  onError?: SseEvents['error']
  onClose?: SseEvents['close']
  /** Without it no progress is worked out, also not for a listener added with `on`. */
  onStreamData?: SseEvents['streamData']
  onAndroidRenderTransport?: RenderHandOver
  /** Every piece of text, before it is parsed. */
  onRaw?: (text: string) => void
}

function chooseTransport({ onAndroidRenderTransport }: SseClientOptions): Transport {
  // The order matters: `takesAndroidPath` is false in a mini program too, so without this first
  // test WeChat would fall through to fetch or the native request.
  if (isMiniProgram())
    return chunkedRequest
  if (!takesAndroidPath())
    return fetchOrNativeRequest
  if (onAndroidRenderTransport)
    return renderLayerRequest(onAndroidRenderTransport)
  const means = streamMeans()
  if (means.webViewRequest)
    return webViewRequest
  return means.chunkedRequest ? chunkedRequest : fetchOrNativeRequest
}

/** One request whose answer is read as server-sent events. It ends by itself with either "close" or "error", and never reconnects. */
export class SseClient {
  private listeners: { [Name in keyof SseEvents]?: ((...args: any[]) => void)[] } = {}
  /** The one whose deliveries still count. */
  private connection?: Connection
  private abortTransport?: () => void
  private hasFailed = false

  constructor(readonly url: string, readonly options: SseClientOptions = {}) {
    const { onOpen: open, onMessage: message, onError: error, onClose: close, onStreamData: streamData } = options
    for (const [name, listener] of Object.entries({ open, message, error, close, streamData })) {
      if (listener)
        this.on(name as keyof SseEvents, listener)
    }
  }

  on<Name extends keyof SseEvents>(name: Name, listener: SseEvents[Name]) {
    // Makes a new array, so a listener added during an `emit` is first called by the next one.
    this.listeners[name] = [...this.listeners[name] ?? [], listener]
    return this
  }

  /** Without a listener it removes all of that event. */
  off<Name extends keyof SseEvents>(name: Name, listener?: SseEvents[Name]) {
    this.listeners[name] = listener && this.listeners[name]?.filter(other => other !== listener)
    return this
  }

  emit<Name extends keyof SseEvents>(name: Name, ...args: Parameters<SseEvents[Name]>) {
    for (const listener of this.listeners[name] ?? []) {
      // Caught one by one, so a listener that throws neither keeps the event from the others nor
      // breaks the transport that is delivering.
      try {
        listener(...args)
      }
      catch (error) {
        console.error(`Error in SSE ${name} listener:`, error)
      }
    }
  }

  connect() {
    // Ends a former request silently: on a reconnect its listeners hear no "close" for the old
    // one.
    this.close({ emitClose: false })
    this.hasFailed = false
    const request = this.buildRequest()
    const connection = this.connection = this.createConnection()
    try {
      this.abortTransport = chooseTransport(this.options)(request, connection)
    }
    catch (error) {
      console.error('流式请求启动失败，改用原生请求', error)
      // Takes the same connection, so listeners cannot tell that a second transport was started.
      this.abortTransport = nativeOrPlainRequest(request, connection)
    }
    return this
  }

  close({ emitClose = true } = {}) {
    // Must come before the abort. Aborting can make a transport report a failure, as fetch does,
    // and with the connection cleared that report is ignored instead of emitted as "error".
    this.connection = undefined
    try {
      this.abortTransport?.()
    }
    catch (error) {
      console.error('流式请求中止失败', error)
    }
    this.abortTransport = undefined
    // After a failure "error" has already ended the request, so a `close()` from an error listener
    // adds no "close".
    if (emitClose && !this.hasFailed)
      this.emit('close')
  }

  abort() {
    this.close()
  }

  private buildRequest(): StreamRequest {
    // The upper-case method is needed because the transports compare it with "POST" and "PUT" to
    // decide on a body. The caller's headers are spread last and replace defaults of the same
    // spelling.
    const { method, data = {}, header } = this.options
    return {
      url: this.url.startsWith('http') ? this.url : joinAddress(envConfig.getHost(), this.url),
      method: (method || 'GET').toUpperCase(),
      data,
      headers: {
        'Content-Type': 'application/json',
        'Accept': 'text/event-stream',
        'Cache-Control': 'no-cache',
        'Connection': 'keep-alive',
        'auth-id': String(appCache.get('auth-id') || ''),
        'Authorization': storage.get('token') ?? '',
        ...header,
      },
    }
  }

  private createConnection() {
    /** The body so far, for as long as it may turn out to be an ordinary envelope and no stream. */
    let possibleEnvelope: string | undefined = ''
    let connection: Connection
    // Compares by identity. Each `connect` makes its own connection object, so late text of an
    // earlier request finds another object, or none, and is dropped.
    const isLive = () => this.connection === connection

    const parser = new EventStreamParser((data, event, id) => {
      // Only the first event can be a refusal, as the collected body is discarded here. With
      // `{"code":500,"msg":"busy"}` collected, the connection fails with "busy"; a body without a
      // code, or with code 0, goes out as a message.
      const body = possibleEnvelope ?? ''
      const refusal = refusalIn(body)
      possibleEnvelope = undefined
      if (refusal)
        connection.fail(new SseError(refusal.msg, body))
      else if (isLive())
        this.emit('message', data, event, id)
    })

    connection = {
      open: answer => isLive() && this.emit('open', answer),
      feed: (piece) => {
        if (!isLive() || !piece)
          return
        const text = repairMisdecodedUtf8(piece)
        this.options.onRaw?.(text)
        // Keeps collecting while the body is blank or starts with a brace. " " and then `{"code"`
        // stay, whereas `data:` drops the collection for good.
        if (possibleEnvelope !== undefined)
          possibleEnvelope = /^\s*(?:\{|$)/.test(possibleEnvelope + text) ? possibleEnvelope + text : undefined
        parser.feed(text)
        // Checks `isLive` again, because a message listener called by `parser.feed` may have
        // closed the client. Progress waits until the body can no longer be an envelope, so that a
        // refusal is not shown as a growing answer.
        const progress = isLive() && this.options.onStreamData && possibleEnvelope === undefined && parser.takeProgress()
        if (progress)
          this.emit('streamData', progress.text, progress.event)
      },
      done: () => {
        if (isLive())
          parser.finish()
        // The last event may have been a refusal, or its listener may have closed the client.
        if (!isLive())
          return
        // Cleared before the event goes out, so a listener may call `connect` at once without its
        // new connection being wiped.
        this.connection = undefined
        this.emit('close')
      },
      fail: (failure) => {
        if (!isLive())
          return
        this.connection = undefined
        this.hasFailed = true
        this.emit('error', failure)
      },
    }
    return connection
  }
}
