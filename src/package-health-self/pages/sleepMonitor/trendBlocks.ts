/*
 * Turns the sleep figures of a period into the sections of a trend page, with their means, charts
 * and legends. The table of rows holds what differs between the figures; `trendSectionsOf` runs
 * each shown row through `blockOf`, which asks `meanOf` and `rangeOf` for the parts beside the
 * chart. Times of day become minutes since midnight, so that they can be plotted like the other
 * figures. Nothing is kept between calls.
 */
import type { SleepTrendNight, SleepTrendStats } from '@/domain/sleep/sleepAnswers'
import type { SleepChartProps, SleepPoint } from '@/features/sleep/SleepChart/sleepChartOption'
import { numberOrZero, splitMinutes } from '@/utils/numbers'

type Figure = number | string | null | undefined
type Field<Ending extends string> = Extract<keyof SleepTrendStats, `${string}${Ending}`>

/** A figure of the nights, with its mean and its chart. Those of one section follow each other. */
interface TrendRow {
  section: string
  /** Where the section has several figures. */
  heading?: string
  kind?: 'bar'
  /** Of the values. Clock times have none. */
  unit?: string
  pointOf: (night: SleepTrendNight) => SleepPoint
  /** The upper end moves up to the highest value. */
  axis: [min: number, max: number, ticks: number]
  /** Its change since the period before is the field that ends in "Diff". */
  mean?: [label: string, field: 'avgSleepTime' | 'avgFallAsleepDuration' | 'avgDeepSleepDuration' | 'avgAwakeCount' | 'avgAwakeDuration']
  /** What the legend calls the values beside their normal range. */
  range?: [name: string, field: Field<'RefValue'>]
}

const DAY = 24 * 60
/** Whoever falls asleep later belongs to this evening, also after midnight. */
const EVENING = 18 * 60

/** Nothing for what is missing or 0. */
export const toPositiveValue = (figure: Figure) => numberOrZero(figure) || null
/**
 * Also nothing for what rounds to 0: 0.25 hours give 15, while 0.005 hours are 0.3 minutes and
 * give null.
 */
const hoursToMinutes = (figure: Figure) => Math.round(60 * numberOrZero(figure)) || null

/** Nothing for what is no time of day. */
export function parseClockMinutes(clock?: string | null) {
  // Without a match the empty array leaves both parts undefined. "7:05" matches, "07:05:00" does
  // not.
  const [, hours, minutes] = /^(\d{1,2}):(\d{2})$/.exec(clock ?? '') ?? []
  // `hours` is still text here, so "00" passes the check and midnight gives 0, not null. "24:00"
  // and "12:60" give null.
  return hours && Number(hours) < 24 && Number(minutes) < 60 ? 60 * Number(hours) + Number(minutes) : null
}

/**
 * Keeps bedtimes in order on the axis: 23:30 stays 1410, while 00:30 becomes 30 + 1440 = 1470 and
 * stands above it. Exactly 18:00 is not moved.
 */
export const shiftAfterMidnight = (minutes: number | null) => minutes !== null && minutes < EVENING ? minutes + DAY : minutes

export function formatClockMinutes(value: number) {
  // Undoes the shift past midnight: 1470 gives 30 and so "00:30". The day added before the second
  // remainder brings negative values into range too, as -30 to 1410.
  const [hours, minutes] = splitMinutes((Math.round(value) % DAY + DAY) % DAY)
  return [hours, minutes].map(part => String(part).padStart(2, '0')).join(':')
}

/**
 * The order here is the order of the sections and of the blocks within them.
 */
