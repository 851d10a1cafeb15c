/*
 * Summarises the nights of a week or month and compares them with the period before.
 * `sleepTrendOf` fetches the nights of both spans, reduces each to means with `meansOf`, and
 * reports the differences as text. For the current span `entryOf` also grades each night, and the
 * results are laid out on an axis of days that ends today at the latest.
 */
import type { Person } from '../data/people'
import type { Night } from '../data/readings'
import type { SleepTrendNight, SleepTrendStats } from '@/domain/sleep/sleepAnswers'
import dayjs from 'dayjs'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { nightsOf } from '../data/readings'
import { clockText, DAY } from '../data/readings/calendar'
import { mean, spanOfPeriod } from '../vitals/monitorPeriods'
import { clockTimesOf, figuresOf, graded, gradeOn, inHours, metricsOf, sleepScalesOf } from './nightAnalysis'

type Span = [from: number, to: number]

/**
 * Month and day, such as "06-17". The axis and the entries must both use this form, as they are
 * matched by it.
 */
const dateOf = (time: number) => clockText(time).slice(5, 10)

/** Hours, counted on past midnight. */
const bedtimeScale = { range: [20, 23.5], low: '偏早', high: '偏晚' } as const
/**
 * Rising is measured in plain hours from midnight, without the shift that bedtimes need.
 */
const risingScale = { range: [5, 8], low: '偏早', high: '偏晚' } as const
/**
 * 06:45 becomes 6.75.
 */
const hourOf = (time: number) => Number(clockText(time).slice(11, 13)) + Number(clockText(time).slice(14)) / 60

/**
 * The bedtime is shifted into 12 to 36 before it is graded. 23:15 stays 23.25, while 00:30 becomes
 * 24.5 and counts as 偏晚; as plain 0.5 it would be 偏早. Deep sleep is shown in hours but graded by
 * its share of the night.
 */
function entryOf(person: Person, night: Night): SleepTrendNight {
  const scales = sleepScalesOf(person)
  const figures = figuresOf(person, night)
  const gradeOf = (name: keyof typeof scales) => gradeOn(scales[name], figures[name])
  const [awakenings, awake] = [gradeOf('awakenings'), gradeOf('awake')]
  return {
    sleepDate: dateOf(night.end),
    ...clockTimesOf(night),
    ...graded('sleepStart', gradeOn(bedtimeScale, (hourOf(night.start) + 12) % 24 + 12)),
    ...graded('sleepEnd', gradeOn(risingScale, hourOf(night.end))),
    sleepTimeHour: inHours(figures.asleep),
    ...graded('sleepTime', gradeOf('asleep')),
    ...metricsOf(night).includes('sleep') && { sleepDuration: inHours(figures.fallingAsleep), ...graded('sleepDuration', gradeOf('fallingAsleep')) },
    deepSleepHour: inHours(figures.deep),
    ...graded('deepSleep', gradeOf('deepShare')),
    awakeCount: figures.awakenings,
    awakeCountStatus: awakenings.status,
    sleepAwakeStatusColor: awakenings.color,
    awakeDurationHour: inHours(figures.awake),
    awakeDurationStatus: awake.status,
    sleepAwakeDurationStatusColor: awake.color,
  }
}

function meansOf(person: Person, nights: Night[]) {
  // `figuresOf` gives a time to fall asleep for each night, measured or not. `timed` marks those
  // with the `sleep` metric, and the others stay out of that mean.
  const rows = nights.map(night => ({ ...figuresOf(person, night), timed: metricsOf(night).includes('sleep') }))
  const timed = rows.filter(row => row.timed)
  // No values give null, which is kept apart from a mean of 0. Awakenings keep one decimal: 1, 2
  // and 2 average 1.7.
  const average = (values: number[], decimals = 0) => values.length ? Number(mean(values).toFixed(decimals)) : null
  return {
    avgSleepTime: average(rows.map(row => row.asleep)),
    avgFallAsleepDuration: average(timed.map(row => row.fallingAsleep)),
    avgDeepSleepDuration: average(rows.map(row => row.deep)),
    avgAwakeCount: average(rows.map(row => row.awakenings), 1),
    avgAwakeDuration: average(rows.map(row => row.awake)),
  }
}

/**
 * An empty text means that one side is missing, "0" that nothing changed. Rounding removes the
 * noise of floating point, so 1.7 against 1.4 gives "0.3".
 */
const changeOf = (now: number | null, before: number | null) => now === null || before === null ? '' : String(Number((now - before).toFixed(1)))
/**
 * The bounds are joined by a comma: 420 and 480 minutes with a unit of 60 give "7,8".
 */
const rangeText = ({ range }: { range: readonly number[] }, unit = 1) => range.map(bound => bound / unit).join()

/** Of a week (`startTime` and `endTime` are its days) or a month (`startTime` is "2026-06"). */
export function sleepTrendOf(person: Person, dateType: PeriodType, startTime: string, endTime: string): SleepTrendStats | null {
  const isWeek = dateType === PeriodType.Week
  const before = dayjs(startTime).subtract(1, isWeek ? 'week' : 'month')
  // The axis is cut at the present moment. On a Wednesday afternoon a week that began on Monday
  // has lasted about 2.6 days, which rounds up to 3 entries.
  const span = spanOfPeriod({ type: dateType, date: startTime, endDate: endTime })
  // Ends on the day before `startTime`, so the two spans don't overlap. The week from 2026-06-15
  // is compared with 06-08 to 06-14, the month 2026-06 with 2026-05.
  const spanBefore = spanOfPeriod({ type: dateType, date: before.format(isWeek ? 'YYYY-MM-DD' : 'YYYY-MM'), endDate: dayjs(startTime).subtract(1, 'day').format('YYYY-MM-DD') })
  const nightsIn = ([from, to]: Span) => nightsOf(person, from, to)
  const nights = nightsIn(span)
  if (!nights.length)
    return null

  // The former span may hold no nights. Its means are then null and the differences empty.
  const [means, former] = [meansOf(person, nights), meansOf(person, nightsIn(spanBefore))]
  const scales = sleepScalesOf(person)
  // A day without a night keeps its place on the axis.
  const days = Array.from({ length: Math.ceil((Math.min(span[1], Date.now()) - span[0]) / DAY) }, (_, day) => dateOf(span[0] + day * DAY))
  // If two nights end on the same day, the later one in the list replaces the other. The means
  // still count both.
  const entries = new Map(nights.map(night => [dateOf(night.end), entryOf(person, night)]))
  return {
    ...means,
    avgSleepTimeDiff: changeOf(means.avgSleepTime, former.avgSleepTime),
    avgFallAsleepDurationDiff: changeOf(means.avgFallAsleepDuration, former.avgFallAsleepDuration),
    avgDeepSleepDurationDiff: changeOf(means.avgDeepSleepDuration, former.avgDeepSleepDuration),
    avgAwakeCountDiff: changeOf(means.avgAwakeCount, former.avgAwakeCount),
    avgAwakeDurationDiff: changeOf(means.avgAwakeDuration, former.avgAwakeDuration),
    avgSleepTimeRefValue: rangeText(scales.asleep, 60),
    timeToFallAsleepRefValue: rangeText(scales.fallingAsleep),
    avgAwakeCountRefValue: rangeText(scales.awakenings),
    soberSleepTotalRefValue: rangeText(scales.awake),
    sleepAdvancedMetrics: means.avgFallAsleepDuration === null ? [] : ['sleep'],
    list: days.map(sleepDate => entries.get(sleepDate) ?? { sleepDate }),
  }
}
