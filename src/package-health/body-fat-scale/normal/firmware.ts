import { crc16Modbus, intToBytesLE, splitInto16 } from '../vocabulary/bytes'

export const FIRMWARE_SERVICE = '00010203-0405-0607-0809-0A0B0C0D1912'
export const FIRMWARE_CHARACTERISTIC = '00010203-0405-0607-0809-0A0B0C0D2B12'

const BLOCK_SIZE = 16

const withCrc = (bytes: number[]) => [...bytes, ...intToBytesLE(crc16Modbus(bytes), 2)]

/** The numbered blocks of a firmware image, and the frame that ends them. */
export function firmwareFrames(image: readonly number[]) {
  const blocks = splitInto16(image).map((block, number) =>
    withCrc([...intToBytesLE(number, 2), ...block, ...Array.from<number>({ length: BLOCK_SIZE - block.length }).fill(0xFF)]))
  const last = blocks.length - 1
  return [...blocks, withCrc([0x02, 0xFF, ...intToBytesLE(last, 2), ...intToBytesLE(last ^ 0xFFFF, 2)])]
}
