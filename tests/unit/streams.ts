// The network under each of the stream's transports, worked by hand.
import type { SseClientOptions } from '@/package-health-self/aiButler/stream/SseClient'
import { vi } from 'vitest'
import { onPropChange } from '@/package-health-self/aiButler/stream/appSseRj'
import * as renderSession from '@/package-health-self/aiButler/stream/renderSession'
import { setSystem } from '~demo/phone/profile'
import { streamWithout } from '~demo/phone/streams'

/** One request, from the back end's side. */
export interface Wire {
  /**
   * Names the fake that made the wire; "chunked" and "plain" both come from `uni.request`, told
   * apart by its `enableChunked` option.
   */
  via: 'requestObject' | 'fetch' | 'chunked' | 'plain'
  url: string
  headers: Record<string, string>
  body?: string
  isAborted: boolean
  answer: (status: number) => void
  send: (bytes: Uint8Array) => void
  end: () => void
  lose: () => void
}

/** A test may take the global one away from the app. */
const RealDecoder = TextDecoder

/**
 * Each instance owns one wire, and the wire's calls move that instance through `readyState` 2, 3
 * and 4, running the handlers the app has set on it.
 */
function requestObjectOn(wires: Wire[]) {
  return class {
    readyState = 0
    status = 0
    responseText = ''
    onreadystatechange?: () => void
    onprogress?: () => void
    onerror?: (event: object) => void
    /**
     * One decoder for the whole request: a character split between two sends is held back until it
     * is complete. The bytes E4 B8 add nothing to `responseText`, and a following AD adds "中".
     */
    private decoder = new RealDecoder()
    private wire: Wire = {
      via: 'requestObject',
      url: '',
      headers: {},
      isAborted: false,
      answer: status => this.change({ status, readyState: 2 }),
      send: (bytes) => {
        this.change({ readyState: 3, responseText: this.responseText + this.decoder.decode(bytes, { stream: true }) })
        this.onprogress?.()
      },
      end: () => this.change({ readyState: 4 }),
      lose: () => {
        // Status and text are cleared before `onreadystatechange` runs, so a handler that looks at
        // `readyState` 4 finds status 0 and no text; `onerror` follows after that.
        this.change({ readyState: 4, status: 0, responseText: '' })
        this.onerror?.({ type: 'error' })
      },
    }

    open = (_method: string, url: string) => this.wire.url = url
    setRequestHeader = (name: string, value: string) => this.wire.headers[name] = value
    /**
     * The request joins `wires` here and not at `open`, as the same object that the earlier calls
     * filled in.
     */
    send = (body?: string) => wires.push(Object.assign(this.wire, { body }))
    abort() {
      this.wire.isAborted = true
      // Unlike a lost connection, an abort is told through `onreadystatechange` alone.
      this.change({ readyState: 4, status: 0, responseText: '' })
    }

    private change(state: object) {
      Object.assign(this, state).onreadystatechange?.()
    }
  }
}

/**
 * The promise stays pending until `answer` or `lose`. Bytes sent before the answer wait in the
 * stream, which becomes the body of the response.
 */
function fetchOn(wires: Wire[]) {
  return (url: string, { headers, body, signal }: { headers: Wire['headers'], body?: string, signal: AbortSignal }) => new Promise((resolve, reject) => {
    // Set while the stream is being constructed, since `start` runs at once, so the wire can use
    // it from the beginning.
    let stream: ReadableStreamDefaultController
    const content = new ReadableStream({ start: controller => stream = controller })
    const wire: Wire = {
      via: 'fetch',
      url,
      headers,
      body,
      isAborted: false,
      answer: status => resolve(new Response(content, { status })),
      send: bytes => stream.enqueue(bytes),
      end: () => stream.close(),
      // Before the answer, the rejection is what the app notices. After it, rejecting a resolved
      // promise does nothing, and the broken stream makes the reader fail instead.
      lose: () => [reject, stream.error.bind(stream)].forEach(tell => tell(new TypeError('network error'))),
    }
    signal.addEventListener('abort', () => wire.isAborted = true)
    wires.push(wire)
  })
}

