// Apart from the calendar, which shows its days before this big table of the moon has arrived.
import { Solar } from 'lunar-typescript'

const FIRST = '初一'

/** Of "2026-02-17": the day of the lunar month, or on its first day the month, such as "正月". */
export function lunarDayName(day: string) {
  const [year, month, date] = day.split('-').map(Number)
  const lunar = Solar.fromYmd(year, month, date).getLunar()
  const name = lunar.getDayInChinese()
  return name === FIRST ? `${lunar.getMonthInChinese()}月` : name
}
