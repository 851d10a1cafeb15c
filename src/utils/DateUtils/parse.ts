import dayjs from 'dayjs'

/** A date, a timestamp in milliseconds or a date text. */
export type DateValue = Date | dayjs.Dayjs | number | string

/** A year, a month or a day, with or without a time of day, and without a time zone. */
const LOCAL_DATE = /^\d{4}(?:[-/](?:0?[1-9]|1[0-2])(?:[-/](?:0?[1-9]|[12]\d|3[01])(?:[ T][\d:.]+)?)?)?$/

export function toDateObject(value: DateValue) {
  return dayjs(value).toDate()
}

/**
 * iOS can't read "2024-03-05 08:00" or "2024/03", so dayjs takes the usual texts apart.
 * It gets no others, since it would make a date of "0000-00-00" or "2024-13-45".
 */
export function readDateText(text: string) {
  if (LOCAL_DATE.test(text))
    return toDateObject(text)
  return new Date(text.includes('T') ? text : text.replace(/-/g, '/'))
}

/** For values of unknown kind: a number or a text of digits is a timestamp, in seconds or in milliseconds. NaN for what is no date at all. */
export function parseDateValue(value: unknown): Date | number {
  if (value instanceof Date)
    return value
  if (typeof value === 'string' && !/^\d+$/.test(value))
    return readDateText(value)
  if (typeof value !== 'string' && typeof value !== 'number')
    return Number.NaN
  const timestamp = Number(value)
  return new Date(timestamp < 1e12 ? timestamp * 1000 : timestamp)
}

/** Seconds since the epoch, not milliseconds. */
export function getTimeStamp(value: DateValue) {
  return dayjs(value).unix()
}

/** False when either can't be read. */
export function isStartBeforeEnd(start: DateValue, end: DateValue) {
  return dayjs(start).isBefore(end)
}
