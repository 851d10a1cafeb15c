// How the X5's simulated firmware and the stand-in for its maker's library write to each other. A real watch speaks otherwise.
import type { RcspCommandName } from '@/platform/rcsp'

export interface RcspFrame {
  name: RcspCommandName | 'GET_TARGET_INFO'
  /** An answer has that of its command. */
  sn: number
  isResponse?: boolean
  status?: number
  /** Plain values and, as `bytes`, a piece of firmware. */
  param?: Record<string, any>
}

const MARK = 0xA7
const HEAD_SIZE = 4
const CHECK_SIZE = 2
const LONGEST = 8192

/** Notices a changed byte and a changed order. */
function checkOf(bytes: readonly number[]) {
  const sums = [1, 0]
  for (const byte of bytes) {
    sums[0] = (sums[0] + byte) % 251
    sums[1] = (sums[1] + sums[0]) % 251
  }
  return sums
}

export function encodeFrame({ param: { bytes = [], ...values } = {}, ...frame }: RcspFrame) {
  const text = [...new TextEncoder().encode(JSON.stringify({ ...frame, param: values }))]
  const content = [text.length, ...text, ...bytes]
  const head = [MARK, frame.sn, content.length & 0xFF, content.length >> 8]
  return Uint8Array.from([...head, ...content, ...checkOf([...head, ...content])])
}

function decode([textLength, ...content]: number[]): RcspFrame {
  const frame = JSON.parse(new TextDecoder().decode(Uint8Array.from(content.slice(0, textLength))))
  return { ...frame, param: { ...frame.param, bytes: Uint8Array.from(content.slice(textLength)) } }
}

/** Puts the packets together. What is spoiled is skipped, up to the next frame that is sound. */
export function createFrameReader(onFrame: (frame: RcspFrame) => void) {
  let buffer: number[] = []

  function nextFrame() {
    const start = buffer.indexOf(MARK)
    buffer = start < 0 ? [] : buffer.slice(start)
    const size = HEAD_SIZE + buffer[2] + 256 * buffer[3] + CHECK_SIZE
    if (buffer.length < HEAD_SIZE || (size <= LONGEST && buffer.length < size))
      return undefined
    const frame = buffer.slice(0, size)
    const isSound = size <= LONGEST && String(checkOf(frame.slice(0, -CHECK_SIZE))) === String(frame.slice(-CHECK_SIZE))
    buffer = buffer.slice(isSound ? size : 1)
    return { isSound, content: frame.slice(HEAD_SIZE, -CHECK_SIZE) }
  }

  return (packet: Uint8Array) => {
    buffer.push(...packet)
    for (let frame = nextFrame(); frame; frame = nextFrame()) {
      if (frame.isSound)
        onFrame(decode(frame.content))
    }
  }
}
