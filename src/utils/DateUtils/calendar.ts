// Steps of months and years keep the day where the month has it: one month before 31 March is the last of February.
import type { DateValue } from './parse'
import dayjs from 'dayjs'
import { DAY_PATTERN, fillTokens, toDateText } from './format'
import { readDateText } from './parse'
import { today } from './today'

const STEP_UNITS = ['day', 'week', 'month', 'year'] as const

export function getDateBefore(value: DateValue, days: number) {
  return toDateText(dayjs(value).subtract(days, 'day'))
}

/** The day (time type 1), month (3) or year (4) that lies `count` of them back. Nothing for other types, such as weeks (2). */
export function getPeriodBefore(value: DateValue, count: number, timeType: 1 | 3 | 4): string
export function getPeriodBefore(value: DateValue, count: number, timeType: number): string | undefined
export function getPeriodBefore(value: DateValue, count: number, timeType: number) {
  switch (timeType) {
    case 1: return getDateBefore(value, count)
    case 3: return dayjs(value).subtract(count, 'month').format('YYYY-MM')
    case 4: return dayjs(value).subtract(count, 'year').format('YYYY')
  }
}

/** The empty text for an unreadable value or an unknown unit. The pattern takes no time of day. */
export function subtractDate(value: DateValue, count: number, unit: typeof STEP_UNITS[number], pattern = DAY_PATTERN) {
  if (!STEP_UNITS.includes(unit))
    return ''
  const date = dayjs(typeof value === 'string' ? readDateText(value) : value ?? null)
  return fillTokens(date.subtract(count, unit), pattern, ['YYYY', 'MM', 'DD'])
}

export function getOffsetTimestamp(days = 0, months = 0, years = 0) {
  return dayjs().add(days, 'day').add(months, 'month').add(years, 'year').valueOf()
}

export function getMonthStartBefore(months: number) {
  return dayjs(today.value).subtract(months, 'month').startOf('month').valueOf()
}

export function getDayStartTime(value: DateValue) {
  return dayjs(value).startOf('day').valueOf()
}

/** 23:50 on purpose, not 23:59. */
export function getDayEndTime(value: DateValue) {
  return dayjs(value).startOf('day').hour(23).minute(50).valueOf()
}

/** The month before (direction 1) or after "YYYY-MM". */
export function getAdjacentMonths(month: string, direction: number): [month: string, firstDay: string, title: string] {
  const first = dayjs(month).startOf('month').add(direction === 1 ? -1 : 1, 'month')
  return [first.format('YYYY-MM'), toDateText(first), first.format('YYYY年MM月')]
}

/** From the date's year down to 1970. */
export function getYearList(value: DateValue) {
  const year = dayjs(value).year()
  return Array.from({ length: year - 1969 }, (_, index) => year - index)
}

export function getAge(birthday: DateValue) {
  const [born, today] = [dayjs(birthday), dayjs()]
  const birthdayIsAhead = today.format('MMDD') < born.format('MMDD')
  return today.year() - born.year() - Number(birthdayIsAhead)
}
