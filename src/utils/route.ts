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

export function openPage(path: string, query?: object) {
  uni.navigateTo({
    url: buildUrl(path, query),
    fail({ errMsg }) {
      console.warn('页面打开失败', path, errMsg)
      // "Locked" is the second tap of a double tap: the first one is opening the page.
      if (!errMsg.includes('locked'))
        toast('跳转失败，请稍后重试')
    },
  })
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
