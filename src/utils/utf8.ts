/** Neither WeChat nor the app has a TextEncoder. */
export function utf8Bytes(text: string) {
  const bytes = encodeURIComponent(text).match(/%..|./g) ?? []
  return Uint8Array.from(bytes, byte => byte.length > 1 ? Number.parseInt(byte.slice(1), 16) : byte.charCodeAt(0))
}