function uniRequestOn(wires: Wire[], hasChunks: boolean) {
  return ({ url, header, data, enableChunked, success, fail }: any) => {
    const heard: Record<string, ((result: object) => void) | undefined> = {}
    // Bytes that come while no chunk listener is set gather here and are decoded together at the
    // end, so characters split between sends come out whole.
    const received: number[] = []
    let statusCode = 0
    const wire: Wire = {
      via: enableChunked ? 'chunked' : 'plain',
      url,
      headers: header,
      body: JSON.stringify(data),
      isAborted: false,
      answer(status) {
        statusCode = status
        // As older versions of WeChat do, without the status.
        heard.headers?.({ header: { 'Content-Type': status === 200 ? 'text/event-stream' : 'text/html' } })
      },
      // The copy gives the listener a buffer with exactly these bytes, even when `bytes` is a view
      // into a larger one.
      send: bytes => heard.chunk ? heard.chunk({ data: Uint8Array.from(bytes).buffer }) : received.push(...bytes),
      end: () => success({ statusCode, data: new RealDecoder().decode(Uint8Array.from(received)) }),
      lose: () => fail({ errMsg: 'request:fail' }),
    }
    wires.push(wire)
    function abort() {
      wire.isAborted = true
      fail({ errMsg: 'request:fail abort' })
    }
    // Without `hasChunks` the task can only be aborted, and its whole body arrives through
    // `success`. A second listener of a kind replaces the first.
    return hasChunks ? { abort, onHeadersReceived: (listener: never) => heard.headers = listener, onChunkReceived: (listener: never) => heard.chunk = listener } : { abort }
  }
}

/** Until `vi.unstubAllGlobals()`. Returns the requests, as they are made. */
export function takeOverNetwork({ hasChunks = true } = {}) {
  // Shared by the three fakes, so its order is that of the requests across all transports.
  const wires: Wire[] = []
  vi.stubGlobal('XMLHttpRequest', requestObjectOn(wires))
  vi.stubGlobal('fetch', fetchOn(wires))
  // The other members are copied along, so storage, events and the rest keep working.
  vi.stubGlobal('uni', { ...uni, request: uniRequestOn(wires, hasChunks) })
  return wires
}

/** What the page and its hidden component do between the two layers. */
function handToRenderLayer(request: object) {
  // Calls the named function of `renderSession` directly, with the record as its only argument.
  const owner: Parameters<typeof onPropChange>[2] = { callMethod: (name, record) => renderSession[name](record as never) }
  onPropChange(JSON.stringify(request), '', owner)
  return () => onPropChange('', '', owner)
}

function phone(system: 'android' | 'ios', missing: Parameters<typeof streamWithout> = [], options: SseClientOptions = {}, uniPlatform = 'app') {
  // The phone is changed only when this function is called, so building the table below has no
  // effect on it.
  return () => {
    setSystem(system, { uniPlatform })
    streamWithout(...missing)
    return options
  }
}

/** Each makes the phone one that takes this transport, and gives the client's options for it. */
export const phonesByTransport = {
  'render layer': phone('android', [], { onAndroidRenderTransport: handToRenderLayer }),
  'web view request': phone('android'),
  'chunked request on Android': phone('android', ['webViewRequest']),
  'native request on Android': phone('android', ['webViewRequest', 'chunkedRequest', 'fetchStream']),
  'fetch stream': phone('ios'),
  'native request': phone('ios', ['fetchStream']),
  'plain request': phone('ios', ['fetchStream', 'nativeRequest']),
  'WeChat': phone('android', [], {}, 'mp-weixin'),
}

/** Lets promises and streams deliver what they hold. */
export const delivered = () => new Promise(resolve => setImmediate(resolve))
