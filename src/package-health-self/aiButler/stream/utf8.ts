import { decodeUtf8Bytes } from '@/utils/utf8'

const HIGH_LATIN1 = /[\x80-\xFF]/
const LATIN1_RUN = /[^\u0100-\uFFFF]+/g
const CHINESE = /[\u4E00-\u9FFF，。；：、？！]/

function repairRun(run: string) {
  if (!HIGH_LATIN1.test(run))
    return run
  const bytes = Uint8Array.from(run, character => character.charCodeAt(0))
  const decoded = typeof TextDecoder === 'undefined' ? decodeUtf8Bytes(bytes) : new TextDecoder().decode(bytes)
  return CHINESE.test(decoded) ? decoded : run
}

/** Some request objects read UTF-8 as Latin-1. Only what turns out to be Chinese is replaced, so "36.5°C" stays. */
export function repairMisdecodedUtf8(value: unknown) {
  const text = String(value ?? '')
  return HIGH_LATIN1.test(text) ? text.replace(LATIN1_RUN, repairRun) : text
}

/** Where a character begins whose last bytes are still to come; else the length. */
function endOfWholeCharacters(bytes: number[]) {
  for (let count = 1; count <= Math.min(3, bytes.length); count++) {
    const byte = bytes[bytes.length - count]
    if (byte >= 0xC0)
      return count < (byte >= 0xF0 ? 4 : byte >= 0xE0 ? 3 : 2) ? bytes.length - count : bytes.length
    if (byte < 0x80)
      break
  }
  return bytes.length
}

/** Decodes one stream chunk by chunk. A character that is split between two chunks comes with the second. */
export function createChunkDecoder(): (chunk: Uint8Array) => string {
  if (typeof TextDecoder !== 'undefined') {
    const textDecoder = new TextDecoder()
    return chunk => textDecoder.decode(chunk, { stream: true })
  }
  let kept: number[] = []
  return (chunk) => {
    const bytes = [...kept, ...chunk]
    kept = bytes.splice(endOfWholeCharacters(bytes))
    return decodeUtf8Bytes(bytes)
  }
}
