import type { RequestHeaders } from './requestObject'
import type { ResponseEnvelope } from '@/api/types'
import { readJson } from './EventStreamParser'

export interface StreamRequest {
  url: string
  method: string
  /** They hold the token: never log them. */
  headers: RequestHeaders
  data: object
}

/** Where a transport delivers. After `done` or `fail`, and once the client is closed, it takes nothing more. */
export interface Connection {
  open: (answer: object) => void
  feed: (text: string) => void
  done: () => void
  fail: (failure: unknown) => void
}

/** Starts a request, and returns the function that aborts it. */
export type Transport = (request: StreamRequest, connection: Connection) => () => void

/** The back end's ordinary envelope, when a body is one and says no. */
export function refusalIn(body: string) {
  const { code, msg } = (readJson(body) ?? {}) as Partial<ResponseEnvelope>
  return code ? { code, msg: msg ?? '' } : undefined
}

/** The back end has answered, but not with a stream. */
export class SseError extends Error {
  readonly refusal: ReturnType<typeof refusalIn>

  constructor(message: string, body = '') {
    super(message)
    this.refusal = refusalIn(body)
  }
}
