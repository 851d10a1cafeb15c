import dayjs from 'dayjs'

export { toDateObject as toDateValue } from '@/utils/DateUtils'

const WEEKDAYS = '日一二三四五六'
const WEEKDAY_PREFIXES = ['', '', '周', '星期']

export const ageInYears = (birthDate: Date) => dayjs().diff(birthDate, 'year')

/** Of each letter only the first run counts. A month, a day or a time always gets two digits, the milliseconds none in front. */
export function formatScaleDate(date: Date, pattern = 'YYYY-MM-DD HH:mm:ss') {
  if (Number.isNaN(date.getTime()))
    return ''
  const parts = [
    [/M+/, date.getMonth() + 1],
    [/D+/, date.getDate()],
    [/h+/, date.getHours() % 12 || 12],
    [/H+/, date.getHours()],
    [/m+/, date.getMinutes()],
    [/s+/, date.getSeconds()],
    [/q+/, Math.floor(date.getMonth() / 3) + 1],
  ] as const
  const begun = pattern
    .replace(/Y+/, run => String(date.getFullYear()).slice(-run.length))
    .replace(/E+/, run => WEEKDAY_PREFIXES[Math.min(run.length, 3)] + WEEKDAYS[date.getDay()])
    .replace('S', String(date.getMilliseconds()))
  return parts.reduce((text, [letters, value]) => text.replace(letters, String(value).padStart(2, '0')), begun)
}

export const formatScaleDay = (date: Date) => formatScaleDate(date, 'YYYY-MM-DD')

export const scaleLogTime = () => formatScaleDate(new Date(), 'YYYY-MM-DD HH:mm:ss-S')
