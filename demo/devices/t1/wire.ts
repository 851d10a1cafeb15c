// The watch's own way with bytes. It shares no code with the app, so that a fault of either shows.

export const NOTIFICATION_SIZE = 245

export const sumOf = (bytes: number[]) => bytes.reduce((sum, byte) => sum + byte, 0) % 256

/** Filled to 16 bytes, with the sum at the end. */
export function sealed(...bytes: number[]) {
  return [...bytes, ...zeros(15 - bytes.length), sumOf(bytes)]
}

export function zeros(count: number) {
  return Array.from<number>({ length: count }).fill(0)
}

export const lowFirst = (value: number) => [value % 256, Math.floor(value / 256) % 256]

export function bcdOfTime(time: number) {
  const date = new Date(time)
  return [date.getFullYear() - 2000, date.getMonth() + 1, date.getDate(), date.getHours(), date.getMinutes(), date.getSeconds()]
    .map(part => Number.parseInt(String(part), 16))
}

/** Six zeros are the time 0. */
export function timeOfBcd(bytes: number[]) {
  const [year, month, day, hour, minute, second] = bytes.map(byte => Number(byte.toString(16)))
  return month ? new Date(2000 + year, month - 1, day, hour, minute, second).getTime() : 0
}

/** How a minute of sleep is written. The back end reads it by the same table. */
export const SLEEP_QUALITY = { deep: 1, light: 2, rem: 3, awake: 4 }
