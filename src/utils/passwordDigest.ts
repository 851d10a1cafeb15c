import { md5 } from '@noble/hashes/legacy'
import { bytesToHex } from '@noble/hashes/utils'

// The library would encode a text with TextEncoder, which neither WeChat nor the app has.
function utf8Bytes(text: string) {
  const bytes = encodeURIComponent(text).match(/%..|./g) ?? []
  return Uint8Array.from(bytes, byte => byte.length > 1 ? Number.parseInt(byte.slice(1), 16) : byte.charCodeAt(0))
}

/** What the back end gets wherever the app sends a password. */
export function passwordDigest(password = '') {
  return bytesToHex(md5(utf8Bytes(password)))
}
