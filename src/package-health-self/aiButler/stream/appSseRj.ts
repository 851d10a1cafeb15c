// The render layer's side of the bridge. It runs in the page's web view, apart from the app, and reaches it only through `callMethod`.
import type { AndroidRenderTransportRequest } from './renderSession'
import { readJson } from './EventStreamParser'
import { readRequestObject } from './requestObject'

interface Owner {
  callMethod: (name: 'rjOpen' | 'rjFeed' | 'rjDone' | 'rjFail', record: object) => void
}

let stopReading: (() => void) | undefined

export function stopRequest() {
  stopReading?.()
  stopReading = undefined
}

/** Every new value stops the running request; one that holds a request starts that. */
export function onPropChange(value: string | object | undefined, _former: unknown, owner: Owner) {
  stopRequest()
  const request: Partial<AndroidRenderTransportRequest> = (typeof value === 'string' ? readJson(value) : value) ?? {}
  const { sessionId, url, headersJson, bodyJson } = request
  if (!sessionId || !url)
    return

  const method = (request.method || 'GET').toUpperCase()
  stopReading = readRequestObject(new XMLHttpRequest(), {
    method,
    url,
    headers: { ...readJson(headersJson ?? '') },
    filtersHeaders: true,
    body: ['POST', 'PUT', 'PATCH'].includes(method) ? bodyJson || '{}' : undefined,
    pollMs: 16,
    onOpen: status => owner.callMethod('rjOpen', { sessionId, status }),
    onText: chunk => owner.callMethod('rjFeed', { sessionId, chunk }),
    onDone: () => owner.callMethod('rjDone', { sessionId }),
    onErrorStatus: (status, body) => owner.callMethod('rjFail', { sessionId, msg: `HTTP ${status}`, body }),
    onLost: () => owner.callMethod('rjFail', { sessionId, msg: 'network' }),
  })
}
