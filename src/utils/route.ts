import { getPhoneProfile } from '#phone/profile'
import { toast } from './toast'

export type PageQuery = Record<string, string | undefined>

/** Encodes every value. Records and lists travel as JSON; null and undefined are left out. */
export function buildUrl(path: string, query: object = {}) {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${key}=${encodeURIComponent(typeof value === 'object' ? JSON.stringify(value) : value)}`)
  return pairs.length ? `${path}${path.includes('?') ? '&' : '?'}${pairs.join('&')}` : path
}

/** All that may be logged of an address: its query can hold an identity-card number or a token. */
export const withoutQuery = (address: string) => address.split('?')[0]

/** From the "?" to the end, or to the words that the platform puts after an address. */
const QUERY_IN_FAILURE = /\?[\s\S]*?(?=(?:[`"] is not found| locked)?$)/

/**
 * The platform quotes the whole address when it can't open a page, and logs that by itself when no one takes the failure.
 * From this call on a failure names only the route, whoever has opened the page and however.
 */
export function keepQueriesOutOfFailures() {
  for (const call of ['navigateTo', 'redirectTo', 'reLaunch', 'switchTab', 'navigateToMiniProgram']) {
    uni.addInterceptor(call, {
      fail(failure: { errMsg?: string }) {
        failure.errMsg = failure.errMsg?.replace(QUERY_IN_FAILURE, '')
      },
    })
  }
}

function tellOfFailure(path: string, errMsg: string) {
  console.warn('页面打开失败', withoutQuery(path), errMsg)
  // "Locked" is the second tap of a double tap: the first one is opening the page.
  if (!errMsg.includes('locked'))
    toast('跳转失败，请稍后重试')
}

/**
 * `events` hears what the opened page sends over its opener's event channel. WeChat keeps at most ten pages open:
 * beyond them the new page takes the place of its opener, unless that waits for an answer.
 */
export function openPage(path: string, query?: object, events?: Record<string, (answer: never) => unknown>) {
  const fail = ({ errMsg }: { errMsg: string }) => !events && errMsg.includes('limit exceed') ? replacePage(path, query) : tellOfFailure(path, errMsg)
  uni.navigateTo({ url: buildUrl(path, query), ...events && { events }, fail })
}

/** Hands the opened page, over the same channel, what is too much for a query. `events` is as in `openPage`. */
export function openPageWith(path: string, event: string, payload: object, events?: Record<string, (answer: never) => unknown>) {
  uni.navigateTo({ url: path, ...events && { events }, success: ({ eventChannel }) => eventChannel.emit(event, payload), fail: ({ errMsg }) => tellOfFailure(path, errMsg) })
}

/** Opens a page in place of the current one. */
export function replacePage(path: string, query?: object) {
  uni.redirectTo({ url: buildUrl(path, query), fail: ({ errMsg }) => tellOfFailure(path, errMsg) })
}

export function openWebPage(link: string | null | undefined) {
  openPage('/package-other/pages/h5/h5', { link })
}

function decode(text: string) {
  try {
    return decodeURIComponent(text)
  }
  catch {
    return text
  }
}

/**
 * A page's query as its opener meant it, and the only place that decodes one:
 * the web build hands the query over decoded, the apps and WeChat still encoded.
 */
export function readQuery(query: PageQuery = {}): PageQuery {
  if (getPhoneProfile().isWebBuild)
    return query
  return Object.fromEntries(Object.entries(query).map(([key, value]) => [key, value && decode(value)]))
}

/** A record from a query value, which links from outside may have encoded once or twice. Never throws. */
export function readJsonQuery<T>(value: string | undefined): T | undefined {
  let text = value ?? ''
  for (let decodings = 0; decodings <= 2; decodings++) {
    try {
      return JSON.parse(text) ?? undefined
    }
    catch {
      text = decode(text)
    }
  }
}
