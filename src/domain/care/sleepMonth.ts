// A month's days, graded by their sleep scores.
import type { SleepGrade, SleepMonthReport } from './sleepReport'
import { getMonthWeeks, today } from '@/utils/DateUtils'
import { hasValue } from '@/utils/numbers'
import { sleepGradeOf } from './sleepReport'

export type MonthSleepGrade = SleepGrade | 'nodata'

const GRADE_NAMES: [MonthSleepGrade, string][] = [['excellent', '优质'], ['good', '良好'], ['normal', '一般'], ['poor', '差'], ['nodata', '无数据']]

export interface MonthCalendarDay {
  /** The day of the month. */
  date: number
  /** "YYYY-MM-DD". */
  currentdate: string
  isCurrentMonth: boolean
  /** Of the month, and not after today. */
  isInRange: boolean
  statusvalue?: MonthSleepGrade
}

/** Rows from Monday to Sunday. `grades` are by date. */
export function buildMonthCalendar(month: string, grades: Record<string, MonthSleepGrade> = {}): MonthCalendarDay[][] {
  return getMonthWeeks(month).map(week => week.map((day) => {
    const isCurrentMonth = day.startsWith(month)
    return { date: Number(day.slice(-2)), currentdate: day, isCurrentMonth, isInRange: isCurrentMonth && day <= today.value, statusvalue: grades[day] }
  }))
}

/** The grade of each of the month's days so far, and how many of them each grade has. */
export function gradeMonthEvaluations(month: string, evaluations: SleepMonthReport['evaluationList']) {
  const days = buildMonthCalendar(month).flat().filter(day => day.isInRange).map(day => day.currentdate)
  const grades: Record<string, MonthSleepGrade> = {}
  for (const day of days) {
    const score = evaluations?.find(({ date }) => date === day)?.value
    grades[day] = hasValue(score) ? sleepGradeOf(score) : 'nodata'
  }
  const gradeRows = GRADE_NAMES.map(([key, name]) => {
    const count = days.filter(day => grades[day] === key).length
    return { key, name, count, share: `${(count / days.length * 100).toFixed(1)}%` }
  })
  return { grades, gradeRows }
}
