import type { DateValue } from './parse'
import dayjs from 'dayjs'
import { parseDateValue } from './parse'

export const DAY_PATTERN = 'YYYY-MM-DD'

const TOKENS = ['YYYY', 'MM', 'DD', 'HH', 'mm', 'ss']

const NUMBERED_PATTERNS = {
  0: DAY_PATTERN,
  1: 'YYYY-MM-DD H:mm',
  2: 'YYYY-MM-DD H:mm:ss',
  3: 'YYYY年MM月DD',
  4: 'YYYY年MM月DD H:mm',
  5: 'YYYY年MM月DD H:mm:ss',
  6: 'YYYY-MM',
  7: 'DD',
  8: 'MM',
  9: 'H:mm',
  10: 'mm',
  11: 'MM-DD',
  12: 'YYYY',
}

/** Takes every pattern of dayjs. An unreadable value gives "Invalid Date": where that could reach the screen, use `formatDateTime`. */
export function formatDateByPattern(value: DateValue, pattern: string) {
  return dayjs(value).format(pattern)
}

export function formatNow(pattern: string) {
  return dayjs().format(pattern)
}

export function toDateText(value: DateValue) {
  return formatDateByPattern(value, DAY_PATTERN)
}

export function formatDateByIndex(value: DateValue, index: keyof typeof NUMBERED_PATTERNS) {
  return formatDateByPattern(value, NUMBERED_PATTERNS[index])
}

/** Fills in only these tokens and leaves all other letters alone. The empty text for an invalid date. */
export function fillTokens(date: dayjs.Dayjs, pattern: string, tokens = TOKENS) {
  return date.isValid() ? pattern.replace(new RegExp(tokens.join('|'), 'g'), token => date.format(token)) : ''
}

function normalisePattern(loose: string) {
  const pattern = loose.replace(/yyyy|dd|hh/g, token => token.toUpperCase()).replace(/SS/g, 'ss')
  const mmIsMonth = /YYYY|DD/.test(pattern) && !/MM|HH|ss/.test(pattern)
  return mmIsMonth ? pattern.replace(/mm/g, 'MM') : pattern
}

/** The forgiving one: any value that `parseDateValue` reads, patterns such as "yyyy-mm-dd", and the empty text for what is no date. */
export function formatDateTime(value: unknown, pattern = DAY_PATTERN) {
  return fillTokens(dayjs(parseDateValue(value)), normalisePattern(pattern))
}

/** Milliseconds, also as a text of digits. Each token is filled in once. */
export function formatTimestamp(timestamp: number | string | Date | null | undefined, pattern = 'YYYY年MM月DD日') {
  if (!timestamp)
    return ''
  const date = dayjs(Number(timestamp))
  return TOKENS.reduce((text, token) => text.replace(token, date.format(token)), pattern)
}

export function getWeekdayName(value: DateValue) {
  return ['周日', '周一', '周二', '周三', '周四', '周五', '周六'][dayjs(value).day()]
}

/** Makes the slots of a chart read "03月" or "15日". */
export function labelChartTimes<Value>(slots: { time: string | number, value: Value }[], unit: string) {
  return slots.map(({ time, value }) => ({ time: `${time}${unit === 'month' ? '月' : '日'}`, value }))
}

/** Hours, minutes and seconds of a time left, each of at least two digits. The hours go beyond 24. */
export function countdownParts(ms: number) {
  const seconds = Math.floor(Math.max(0, ms) / 1000)
  return [seconds / 3600, seconds / 60 % 60, seconds % 60].map(part => String(Math.floor(part)).padStart(2, '0'))
}
