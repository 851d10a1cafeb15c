import type { PeriodDetail } from '../useDateTimeChoose'
import type { BarChartData } from './barChart'
import type { PeriodKind } from '@/components/pickers/periodKinds'
import type { MonitorExplainSection } from '@/domain/vitals/monitorExplain'
import type { PressureLevelBand, PressurePoint, PressureQueryData } from '@/domain/vitals/pressure'
import type { Figure } from '@/domain/vitals/vitalSigns'
import { plotted } from '@/components/charts/look'
import { bandOfLevel, bandOfPressure, isValidPressure, pressureBands } from '@/domain/vitals/pressure'
import { colors } from '@/theme'
import { formatDateTime, toDateText } from '@/utils/DateUtils'
import { imgUrl } from '@/utils/envConfig'

interface SummaryItem {
  label: string
  picture?: string
  value?: number | string
  /** A level after the value, or words in its place. */
  text?: string
  color?: string
  isSmall?: boolean
}

export interface LevelShare {
  desc: string
  range: string
  color: string
  count: number | '--'
  ratio: number | string
}

const AXES: Record<PeriodKind, { pattern: string, axisLabelCount: number }> = {
  day: { pattern: 'HH:mm', axisLabelCount: 5 },
  week: { pattern: 'MM-DD', axisLabelCount: 7 },
  month: { pattern: 'DD', axisLabelCount: 5 },
  year: { pattern: 'MM', axisLabelCount: 12 },
}
const CHANGE_LABELS = { week: '较上周', month: '较上月', year: '较去年' }
const CHANGE_ARROWS: Record<number, string> = { 1: 'up', 3: 'down' }

const shown = (figure: Figure) => isValidPressure(figure) ? Number(figure) : '--'
const colorOf = (band?: PressureLevelBand) => band ? colors[band.tone] : { DEFAULT: colors.chart.unknown, deep: colors.ink.soft }

function latestItem({ ts, pressure, level, levelDesc }: PressurePoint): SummaryItem {
  const time = ts && formatDateTime(ts, 'HH:mm')
  const band = bandOfPressure(pressure)
  return {
    label: time ? `最新值（${time}）` : '最新值',
    value: shown(pressure),
    text: levelDesc || band?.label || '--',
    color: colorOf(level === undefined || level === null ? band : bandOfLevel(level)).deep,
  }
}

function changeItem(label: string, compare: NonNullable<PressureQueryData['compare']>): SummaryItem {
  const code = Number(compare.compareStatusCode)
  if (code in CHANGE_ARROWS) {
    const change = Math.abs(Number(compare.currentAverage) - Number(compare.previousAverage))
    return { label, picture: `${imgUrl}/WeChat/images/icon_compare_${CHANGE_ARROWS[code]}_new.png`, value: Number.isNaN(change) ? '--' : change.toFixed(1) }
  }
  const isUnknown = code === 4 || Number.isNaN(code)
  return { label, text: compare.compareStatus || '--', color: isUnknown ? colors.ink.soft : undefined, isSmall: isUnknown || code === 2 }
}

function summaryOf(answer: PressureQueryData, { type, startDate }: PeriodDetail): SummaryItem[] {
  const average = { label: '压力均值', value: shown(answer.averageValue), text: answer.averageLevelDesc || '--', color: colorOf(bandOfLevel(answer.averageLevel)).deep }
  if (type !== 'day')
    return [average, changeItem(CHANGE_LABELS[type], answer.compare ?? {})]
  return startDate === toDateText(new Date()) ? [average, latestItem(answer.latest ?? {})] : [average]
}

/** What stands under the period's name; nothing when the period has no entries. */
export function describeTrend(answer: PressureQueryData, period: PeriodDetail) {
  const entries = period.type === 'day'
    ? answer.points?.map(point => ({ ...point, time: point.ts, value: point.pressure }))
    : answer.series?.map(slot => ({ ...slot, time: slot.period, value: slot.average }))
  if (!entries?.length)
    return undefined

  const { pattern, axisLabelCount } = AXES[period.type]
  const chart: BarChartData = {
    xData: entries.map(({ time }) => formatDateTime(time, pattern)),
    yData: entries.map(({ value, level, levelDesc }) => ({ value: plotted(value), status: levelDesc, statusColor: colorOf(bandOfLevel(level)).DEFAULT })),
    axisLabelCount,
  }
  // Null is a gap in a chart that is still drawn.
  const isDrawable = entries.some(({ value }) => !Number.isNaN(Number(value)))
  return { summary: summaryOf(answer, period), chart: isDrawable ? chart : undefined }
}

export function describeStatistics(statistics: PressureQueryData['statistics']) {
  const isMeasured = isValidPressure(statistics?.maxPressure)
  return {
    extremes: [
      { label: '最高压力值', value: shown(statistics?.maxPressure) },
      { label: '最低压力值', value: isMeasured ? shown(statistics?.minPressure) : '--' },
    ],
    shares: pressureBands.map((band): LevelShare => {
      const stats = statistics?.levelStats?.find(({ level }) => Number(level) === band.level)
      return {
        desc: stats?.desc ?? band.label,
        range: `${stats?.min ?? band.min}-${stats?.max ?? band.max}`,
        color: colorOf(band).DEFAULT,
        count: isMeasured ? Number(stats?.count) || 0 : '--',
        ratio: isMeasured ? stats?.ratio ?? '0.0' : '--',
      }
    }),
  }
}

export const aboutPressure: MonitorExplainSection[] = [
  { title: '1. 关于压力', type: 'text', content: '这里的压力指身体和精神的紧张程度，不是血压。数值越高，表示越紧张。短时间升高是正常反应；如果长期偏高，请注意休息，放松心情。' },
  { title: '2. 压力检测原理', type: 'text', content: '人紧张时，心跳间隔的变化（心率变异性）会变小。手表测量心率变异性，并结合活动情况排除运动的影响，估算出压力值。' },
  { title: '3. 压力等级区间', type: 'list', content: pressureBands.map(({ label, min, max }) => `${label}: ${min}~${max}`) },
  { title: '4. 常见问题解释', type: 'text', content: '为什么有些时段没有压力值？压力只在身体安静时测量。走动、运动或手表没有戴好时不会记录，安静下来后会自动恢复。' },
]
