// The render layer runs this file too, so it imports nothing of the app.

export const FORBIDDEN_REQUEST_HEADERS = [
  ...['accept-charset', 'accept-encoding', 'access-control-request-headers', 'access-control-request-method', 'connection', 'content-length'],
  ...['cookie', 'cookie2', 'date', 'dnt', 'expect', 'host', 'keep-alive', 'origin', 'referer', 'te', 'trailer', 'transfer-encoding', 'upgrade', 'user-agent', 'via'],
]

export type RequestHeaders = Record<string, string>

/** Without those that a web view keeps to itself. */
export function filterRequestHeaders(headers: RequestHeaders) {
  const allowed = { ...headers }
  for (const name of Object.keys(headers)) {
    if (FORBIDDEN_REQUEST_HEADERS.includes(name.toLowerCase()) || /^(?:proxy|sec)-/i.test(name))
      delete allowed[name]
  }
  return allowed
}

function setRequestHeaders(xhr: XMLHttpRequest, headers: RequestHeaders) {
  for (const [name, value] of Object.entries(headers)) {
    try {
      xhr.setRequestHeader(name, value)
    }
    catch {
      // Without the error, which quotes the value: that may be the token.
      console.warn('请求头被拒绝', name)
    }
  }
}

export const applyRequestHeaders = (xhr: XMLHttpRequest, headers: RequestHeaders) => setRequestHeaders(xhr, filterRequestHeaders(headers))

interface Reading {
  method: string
  url: string
  headers: RequestHeaders
  filtersHeaders: boolean
  body?: string
  /** Android's request objects may hold text that no event tells of. */
  pollMs?: number
  onOpen: (status: number) => void
  onText: (text: string) => void
  /** Exactly one of these three ends the reading, unless it is stopped. */
  onDone: () => void
  onErrorStatus: (status: number, body: string) => void
  onLost: (event?: unknown) => void
}

const LOADING = 3
const DONE = 4

/** Sends a request and hands on its response text as it grows. Returns the function that stops it. */
export function readRequestObject(xhr: XMLHttpRequest, reading: Reading) {
  let pollTimer: ReturnType<typeof setInterval> | undefined
  let takenLength = 0
  let isOpen = false
  let isOver = false

  function end(tell?: () => void) {
    if (isOver)
      return
    isOver = true
    clearInterval(pollTimer)
    tell?.()
  }

  function stop() {
    end()
    try {
      xhr.abort()
    }
    catch {
      // It has ended already.
    }
  }

  function pump() {
    const { readyState, status } = xhr
    if (isOver || readyState < LOADING)
      return
    const text = xhr.responseText ?? ''
    if (status >= 400) {
      end(() => reading.onErrorStatus(status, text))
      return stop()
    }
    if (status && !isOpen) {
      isOpen = true
      reading.onOpen(status)
    }
    if (text.length > takenLength) {
      const piece = text.slice(takenLength)
      takenLength = text.length
      reading.onText(piece)
    }
  }

  xhr.open(reading.method, reading.url, true)
  const setHeaders = reading.filtersHeaders ? applyRequestHeaders : setRequestHeaders
  setHeaders(xhr, reading.headers)
  xhr.onprogress = pump
  xhr.onreadystatechange = () => {
    pump()
    // A lost connection gets here too, with status 0, before its error event.
    if (xhr.readyState === DONE)
      end(xhr.status ? reading.onDone : reading.onLost)
  }
  xhr.onerror = event => end(() => reading.onLost(event))
  xhr.send(reading.body)
  if (reading.pollMs && !isOver)
    pollTimer = setInterval(pump, reading.pollMs)
  return stop
}
