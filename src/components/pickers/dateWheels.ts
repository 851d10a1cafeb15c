import dayjs from 'dayjs'
import { getWeekOptions } from '@/utils/DateUtils'

export type DateMode = 'minute' | 'date' | 'week' | 'month' | 'year'
/** Milliseconds, a date, or a text such as "2026-03-09", "2026-03" or "2026". */
export type Moment = number | string | Date

export interface DateRange {
  mode: DateMode
  /** 1 January 1900 unless given. */
  min?: Moment
  /** Now unless given. */
  max?: Moment
  /** How many weeks the week mode offers, going back from `max`. */
  weekCount?: number
}

export interface DateWheels {
  columns: string[][]
  rows: number[]
  /** What the wheels stand on: "2026-03-09 08:30:00", "2026-03-09", "2026-03" or "2026"; for a week, its Monday. */
  value: string
  /** The wheels after the user has turned them to these rows. */
  turn: (rows: number[]) => DateWheels
}

const UNITS = { year: ['年'], month: ['年', '月'], date: ['年', '月', '日'], minute: ['年', '月', '日', '时', '分'] }

function textOf(moment: Moment | undefined, fallback: Moment, pattern: string) {
  const day = dayjs(moment === '' ? null : moment ?? null)
  return (day.isValid() ? day : dayjs(fallback)).format(pattern)
}

const fieldsOf = (text: string) => text.split('-').map(Number)

/** What a wheel offers where no limit holds it, after the fields to its left. The year always has limits. */
function spanAfter(chosen: number[]) {
  return [[], [1, 12], [1, new Date(chosen[0], chosen[1], 0).getDate()], [0, 23], [0, 59]][chosen.length]
}

function valueOf(fields: number[]) {
  const texts = fields.map(field => String(field).padStart(2, '0'))
  const date = texts.slice(0, 3).join('-')
  return texts.length > 3 ? `${date} ${texts.slice(3).join(':')}:00` : date
}

/** Each wheel offers what the limits and the wheels to its left allow, and stands as near to `wanted` as it can. */
function calendarWheels(units: string[], wanted: number[], min: number[], max: number[]): DateWheels {
  const chosen: number[] = []
  const firsts: number[] = []
  const columns = units.map((unit, column) => {
    const standsOn = (limit: number[]) => chosen.every((field, index) => field === limit[index])
    const first = standsOn(min) ? min[column] : spanAfter(chosen)[0]
    const last = standsOn(max) ? max[column] : spanAfter(chosen)[1]
    firsts.push(first)
    chosen.push(Math.min(Math.max(wanted[column], first), last))
    return Array.from({ length: last - first + 1 }, (_, row) => `${first + row}${unit}`)
  })
  return {
    columns,
    rows: chosen.map((field, column) => field - firsts[column]),
    value: valueOf(chosen),
    turn: rows => calendarWheels(units, rows.map((row, column) => firsts[column] + row), min, max),
  }
}

function weekWheel(weeks: ReturnType<typeof getWeekOptions>, row: number): DateWheels {
  return {
    columns: [weeks.map(week => week.text)],
    rows: [row],
    value: weeks[row]?.value[0] ?? '',
    turn: rows => weekWheel(weeks, rows[0]),
  }
}

/** The wheels as they open on `value`, or on today when there is none. */
export function dateWheels(value: Moment | undefined, { mode, min, max, weekCount = 52 }: DateRange): DateWheels {
  const pattern = mode === 'minute' ? 'YYYY-MM-DD-HH-mm' : 'YYYY-MM-DD'
  const latest = textOf(max, Date.now(), pattern)
  // Limits that cross leave the latest day to pick.
  const [earliest] = [textOf(min, '1900-01-01', pattern), latest].sort()
  const [, wanted] = [earliest, textOf(value, Date.now(), pattern), latest].sort()
  if (mode !== 'week')
    return calendarWheels(UNITS[mode], fieldsOf(wanted), fieldsOf(earliest), fieldsOf(latest))

  const weeks = getWeekOptions(dayjs(latest).toDate(), weekCount).filter(({ value: [monday] }) => monday >= earliest)
  return weekWheel(weeks, Math.max(0, weeks.findIndex(({ value: [monday, sunday] }) => monday <= wanted && wanted <= sunday)))
}
