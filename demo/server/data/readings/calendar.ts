import { REPORT_DAY_START } from '@/utils/DateUtils'

export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/** The newest stretch of a wearer's life is still in his watch: the back end has it only once it is uploaded. */
export const NOT_YET_UPLOADED = 20 * MINUTE

/** How many days the diaries and most health records reach back, today included. Watches reach further: see `wear`. */
const DIARY_DAYS = 70

// Asia/Shanghai has no summer time, so plain arithmetic gives its days on any machine.
const SHANGHAI = 8 * HOUR

/** The calendar day of a moment, counted from 1 January 1970. */
export const dayOf = (time: number) => Math.floor((time + SHANGHAI) / DAY)

/** The moment at an hour of a day, to the whole minute: 6.5 is half past six, -1 eleven the evening before. */
export const timeOn = (day: number, hour = 0) => day * DAY - SHANGHAI + Math.round(hour * 60) * MINUTE

/** By how much a report day begins before the calendar day that names it. */
export const REPORT_DAY_LEAD = DAY - REPORT_DAY_START * HOUR

export const isSunday = (day: number) => day % 7 === 3

/** The days up to today that a span touches, oldest first, but none before `first`. */
export function daysSince(first: number, from = -Infinity, to = Infinity) {
  const start = Math.max(dayOf(from), first)
  const end = Math.min(dayOf(to), dayOf(Date.now()))
  return Array.from({ length: Math.max(0, end - start + 1) }, (_, index) => start + index)
}

/** Those of them on which diaries were kept. */
export function recordedDays(from = -Infinity, to = Infinity) {
  return daysSince(dayOf(Date.now()) - DIARY_DAYS + 1, from, to)
}

/** A moment as "YYYY-MM-DD HH:mm". */
export const clockText = (time: number) => new Date(time + SHANGHAI).toISOString().slice(0, 16).replace('T', ' ')

/** The back end tells most times in seconds. */
export const seconds = (time: number) => Math.floor(time / 1000)
