export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/** The newest stretch of a wearer's life is still in his watch: the back end has it only once it is uploaded. */
export const NOT_YET_UPLOADED = 20 * MINUTE

/** How many days the records reach back, today included. */
const HISTORY_DAYS = 70

// Asia/Shanghai has no summer time, so plain arithmetic gives its days on any machine.
const SHANGHAI = 8 * HOUR

/** The calendar day of a moment, counted from 1 January 1970. */
export const dayOf = (time: number) => Math.floor((time + SHANGHAI) / DAY)

/** The moment at an hour of a day, to the whole minute: 6.5 is half past six, -1 eleven the evening before. */
export const timeOn = (day: number, hour = 0) => day * DAY - SHANGHAI + Math.round(hour * 60) * MINUTE

export const isSunday = (day: number) => day % 7 === 3

/** The days on record that a span touches, oldest first. */
export function recordedDays(from = -Infinity, to = Infinity) {
  const today = dayOf(Date.now())
  const first = Math.max(dayOf(from), today - HISTORY_DAYS + 1)
  const last = Math.min(dayOf(to), today)
  return Array.from({ length: Math.max(0, last - first + 1) }, (_, index) => first + index)
}

/** A moment as "YYYY-MM-DD HH:mm". */
export const clockText = (time: number) => new Date(time + SHANGHAI).toISOString().slice(0, 16).replace('T', ' ')

/** The back end tells most times in seconds. */
export const seconds = (time: number) => Math.floor(time / 1000)
