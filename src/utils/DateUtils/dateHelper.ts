/*
 * Gathers functions of the neighbouring modules into one object and keeps no state of its own. Two
 * of its keys lead to the same formatter, and two small wrappers fix a pattern or put together a
 * date text before they call it.
 */
import type { DateValue } from './parse'
import { numberToChineseOrdinal } from '@/utils/numbers'
import { getAdjacentMonths } from './calendar'
import { formatDateByPattern, formatNow, formatTimestamp, getWeekdayName } from './format'
import { getTimeStamp, isStartBeforeEnd } from './parse'
import { getPreviousTwoWeekDates, getTimeAndTimeYeasterDayRang, getTodayAndYesterDayTime, getTodayForSevenDays, getTodayForThirtyDays } from './ranges'

/** The date functions under the names by which the report and clock-in pages know them. */
export const dateHelper = {
  getCurrentTime: formatNow,
  getTimeForFomart: formatDateByPattern,
  formatForTimestamp: formatDateByPattern,
  getWeekday: getWeekdayName,
  formatDate: (value: DateValue) => formatDateByPattern(value, 'MM-DD HH:mm'),
  // The month needs no leading zero: 2024 and 3 make "2024-3-01", which dayjs reads as 1 March.
  generateDatesByYearMonth: (year: number | string, month: number | string, pattern: string) => formatDateByPattern(`${year}-${month}-01`, pattern),
  formatTimestamp,
  getAdjacentMonths,
  getPreviousTwoWeekDates,
  getTimeAndTimeYeasterDayRang,
  getTimeStamp,
  getTodayAndYesterDayTime,
  getTodayForSevenDays,
  getTodayForThirtyDays,
  isStartBeforeEnd,
  numberToChineseOrdinal,
}
