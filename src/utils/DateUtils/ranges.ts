// The back end compares these texts letter by letter: mind which of them have blanks around 至.
import type { DateValue } from './parse'
import dayjs from 'dayjs'
import { DAY_PATTERN, formatDateTime, toDateText } from './format'
import { parseDateValue } from './parse'
import { today } from './today'

export interface WeekOption {
  text: string
  value: [start: string, end: string]
}

export interface PreviousWeek {
  startDate: string
  endDate: string
  rangeText: string
}

function rangeEndingOn(end: dayjs.Dayjs, days: number, pattern = DAY_PATTERN) {
  return `${end.subtract(days - 1, 'day').format(pattern)}至${end.format(pattern)}`
}

export function getTodayForSevenDays() {
  return rangeEndingOn(dayjs(today.value), 7)
}

export function getTodayForThirtyDays() {
  return rangeEndingOn(dayjs(today.value), 30)
}

/** Monday 00:00 and the end of Sunday. */
export function getWeekBounds(value: DateValue) {
  const date = dayjs(value)
  const startOfWeek = date.subtract((date.day() + 6) % 7, 'day').startOf('day')
  return { startOfWeek, endOfWeek: startOfWeek.add(6, 'day').endOf('day') }
}

/** The value's own week first, then the ones before it. */
export function getWeekOptions(value: DateValue, count: number, pattern = DAY_PATTERN) {
  const { startOfWeek, endOfWeek } = getWeekBounds(dayjs.isDayjs(value) ? value : parseDateValue(value))
  return Array.from({ length: count }, (_, weeks): WeekOption => {
    const [start, end] = [startOfWeek, endOfWeek].map(day => formatDateTime(day.subtract(weeks, 'week').toDate(), pattern))
    return { text: `${start} 至 ${end}`, value: [start, end] }
  })
}

/** Despite its name one week: the one before the date's own. On a Sunday it ends seven days ago. */
export function getPreviousTwoWeekDates(value: DateValue = new Date(), pattern = DAY_PATTERN): PreviousWeek {
  const { startOfWeek, endOfWeek } = getWeekBounds(dayjs(value).subtract(1, 'week'))
  return { startDate: toDateText(startOfWeek), endDate: toDateText(endOfWeek), rangeText: rangeEndingOn(endOfWeek, 7, pattern) }
}

/** The latest complete weeks, newest first. On a Sunday the week that ends that day counts as complete. */
export function getWeekRangesBefore(value: DateValue, count: number) {
  const latestSunday = dayjs(value).day(0)
  return Array.from({ length: count }, (_, weeks) => rangeEndingOn(latestSunday.subtract(weeks, 'week'), 7))
}

export function getLastWeekRange() {
  return getWeekRangesBefore(today.value, 1)[0]
}

export function getWeekBeforeLastRange() {
  return getWeekRangesBefore(today.value, 2)[1]
}

/** The 24 hours that end at this moment, or else now. */
export function getTodayAndYesterDayTime(moment?: DateValue, dayPattern = 'MM-DD') {
  const end = dayjs(moment)
  return [end.subtract(1, 'day'), end].map(time => time.format(`${dayPattern} HH:mm`)).join(' - ')
}

/** A report day runs from this hour of the day before to that of the day that names it. */
export const REPORT_DAY_START = 11

/** The report day that the date names, as "06-16 11:00 至 06-17 11:00". */
export function getTimeAndTimeYeasterDayRang(value: DateValue, dayPattern = 'MM-DD') {
  const end = dayjs(value).startOf('day').hour(REPORT_DAY_START)
  return [end.subtract(1, 'day'), end].map(time => time.format(`${dayPattern} HH:mm`)).join(' 至 ')
}

/** The weeks that hold a day of a month ("YYYY-MM"), each as its days from Monday to Sunday. */
export function getMonthWeeks(month: string) {
  const first = dayjs(`${month}-01`)
  const daysBefore = (first.day() + 6) % 7
  return Array.from({ length: Math.ceil((daysBefore + first.daysInMonth()) / 7) }, (_, week) =>
    Array.from({ length: 7 }, (_, weekday) => first.add(week * 7 + weekday - daysBefore, 'day').format(DAY_PATTERN)))
}
