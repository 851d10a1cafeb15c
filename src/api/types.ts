export interface ResponseEnvelope<Data = unknown> {
  /** 0 is success; 401 and 403 mean that the session has expired. */
  code: number
  msg: string
  data: Data
  /** Only from the service that takes a watch's readings. */
  traceId?: string
}

export interface Paged<Item> {
  records: Item[]
  total: number
  pages: number
}

export interface LoadingOptions {
  title?: string
  delay?: number
  timeout?: number
  mask?: boolean
}

/** False shows no indicator, a text is its title. */
export type LoadingOption = boolean | string | LoadingOptions

interface CallFlags {
  auth?: boolean
  loading?: LoadingOption
  /** Silences refusals of the back end; a lost connection is still shown. */
  noShowErrorToast?: boolean
  /** Silences every failure, for work in the background. */
  silent?: boolean
  /** Silences the page's own words for a failure, too. */
  inBackground?: boolean
  /** The answer never ends the session. */
  skipAuthRedirect?: boolean
}

export interface RequestOptions {
  baseURL?: string
  header?: Record<string, string>
  params?: object
  custom?: CallFlags
}

export interface RequestConfig extends RequestOptions {
  url: string
  method: 'GET' | 'POST' | 'DELETE' | 'UPLOAD'
  data?: unknown
  /** Handed to the platform's request or upload as they are. */
  platformOptions?: object
}

/** What is kept of a call. Its headers, query and body are not: they hold the token, a password's digest or an SMS code. */
export interface CallSummary {
  /** The path alone. */
  url: string
  custom?: CallFlags
}

/** What a failed call rejects with. It may be logged as it is. */
export interface HttpAnswer {
  statusCode?: number
  data?: Partial<ResponseEnvelope>
  errMsg: string
  config: CallSummary
}
