/** The ways in which a phone can read an answer while it arrives. */
export interface StreamMeans {
  /** A page's web view can run a script of its own. */
  renderLayer: boolean
  webViewRequest: boolean
  /** `uni.request` is worth a try: only its task tells whether chunks are delivered. */
  chunkedRequest: boolean
  fetchStream: boolean
  nativeRequest: boolean
}

export function streamMeans(): StreamMeans {
  let renderLayer = true
  // #ifdef MP
  renderLayer = false
  // #endif
  return {
    renderLayer,
    webViewRequest: typeof XMLHttpRequest === 'function',
    chunkedRequest: true,
    fetchStream: typeof fetch === 'function' && typeof AbortController === 'function' && typeof ReadableStream === 'function',
    nativeRequest: typeof plus !== 'undefined' && !!plus.net?.XMLHttpRequest,
  }
}

/** The app host's request object, which is worked like a browser's. */
export function createNativeRequest() {
  return new (plus.net.XMLHttpRequest as unknown as typeof XMLHttpRequest)()
}
