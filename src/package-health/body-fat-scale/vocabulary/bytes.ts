// A byte list is a list of numbers from 0 to 255. Nothing here checks its input.

const BYTES_OF_A_BLOCK = 16
/** In kg. What reads as more was sent with one decimal place more than the divisor says. */
const HEAVIEST_READING = 250

/** Of a larger number, the last byte. */
export const byteToHex = (byte: number) => byte.toString(16).toUpperCase().padStart(2, '0').slice(-2)

/** Without blanks, unlike the watches' `bytesToHex`. */
export const bytesToHex = (bytes: readonly number[]) => bytes.map(byteToHex).join('')

/** As the log shows bytes. */
export const bytesToSpacedHex = (bytes: readonly number[]) => bytes.map(byteToHex).join(' ')

/** Pieces that fit into one frame; the last holds the rest. */
export function splitInto16<Item>(items: readonly Item[]) {
  return Array.from({ length: Math.ceil(items.length / BYTES_OF_A_BLOCK) }, (_, index) => items.slice(index * BYTES_OF_A_BLOCK, (index + 1) * BYTES_OF_A_BLOCK))
}

export const bufferToBytes = (buffer: ArrayBuffer) => Array.from(new Uint8Array(buffer))

/** The most significant byte comes first. Four bytes make a signed number. */
export const bytesToIntBE = (bytes: readonly number[]) => bytes.reduce((sum, byte) => (sum << 8) + byte, 0)

export const bytesToIntLE = (bytes: readonly number[]) => bytesToIntBE([...bytes].reverse())

/** At least one byte. A fraction is dropped. */
export function intToBytesLE(value: number, count: number) {
  return Array.from({ length: Math.max(1, count) }, (_, index) => value >> Math.min(8 * index, 31) & 0xFF)
}

export const intToBytesBE = (value: number, count: number) => intToBytesLE(value, count).reverse()

export const textToCodes = (text: string) => Array.from({ length: text.length }, (_, index) => text.charCodeAt(index))

export const codesToText = (codes: readonly number[]) => String.fromCharCode(...codes)

export const word16 = (high: number, low: number) => (high << 8) + low

export const decodeTenths = (high: number, low: number) => word16(high, low) / 10

/** In kg. */
export function decodeScaledWeight(high: number, low: number, divisor = 100) {
  let weight = word16(high, low) / divisor
  while (weight > HEAVIEST_READING)
    weight /= 10
  return weight
}

export function swapBits(value: number, i: number, j: number) {
  return (value >> i & 1) === (value >> j & 1) ? value : value ^ (1 << i | 1 << j)
}

/** A scale that flags its impedances as scrambled sends each of their bytes like this. It is its own inverse. */
export const restoreResistanceByte = (byte: number) => swapBits(swapBits(byte, 0, 4), 3, 5)

/** Reads the two bytes of an impedance. */
export function resistanceDecoder(isScrambled: boolean) {
  const plain = isScrambled ? restoreResistanceByte : (byte: number) => byte
  return (high: number, low: number) => word16(plain(high), plain(low))
}

/** Goes behind a frame with its low byte first. */
export function crc16Modbus(bytes: readonly number[]) {
  return bytes.reduce((register, byte) => {
    for (let bit = 0; bit < 8; bit++)
      register = register >> 1 ^ ((register ^ byte >> bit) & 1 ? 0xA001 : 0)
    return register
  }, 0xFFFF)
}
