/*
 * Sums up the nights of a period as one mean night with grades, and adds a trend of scores. Each
 * night is first joined with its own figures; the means are taken over nights, and the grades are
 * then given to those means. The trend follows the blocks of the period, so it has a point even
 * where no night was recorded.
 */
import type { Person } from '../data/people'
import type { ReportDay, ReportPeriod } from './reportDays'
import type { SleepPeriodSummary } from '@/domain/sleep/sleepAnswers'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { nightsOf } from '../data/readings'
import { clockText, DAY, timeOn } from '../data/readings/calendar'
import { figuresOf, graded, gradeOn, inHours, sleepScalesOf } from '../sleep/nightAnalysis'
import { mean } from '../vitals/monitorPeriods'
import { blocksOf, spanOf } from './reportDays'

const rounded = (value: number, decimals = 0) => Number(value.toFixed(decimals))

/** Bedtimes lie on both sides of midnight, so they are compared by how long after noon they are. */
function meanBedtime(starts: number[]) {
  // Bedtimes of 23:00 and 01:00 are 11 and 13 hours after noon; their mean of 12 gives 00:00,
  // where averaging the clock times would give midday.
  const sinceNoon = mean(starts.map(start => (start - timeOn(0, 12)) % DAY))
  return clockText(timeOn(0, 12) + sinceNoon).slice(-5)
}

/** The mean night; null when the watch recorded none. */
export function sleepPeriodOf(person: Person, days: ReportDay[], period: ReportPeriod): SleepPeriodSummary | null {
  const nights = nightsOf(person, ...spanOf(days)).map(night => ({ ...night, ...figuresOf(person, night) }))
  if (!nights.length)
    return null

  const scales = sleepScalesOf(person)
  const meanOf = (name: 'score' | 'deep' | keyof typeof scales) => mean(nights.map(night => night[name]))
  const gradeOf = (name: keyof typeof scales) => gradeOn(scales[name], meanOf(name))
  // Where to cut the date: from 5 on, "2026-06-13" becomes "06-13".
  const pattern = Number(period.dateType) === ReportInfoType.Year ? 0 : 5
  return {
    score: rounded(meanOf('score')),
    totalDurationHour: inHours(meanOf('asleep')),
    ...graded('totalDuration', gradeOf('asleep')),
    deepSleepHour: inHours(meanOf('deep')),
    deepSleepRatio: rounded(meanOf('deepShare')),
    ...graded('deepSleep', gradeOf('deepShare')),
    soberSleepCount: rounded(meanOf('awakenings'), 1),
    ...graded('soberSleep', gradeOf('awakenings')),
    sleepStartTime: meanBedtime(nights.map(({ start }) => start)),
    trendList: blocksOf(days, period).map(({ date, rows }) => {
      // A night belongs to the block in which it ends, with both limits included.
      const scores = nights.filter(({ end }) => rows[0].from <= end && end <= rows.at(-1)!.to).map(({ score }) => score)
      // A month's label is formatted by the app, a day's shown as it comes.
      return { time: date.slice(pattern), score: scores.length ? rounded(mean(scores)) : null }
    }),
  }
}
