import type { CallSummary, HttpAnswer, RequestConfig } from './types'
import { buildUrl, withoutQuery } from '@/utils/route'

/** Base and path meet at exactly one "/". A blank is encoded, since a browser would drop one at the end. */
export function joinAddress(base: string, path: string) {
  return `${base.replace(/\/+$/, '')}/${path.replace(/^\/+/, '').replace(/ /g, '%20')}`
}

/** A multipart upload sets its own content type, with the boundary in it. */
export function withoutContentType(header: Record<string, string> = {}) {
  return Object.fromEntries(Object.entries(header).filter(([name]) => name.toLowerCase() !== 'content-type'))
}

/** The platform parses the answer of a request, but not that of an upload. */
function parseBody(body: unknown) {
  try {
    return typeof body === 'string' ? JSON.parse(body) : body
  }
  catch {
    return body
  }
}

export const summaryOf = ({ url, custom }: RequestConfig): CallSummary => ({ url: withoutQuery(url), custom })

/** Resolves with whatever came back, a lost connection included; rejects only when the call could not be made. */
export function send(config: RequestConfig, timeout: number) {
  return new Promise<HttpAnswer>((resolve) => {
    const { baseURL = '', url, params, method, header, data, platformOptions } = config
    const call = {
      ...platformOptions,
      url: buildUrl(joinAddress(baseURL, url), params ?? {}),
      timeout,
      complete: (result: { statusCode?: number, data?: unknown, errMsg?: string }) =>
        resolve({ statusCode: result.statusCode, data: parseBody(result.data), errMsg: result.errMsg ?? '', config: summaryOf(config) }),
    }
    if (method === 'UPLOAD')
      uni.uploadFile({ ...call, header: withoutContentType(header) })
    else
      uni.request({ ...call, method, header, data: data as UniApp.RequestOptions['data'] })
  })
}
