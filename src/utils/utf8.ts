/** Neither WeChat nor the app has a TextEncoder. */
export function utf8Bytes(text: string) {
  const bytes = encodeURIComponent(text).match(/%..|./g) ?? []
  return Uint8Array.from(bytes, byte => byte.length > 1 ? Number.parseInt(byte.slice(1), 16) : byte.charCodeAt(0))
}

const latin1Of = (bytes: ArrayLike<number>) => Array.from(bytes, byte => String.fromCharCode(byte)).join('')

/** Needs no `TextDecoder`. Bytes that are no UTF-8 come back as Latin-1. */
export function decodeUtf8Bytes(bytes: ArrayLike<number>) {
  try {
    return decodeURIComponent(Array.from(bytes, byte => `%${byte.toString(16).padStart(2, '0')}`).join(''))
  }
  catch {
    return latin1Of(bytes)
  }
}
