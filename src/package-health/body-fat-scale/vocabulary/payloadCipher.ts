import { ecb } from '@noble/ciphers/aes'
import { decodeUtf8Bytes, utf8Bytes } from '@/utils/utf8'
import { scaleSettings } from '../settings'
import { bytesToHex } from './bytes'

/** What fills up the last block, and every other control character of the same range. */
// eslint-disable-next-line no-control-regex
const FILL = /[\u0001-\u0010]/g

/** As the vendor's cloud wants it: AES in ECB mode, in upper-case hex digits. */
export function encryptPayload(record: object, key = scaleSettings.payloadKey) {
  return bytesToHex([...ecb(utf8Bytes(key.trim())).encrypt(utf8Bytes(JSON.stringify(record)))])
}

export function decryptPayload(text: string, key = scaleSettings.payloadKey) {
  const bytes = Uint8Array.from(text.trim().match(/../g) ?? [], digits => Number.parseInt(digits, 16))
  return decodeUtf8Bytes(ecb(utf8Bytes(key.trim()), { disablePadding: true }).decrypt(bytes)).replace(FILL, '').trim()
}
