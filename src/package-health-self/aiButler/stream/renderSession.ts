// The logic layer's side of the bridge: it hands a request to the render layer and takes that layer's calls.
import type { Connection, Transport } from './connection'
import { SseError } from './connection'
import { filterRequestHeaders } from './requestObject'
import { webViewRequest } from './transports'

export interface AndroidRenderTransportRequest {
  sessionId: string
  url: string
  method: string
  /** Holds the token: never log it. */
  headersJson: string
  bodyJson: string
}

/** Brings a request to the render layer. It may return the function that stops it there. */
export type RenderHandOver = (request: AndroidRenderTransportRequest) => (() => void) | void

/** One for the whole app, so that a late call of an earlier session reaches nobody. */
let activeRenderSession: { id: string, connection: Connection, opened: boolean } | undefined

const sessionOf = (id: string) => activeRenderSession?.id === id ? activeRenderSession : undefined

function takeSession(id: string) {
  const session = sessionOf(id)
  if (session)
    activeRenderSession = undefined
  return session
}

export function renderLayerRequest(handOver: RenderHandOver): Transport {
  return (request, connection) => {
    const sessionId = `sse-rj-${Date.now()}-${Math.random().toString(36).slice(2, 9)}`
    activeRenderSession = { id: sessionId, connection, opened: false }
    let abort: ReturnType<RenderHandOver>
    let fellBack = false

    Promise.resolve().then(() => {
      if (!sessionOf(sessionId))
        return
      const { url, method, headers, data } = request
      try {
        abort = handOver({ sessionId, url, method, headersJson: JSON.stringify(filterRequestHeaders(headers)), bodyJson: JSON.stringify(data) })
      }
      catch (error) {
        console.error('渲染层请求启动失败', error)
        takeSession(sessionId)
        fellBack = true
        abort = webViewRequest(request, connection)
      }
    })

    return () => {
      // After its end the render layer may be running someone else's request.
      if (takeSession(sessionId) || fellBack)
        abort?.()
    }
  }
}

export function rjOpen({ sessionId, status }: { sessionId: string, status?: number }) {
  const session = sessionOf(sessionId)
  if (session && !session.opened) {
    session.opened = true
    session.connection.open({ status: status || 200 })
  }
}

export function rjFeed({ sessionId, chunk }: { sessionId: string, chunk?: string }) {
  if (!chunk)
    return
  rjOpen({ sessionId })
  sessionOf(sessionId)?.connection.feed(chunk)
}

export function rjDone({ sessionId }: { sessionId: string }) {
  rjOpen({ sessionId })
  takeSession(sessionId)?.connection.done()
}

export function rjFail({ sessionId, msg, body }: { sessionId: string, msg?: string, body?: string }) {
  takeSession(sessionId)?.connection.fail(new SseError(msg || 'error', body))
}
