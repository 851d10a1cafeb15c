// How health went over a period, as strips of coloured blocks and as numbers of days.
import dayjs from 'dayjs'
import { formatDateByPattern } from '@/utils/DateUtils'
import { HealthStatusCode, STATUS_TREND_COLORS } from './healthStatus'

/** One day, or one month of a year, as the back end sends it. */
export interface StatusTrendPoint {
  createTime?: string
  date?: string
  healthyId?: number
  result?: number | null
  userId?: number
}

export interface StatusTrendEntry extends StatusTrendPoint {
  /** The label under the block. */
  dateTime: string
  /** None where the palette has no colour for the code. */
  color?: string
}

export interface StatusTotalRow {
  days: number
  name: string
  /** The style of the row's dot. */
  colorStyle: string
}

interface StatusPalette {
  /** From `Modelling` on. */
  trend: string[]
  /** An organ's colours by its status, 0 to 4. */
  organ: string[]
}

const ORGAN_STATUS_COLORS = ['#C8C9CC', '#16C495', '#F8B648', '#FC7867', '#C8C9CC']

/** The reports come in two generations, each with its colours. */
export const newReportPalette: StatusPalette = {
  trend: STATUS_TREND_COLORS,
  organ: ORGAN_STATUS_COLORS,
}
export const olderReportPalette: StatusPalette = {
  trend: ['#718EFF', '#B7B7B8', '#3AD9BD', '#FCB96D', '#F76242'],
  organ: ['#B7B7B8', '#3AD9BD', '#FCB96D', '#F76242', '#B7B7B8'],
}

/** A date library's "Invalid Date" is no label. */
function labelOf(time: string | undefined, pattern: string) {
  const label = time ? formatDateByPattern(time, pattern) : ''
  return /\d/.test(label) ? label : ''
}

export function trendEntryOf({ createTime, date, healthyId, result, userId }: StatusTrendPoint, pattern: string, color?: string): StatusTrendEntry {
  return { createTime, dateTime: labelOf(createTime, pattern), date, healthyId, result, userId, color }
}

const TOTAL_ROWS: [code: HealthStatusCode, name: string][] = [
  [HealthStatusCode.Healthy, '健康'],
  [HealthStatusCode.SubHealthy, '亚健康'],
  [HealthStatusCode.Ill, '疾病'],
  [HealthStatusCode.TooLittleData, '数据不足'],
  [HealthStatusCode.Modelling, '建模中'],
]

/** Always five rows, whatever `daysOf` knows. */
export function statusTotalRows(daysOf: (code: HealthStatusCode) => number | null | undefined, { trend }: StatusPalette): StatusTotalRow[] {
  return TOTAL_ROWS.map(([code, name]) => ({ days: Number(daysOf(code)) || 0, name, colorStyle: `background:${trend[code + 1]}` }))
}

/** How many blocks a strip holds decides how they are labelled: each by itself, or only dates along the axis. */
export type TrendLayout = 'week' | 'month' | 'year'

export function trendLayoutOf(reportType: number, blocks: number): TrendLayout {
  return reportType === 4 ? 'year' : reportType === 3 || (reportType === 2 && blocks > 7) ? 'month' : 'week'
}

/** The day of a block; a label alone is read as month and day of this year. */
function dayOf({ createTime, date, dateTime }: StatusTrendEntry) {
  const [month, day] = dateTime.split('-')
  const time = createTime || date || (month && `${dayjs().year()}-${month}-${day || '01'}`)
  return dayjs(time || Number.NaN).startOf('day')
}

/** The first day, every tenth after it and the last, as "MM-DD". None when a date can't be read. */
export function axisDatesOf(entries: StatusTrendEntry[]) {
  if (!entries.length)
    return []
  const [first, last] = [entries[0], entries[entries.length - 1]].map(dayOf)
  if (!first.isValid() || !last.isValid() || first.isAfter(last))
    return []
  const days = [first]
  for (let day = first.add(10, 'day'); day.isBefore(last); day = day.add(10, 'day'))
    days.push(day)
  const labels = [...days, last].map(day => day.format('MM-DD'))
  return labels.filter((label, index) => label !== labels[index - 1])
}
