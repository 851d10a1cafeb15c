import { MD5 } from '@noble/hashes/legacy'
import { bytesToHex } from '@noble/hashes/utils'
import { utf8Bytes } from './utf8'

const BLOCK_BYTES = 64

/** MD5's closing: the bytes, one set bit, zeros, and the length in bits in the last 8 bytes of a block. */
function padded(bytes: Uint8Array) {
  const blocks = new Uint8Array(Math.ceil((bytes.length + 1 + 8) / BLOCK_BYTES) * BLOCK_BYTES)
  blocks.set([...bytes, 0x80])
  new DataView(blocks.buffer).setUint32(blocks.length - 8, bytes.length * 8, true)
  return blocks
}

// The library's own `digest` writes that length as a BigInt, which iOS has only from version 14 on.
class Md5WithoutBigInt extends MD5 {
  hexOf(bytes: Uint8Array) {
    const digest = new DataView(new ArrayBuffer(this.outputLen))
    this.update(padded(bytes))
    this.get().forEach((word, index) => digest.setInt32(index * 4, word, true))
    return bytesToHex(new Uint8Array(digest.buffer))
  }
}

/** What the back end gets wherever the app sends a password. */
export function passwordDigest(password = '') {
  return new Md5WithoutBigInt().hexOf(utf8Bytes(password))
}
