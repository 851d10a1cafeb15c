import dayjs from 'dayjs'
import { getMonthWeeks, toDateText, today } from '@/utils/DateUtils'

export interface CalendarDay {
  /** The weekday, 0 Sunday to 6 Saturday. */
  day: number
  date: number
  /** "YYYY-MM-DD" */
  time: string
  /** What stands under the date. */
  lunar: string
  isToday: boolean
  isTomorrow: boolean
  isAfterTomorrow: boolean
  disabled: boolean
}

export interface CalendarMonth {
  /** "2026年6月" */
  month: string
  dates: CalendarDay[]
}

export interface CalendarRange {
  /** The first and the last day that can be chosen. Days are "YYYY-MM-DD". */
  first: string
  last: string
  /** Weekdays from 0 for Sunday; all unless given. */
  weekdays?: number[]
}

const NEAR_DAYS = ['今天', '明天', '后天']

/** All months that a range touches, each from its first day to its last. */
export function buildMonths({ first, last, weekdays }: CalendarRange, lunarName: (day: string) => string = () => ''): CalendarMonth[] {
  const nearDays = NEAR_DAYS.map((_, ahead) => toDateText(dayjs(today.value).add(ahead, 'day')))

  function dayOf(time: string): CalendarDay {
    const ahead = nearDays.indexOf(time)
    const day = dayjs(time).day()
    return {
      day,
      date: Number(time.slice(-2)),
      time,
      lunar: NEAR_DAYS[ahead] ?? lunarName(time),
      isToday: ahead === 0,
      isTomorrow: ahead === 1,
      isAfterTomorrow: ahead === 2,
      disabled: time < first || time > last || weekdays?.includes(day) === false,
    }
  }

  if (first > last)
    return []
  const firstMonth = dayjs(first).startOf('month')
  return Array.from({ length: dayjs(last).diff(firstMonth, 'month') + 1 }, (_, index) => {
    const month = firstMonth.add(index, 'month')
    const days = getMonthWeeks(month.format('YYYY-MM')).flat().filter(day => month.isSame(day, 'month'))
    return { month: month.format('YYYY年M月'), dates: days.map(dayOf) }
  })
}