const rows: TrendRow[] = [
  {
    section: '有效睡眠时长',
    unit: '小时',
    pointOf: night => ({ value: toPositiveValue(night.sleepTimeHour), status: night.sleepTimeStatus, statusColor: night.sleepTimeStatusColor }),
    axis: [0, 10, 6],
    mean: ['日均有效睡眠时长', 'avgSleepTime'],
    range: ['睡眠时长', 'avgSleepTimeRefValue'],
  },
  {
    section: '规律性分析',
    heading: '入睡时间',
    // `displayTime` keeps the clock text, since the plotted value may lie beyond 24 hours: this
    // axis runs from 20:00 to 02:00, written as 26 hours.
    pointOf: night => ({
      value: shiftAfterMidnight(parseClockMinutes(night.sleepStartTime)),
      displayTime: night.sleepStartTime,
      status: night.sleepStartStatus,
      statusColor: night.sleepStartStatusColor,
    }),
    axis: [20 * 60, 26 * 60, 4],
  },
  {
    section: '规律性分析',
    heading: '起床时间',
    pointOf: night => ({ value: parseClockMinutes(night.sleepEndTime), displayTime: night.sleepEndTime, status: night.sleepEndStatus, statusColor: night.sleepEndStatusColor }),
    axis: [4 * 60, 10 * 60, 4],
  },
  {
    section: '入睡时长',
    unit: '分钟',
    // The night's figure is in hours and the axis in minutes, so 0.5 is drawn at 30.
    pointOf: night => ({ value: hoursToMinutes(night.sleepDuration), status: night.sleepDurationStatus, statusColor: night.sleepDurationStatusColor }),
    axis: [0, 100, 6],
    mean: ['日均入睡时长', 'avgFallAsleepDuration'],
    range: ['入睡时长', 'timeToFallAsleepRefValue'],
  },
  {
    section: '深睡时长',
    unit: '分钟',
    pointOf: night => ({ value: hoursToMinutes(night.deepSleepHour), status: night.deepSleepStatus, statusColor: night.deepSleepStatusColor }),
    axis: [0, 150, 6],
    mean: ['日均深睡时长', 'avgDeepSleepDuration'],
  },
  {
    section: '睡眠碎片化分析',
    heading: '清醒次数',
    kind: 'bar',
    unit: '次',
    pointOf: night => ({ value: toPositiveValue(night.awakeCount), status: night.awakeCountStatus, statusColor: night.sleepAwakeStatusColor }),
    axis: [0, 6, 7],
    mean: ['日均清醒次数', 'avgAwakeCount'],
    range: ['清醒次数', 'avgAwakeCountRefValue'],
  },
  {
    section: '睡眠碎片化分析',
    heading: '清醒时长',
    kind: 'bar',
    unit: '分钟',
    pointOf: night => ({ value: hoursToMinutes(night.awakeDurationHour), status: night.awakeDurationStatus, statusColor: night.sleepAwakeDurationStatusColor }),
    axis: [0, 60, 6],
    mean: ['日均清醒时长', 'avgAwakeDuration'],
    range: ['清醒时长', 'soberSleepTotalRefValue'],
  },
]

function meanOf({ mean, unit }: TrendRow, stats: SleepTrendStats) {
  if (!mean)
    return
  const [label, field] = mean
  const figure = stats[field] ?? '--'
  // A missing mean is "--", which gives NaN here and is then shown as it stands. Other means count
  // as minutes, also where the chart is in hours: 443 becomes 7 小时 and 23 分钟. Counts of times skip
  // this split.
  const [hours, minutes] = splitMinutes(Math.round(Number(figure)))
  return {
    label,
    parts: unit === '次' || Number.isNaN(hours) ? [{ value: figure, unit }] : [{ value: hours, unit: '小时' }, { value: minutes, unit: '分钟' }],
    change: stats[`${field}Diff`],
    unit: unit === '次' ? unit : '分钟',
  }
}

/** Its ends arrive as "6,8". */
function rangeOf({ range, unit }: TrendRow, stats: SleepTrendStats) {
  const [min, max] = (range && stats[range[1]])?.split(',').map(Number) ?? []
  // Only the upper end is tested, so a row without a range, or a text with a single number, gets
  // no band. "6,8" reads "6 - 8" in hours; with other units the legend names the upper end alone,
  // though the band has both.
  return Number.isFinite(max) ? { band: { min, max }, legend: [range![0], unit === '小时' ? `参考区间 ${min} - ${max}` : `参考区间 <= ${max}`] } : undefined
}

function blockOf(row: TrendRow, stats: SleepTrendStats) {
  const { kind, unit, axis: [yAxisMin, top, yAxisTickCount], pointOf } = row
  const nights = stats.list ?? []
  // A null value counts as 0 in the maximum below, so a night without a figure does not move the
  // axis. With an upper end of 100, a night of 130 raises it to 130.
  const data = nights.map(night => ({ ...pointOf(night), unit }))
  const range = rangeOf(row, stats)
  const chart: SleepChartProps = {
    kind,
    chartData: { xData: nights.map(night => night.sleepDate.replace('-', '/')), data },
    yAxisMin,
    yAxisMax: Math.max(top, ...data.map(point => Number(point.value))),
    yAxisTickCount,
    yAxisLabelFormatter: unit ? undefined : formatClockMinutes,
    referenceBand: range?.band,
  }
  return { heading: row.heading, mean: meanOf(row, stats), chart, yAxisName: unit && `单位：${unit}`, legend: range?.legend }
}

export type TrendBlock = ReturnType<typeof blockOf>

/** How long falling asleep took is left out where it was never measured. */
export function trendSectionsOf(stats: SleepTrendStats) {
  const shown = rows.filter(({ section }) => section !== '入睡时长' || stats.sleepAdvancedMetrics?.includes('sleep'))
  // The set keeps the order of first appearance, so the two rows of 规律性分析 become one section with
  // two blocks.
  return [...new Set(shown.map(row => row.section))].map(title => ({ title, blocks: shown.filter(row => row.section === title).map(row => blockOf(row, stats)) }))
}
