import type { Person } from './data/people'

export interface Call<User> {
  user: User
  /** The fields of the path, the query and the body together. Those of a path or query are texts. */
  params: Record<string, any>
  /** The body as it was sent, for the few that are lists. */
  body: unknown
  /** The address of this server, for links to its hosted pages. */
  origin: string
  /** The phone's time zone, in minutes east of Greenwich. */
  phoneZone: number
  /** `demo.setScaleSaves(false)` in the browser. */
  refusesWeighings: boolean
}

type Handler<User> = (call: Call<User>) => unknown

/**
 * The answers of one path family, each under its verb and path: 'POST customer/family/list'.
 * A handler returns the envelope's `data` (or a whole `Response`), and runs only for a signed-in user unless it is `open`.
 */
export type Routes = Record<`${'GET' | 'POST' | 'DELETE'} ${string}`, Handler<Person> | { open: Handler<Person | undefined> }>

export const open = (handler: Handler<Person | undefined>) => ({ open: handler })

/** For the few answers that have fields beside `data`. */
export class WithEnvelopeFields {
  constructor(readonly data: unknown, readonly fields: object) {}
}

export class Refusal extends Error {
  constructor(message: string, readonly code: number) {
    super(message)
  }
}

/** Ends the call with a message for the user. */
export function refuse(message: string, code = 500): never {
  throw new Refusal(message, code)
}

export function pageOf<Row>(rows: Row[], params: Call<unknown>['params']) {
  const size = Number(params.pageSize ?? 10)
  const start = (Number(params.pageNum ?? 1) - 1) * size
  return { records: rows.slice(start, start + size), total: rows.length, pages: Math.ceil(rows.length / size) }
}
