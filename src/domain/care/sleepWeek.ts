// A week's sleep against that of the week before.
import type { SleepTotals, SleepWeekReport } from './sleepReport'
import { getWeekBounds, toDateText, today } from '@/utils/DateUtils'

/** Its Monday and its Sunday. */
export function currentSleepWeek() {
  const { startOfWeek, endOfWeek } = getWeekBounds(today.value)
  return { date: toDateText(startOfWeek), endDate: toDateText(endOfWeek) }
}

/** A loss too small to show reads "0.0", not "-0.0". */
const oneDecimal = (value: number) => Number(value.toFixed(1)).toFixed(1)

export const hoursText = (seconds: number) => oneDecimal(seconds / 3600)

function stageShare(stage: 'deepTime' | 'lightTime', week: SleepTotals, before: SleepTotals) {
  const [share, shareBefore] = [week, before].map(totals => Number(totals.totalSleepTime) ? (totals[stage] ?? 0) / totals.totalSleepTime! * 100 : 0)
  return {
    share: share ? oneDecimal(share) : '0',
    // A week without sleep has lost a plain number: -25, not -25.0.
    change: Number(week.totalSleepTime) ? oneDecimal(share - shareBefore) : `${-Number(oneDecimal(shareBefore))}`,
  }
}

/** In hours and per cent. Whatever is missing counts as 0. */
export function compareSleepWeeks(week: SleepWeekReport) {
  const before = week.previonusWeek ?? {}
  const total = week.totalSleepTime ?? 0
  return {
    total: hoursText(total),
    change: hoursText(total - (before.totalSleepTime ?? 0)),
    deep: stageShare('deepTime', week, before),
    light: stageShare('lightTime', week, before),
  }
}

export type SleepWeekComparison = ReturnType<typeof compareSleepWeeks>
