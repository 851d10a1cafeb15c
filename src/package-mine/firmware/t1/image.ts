// What the watch's boot loader wants to know of an image before it takes it, and how the image is encrypted.
import { ecb } from '@noble/ciphers/aes'
import { hexToBytes } from '@/bluetooth/hex'

/** What lies before it is not sent. */
const HEADER_OFFSET = 512
const HEADER_SIZE = 12
const IMAGE_ID_OFFSET = 516
export const BODY_OFFSET = HEADER_OFFSET + HEADER_SIZE
export const BLOCK_SIZE = 16

export type Encrypt = (blocks: Uint8Array) => Uint8Array

export interface DfuMeta {
  /** Begins the finishing packet too. */
  imageID: Uint8Array
  ota06Buffer: Uint8Array
  ota01Buffer: Uint8Array
  ota02Buffer: Uint8Array
}

export interface FirmwarePayload {
  path: string
  bytes: Uint8Array
  dfuMeta: DfuMeta
}

/** Takes whole blocks, and encrypts each by itself. Throws without a key. */
export function createChallengeCipher(): Encrypt {
  const key = hexToBytes(import.meta.env.VITE_T1_FIRMWARE_KEY)
  if (key.length !== 32)
    throw new Error('当前版本缺少固件升级密钥')
  return blocks => ecb(key, { disablePadding: true }).encrypt(blocks)
}

export function buildDfuMeta(bytes: Uint8Array, encrypt: Encrypt): DfuMeta {
  const imageID = bytes.slice(IMAGE_ID_OFFSET, IMAGE_ID_OFFSET + 2)
  const challenge = new Uint8Array(BLOCK_SIZE)
  challenge.set(bytes.subarray(HEADER_OFFSET, BODY_OFFSET))
  return {
    imageID,
    ota06Buffer: Uint8Array.of(0x06, ...imageID),
    ota01Buffer: Uint8Array.of(0x01, ...encrypt(challenge)),
    ota02Buffer: Uint8Array.of(0x02, ...imageID, HEADER_SIZE, 0, 0, 0),
  }
}

/** The exclusive or of all words, low byte first. The watch counts an odd number of bytes as 0. */
export function dfuCheckValue(bytes: Uint8Array) {
  if (bytes.length % 2)
    return 0
  let value = 0
  for (let index = 0; index < bytes.length; index += 2)
    value ^= bytes[index] | bytes[index + 1] << 8
  return value
}
