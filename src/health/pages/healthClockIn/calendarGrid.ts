import { getAdjacentMonths, getMonthWeeks } from '@/utils/DateUtils'

/** A past day is `unknown` until its month's marks have come. */
export type DayMark = 'outside' | 'future' | 'unknown' | 'clockedIn' | 'missed'

export interface DayCell {
  /** "YYYY-MM-DD" */
  day: string
  text: string
  mark: DayMark
  isToday: boolean
}

export const canBePicked = ({ mark }: DayCell) => mark !== 'outside' && mark !== 'future'

/** The weeks of a month ("YYYY-MM"), Monday first. A month that ends on a Sunday shows the next week too. */
export function calendarGrid(month: string, today: string, clockedInDays: string[] | undefined): DayCell[][] {
  function markOf(day: string): DayMark {
    if (!day.startsWith(month))
      return 'outside'
    if (day > today)
      return 'future'
    return !clockedInDays ? 'unknown' : clockedInDays.includes(day) ? 'clockedIn' : 'missed'
  }

  const weeks = getMonthWeeks(month)
  if (weeks[weeks.length - 1][6].startsWith(month))
    weeks.push(getMonthWeeks(getAdjacentMonths(month, 2)[0])[0])
  return weeks.map(week => week.map(day => ({ day, text: day === today ? '今' : String(Number(day.slice(8))), mark: markOf(day), isToday: day === today })))
}

/** The week that holds today, else the first. */
export const foldedGrid = (weeks: DayCell[][]) => [weeks.find(week => week.some(cell => cell.isToday)) ?? weeks[0]]
