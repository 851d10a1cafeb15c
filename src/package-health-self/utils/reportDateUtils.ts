import type { DateValue } from '@/utils/DateUtils/parse'
import dayjs from 'dayjs'
import { getDefaultReportQueryDate } from '@/domain/reports/reportPeriods'
import { formatDateByPattern, formatNow, getTimeAndTimeYeasterDayRang, getTodayAndYesterDayTime, getTodayForSevenDays, getTodayForThirtyDays, today } from '@/utils/DateUtils'

const LONG_DAY = 'YYYY年MM月DD日'

/** The new reports write their dates out: the older pages' functions of these names leave out the year. */
export const reportDateUtils = {
  getCurrentTime: formatNow,
  getLastMonth: (pattern = 'YYYY-MM') => dayjs(today.value).subtract(1, 'month').format(pattern),
  getLastYear: (pattern = 'YYYY') => dayjs(today.value).subtract(1, 'year').format(pattern),
  getTodayAndYesterDayTime: (moment?: DateValue) => getTodayAndYesterDayTime(moment, LONG_DAY),
  /** The report day that the date names. */
  getTimeAndTimeYeasterDayRang: (value: DateValue) => getTimeAndTimeYeasterDayRang(value, LONG_DAY),
  getDefaultReportQueryDate,
  getTimeForFomart: formatDateByPattern,
  formatForTimestamp: formatDateByPattern,
  getTodayForSevenDays,
  getTodayForThirtyDays,
}
