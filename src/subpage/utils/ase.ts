import { ecb } from '@noble/ciphers/aes'
import { utf8Bytes } from '@/utils/utf8'
import { secureRandomBase64 } from '#phone/random'

const MOST_BYTES = 65536

/** The id of a share link as hexadecimal digits, which only the back end's pages can read. The empty text when there is no key. */
export function Encrypt(text: string) {
  try {
    const key = utf8Bytes(import.meta.env.VITE_SHARE_LINK_KEY)
    return Array.from(ecb(key).encrypt(utf8Bytes(text)), byte => byte.toString(16).padStart(2, '0')).join('')
  }
  catch (failure) {
    console.error('加密失败:', failure)
    return ''
  }
}

/** Fills an array of integers from the phone's secure source, for platforms without the browser's `crypto`. */
export function getRandomValues<Integers extends Int8Array | Uint8Array | Uint8ClampedArray | Int16Array | Uint16Array | Int32Array | Uint32Array>(array: Integers) {
  if (!/^(?:Int|Uint)(?:8|8Clamped|16|32)Array$/.test(Object.prototype.toString.call(array).slice(8, -1)))
    throw new Error('Expected an integer array')
  if (array.byteLength > MOST_BYTES)
    throw new Error('Can only request a maximum of 65536 bytes')
  const random = secureRandomBase64(array.byteLength).replace(/-/g, '+').replace(/_/g, '/')
  new Uint8Array(array.buffer, array.byteOffset, array.byteLength).set(new Uint8Array(uni.base64ToArrayBuffer(random)))
  return array
}
