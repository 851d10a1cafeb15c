// The scales' own way with bytes. It shares no code with the app, so that a fault of either shows.

export const sumOf = (bytes: number[]) => bytes.reduce((sum, byte) => sum + byte, 0) % 256

/** A code, the length of the whole frame, what it says, and the sum. */
export function framed(code: number, ...content: number[]) {
  const frame = [code, content.length + 3, ...content]
  return [...frame, sumOf(frame)]
}

export const endsWithSum = (frame: number[]) => frame[frame.length - 1] === sumOf(frame.slice(0, -1))

export const isFramed = (frame: number[]) => frame.length > 2 && frame[1] === frame.length && endsWithSum(frame)

export const highFirst = (value: number) => [Math.floor(value / 256) % 256, Math.floor(value) % 256]

export const lowFirst = (value: number, count = 2) => Array.from({ length: count }, (_, index) => Math.floor(value / 256 ** index) % 256)

export const numberOf = (bytesLowFirst: number[]) => bytesLowFirst.reduce((sum, byte, index) => sum + byte * 256 ** index, 0)

/** In so many units, the low byte first. */
export const inUnitsOf = (unit: number, value: number) => lowFirst(Math.round(value / unit))

/** Of the UTC time; the year takes two bytes. */
export function timeFields(time: number) {
  const date = new Date(time)
  return [...lowFirst(date.getUTCFullYear()), date.getUTCMonth() + 1, date.getUTCDate(), date.getUTCHours(), date.getUTCMinutes(), date.getUTCSeconds()]
}

export function timeOf([low, high, month, ...rest]: number[]) {
  const [day, hour, minute, second] = rest
  return Date.UTC(high * 256 + low, month - 1, day, hour, minute, second)
}

/** Where some scales put the bits of an impedance's bytes. */
const PLACES = [4, 1, 2, 5, 0, 3, 6, 7]
export const scrambled = (byte: number) => PLACES.reduce((sum, to, from) => sum + Math.floor(byte / 2 ** from) % 2 * 2 ** to, 0)

export const macBackwards = (mac: string) => mac.split(':').map(byte => Number.parseInt(byte, 16)).reverse()

export const textOf = (bytes: number[]) => new TextDecoder().decode(Uint8Array.from(bytes))
