// Which stretches of time a report asks the watch for. Times are in milliseconds, offsets in seconds.
import type { HuaweiDataType } from './dataTypes'
import type { WatchReportParams } from '@/domain/watch/uploads'
import dayjs from 'dayjs'

export interface HuaweiReportParams extends WatchReportParams {
  macId?: string
  /** The serial number, by which the back end knows the watch. */
  sn?: string
  age?: number
  /** 1 for a man, 0 for a woman. */
  gender?: number
}

export interface Span {
  startTime: number
  endTime: number
}

export interface ReadTask {
  type: HuaweiDataType
  /** What the kit is given. */
  params: Span
}

const DAY_MS = 86_400_000
const MIN_SLICE_MS = 300_000
const MAX_DAYS_BACK = 7
/** A smaller number is no time in seconds. */
const FIRST_PLAUSIBLE_OFFSET = 1_000_000_000

const midnightOf = (time: number) => dayjs(time).startOf('day')
/** A day of sleep runs from eight in the evening. */
const eveningOf = (time: number) => midnightOf(time).hour(20).valueOf()

/** Never more than seven days back, which is also where a type without a usable offset starts. */
export function clampOffset(offset: unknown, now: number) {
  const floor = Math.floor((now - MAX_DAYS_BACK * DAY_MS) / 1000)
  const seconds = Number(offset)
  return Number.isFinite(seconds) && seconds >= FIRST_PLAUSIBLE_OFFSET ? Math.max(seconds, floor) : floor
}

/** Nothing when last night's sleep is uploaded already. */
function recentWindow({ recent, slicing }: HuaweiDataType, uploadedUntil: number, now: number): Span | undefined {
  const dayAgo = now - DAY_MS
  if (recent === 'sleep')
    return dayjs(uploadedUntil).isSame(now, 'day') ? undefined : { startTime: eveningOf(dayAgo), endTime: Math.min(now, eveningOf(now)) }
  return { startTime: slicing === 'calendar-day' ? midnightOf(dayAgo).valueOf() : dayAgo, endTime: now }
}

function historyWindow({ history, maxCalendarDays }: HuaweiDataType, uploadedUntil: number, recent: Span, now: number): Span | undefined {
  const start = Math.max(uploadedUntil, maxCalendarDays ? midnightOf(now).subtract(maxCalendarDays - 1, 'day').valueOf() : 0)
  if (start >= recent.startTime)
    return
  return { startTime: history === 'sleep-backfill' ? eveningOf(start) : start, endTime: history === 'offset-to-now' ? now : recent.startTime }
}

export function sliceWindow(slicing: HuaweiDataType['slicing'], { startTime, endTime }: Span) {
  if (slicing === 'none')
    return [{ startTime, endTime }]
  const slices: Span[] = []
  if (slicing === 'day-long') {
    for (let start = startTime; start < endTime; start += DAY_MS)
      slices.push({ startTime: start, endTime: Math.min(start + DAY_MS, endTime) })
  }
  else if (startTime < endTime) {
    for (let day = midnightOf(startTime); day.valueOf() < endTime; day = day.add(1, 'day'))
      slices.push({ startTime: day.valueOf(), endTime: Math.min(day.endOf('day').valueOf(), endTime) })
  }
  return slices.filter(slice => slice.endTime - slice.startTime >= MIN_SLICE_MS)
}

/** The reads of one data type: first what the health tab shows, then the gap back to the last upload. */
export function planReads(type: HuaweiDataType, offset: number, now: number, { age, gender, macId }: HuaweiReportParams) {
  const known = { age, gender, identify: macId }
  const extra = Object.fromEntries((type.extraFields ?? []).map(field => [field, known[field]]))
  const tasksIn = (window?: Span): ReadTask[] => window ? sliceWindow(type.slicing, window).map(slice => ({ type, params: { ...extra, ...slice } })) : []
  const recent = recentWindow(type, offset * 1000, now)
  return { phase1: tasksIn(recent), phase2: tasksIn(recent && historyWindow(type, offset * 1000, recent, now)) }
}
