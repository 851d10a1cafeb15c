// WeChat has neither `btoa` nor `atob`.
import { decodeUtf8Bytes, utf8Bytes } from './utf8'

const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/'

/** Of the text's UTF-8 bytes, with padding. */
export function encodeBase64(text: string) {
  const bits = Array.from(utf8Bytes(text), byte => byte.toString(2).padStart(8, '0')).join('')
  const letters = (bits.match(/.{1,6}/g) ?? []).map(six => ALPHABET[Number.parseInt(six.padEnd(6, '0'), 2)]).join('')
  return letters.padEnd(Math.ceil(letters.length / 4) * 4, '=')
}

/** Back to the text. */
export function decodeBase64(base64: string) {
  const bits = Array.from(base64.replace(/=+$/, ''), letter => ALPHABET.indexOf(letter).toString(2).padStart(6, '0')).join('')
  return decodeUtf8Bytes((bits.match(/.{8}/g) ?? []).map(eight => Number.parseInt(eight, 2)))
}
