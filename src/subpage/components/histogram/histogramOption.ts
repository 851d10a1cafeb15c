/*
 * Builds the chart of a night's sleep: segments become blocks on a time axis, one row per sleep
 * level, with a tooltip giving clock times and level. The order of `rows` ties everything
 * together, since a row's index is at once its place on the axis, its colour and its legend entry.
 * Drawing and tooltip both look the segment up again by `dataIndex`, so the series data must keep
 * the order of `segments`.
 */
import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import type { SleepSegment } from '@/domain/sleep/sleepSegments'
import { categoryAxis } from '@/components/charts/look'
import { frameOf, SleepLevel, sleepLevelNames } from '@/domain/sleep/sleepSegments'
import { colors } from '@/theme'
import { formatDateByPattern } from '@/utils/DateUtils'

/** From the top down, as in every chart of a night. */
const rows = [
  { level: SleepLevel.Awake, color: colors.sleepStage.awake },
  { level: SleepLevel.Light, color: colors.sleepStage.light },
  { level: SleepLevel.Deep, color: colors.sleepStage.deep },
]

const names = rows.map(({ level }) => sleepLevelNames[level])
export const levelLegend = { texts: names, dots: rows.map(({ color }) => color) }

/**
 * Segment times are in seconds, the formatter takes milliseconds.
 */
export const clockOf = (seconds: number) => formatDateByPattern(seconds * 1000, 'HH:mm')

/** Each segment is a block in the row of its level. */
export function histogramOption(segments: SleepSegment[]): ChartOption {
  const { startTime, endTime } = frameOf(segments)
  // A level that has no row gives -1 from `findIndex`, which is raised to 0: it is drawn in the
  // top row, as awake.
  const rowOf = (level: SleepLevel) => Math.max(0, rows.findIndex(row => row.level === level))
  return {
    grid: { left: 40, right: 0, top: 12, bottom: 4, containLabel: false },
    xAxis: { type: 'value', min: startTime, max: endTime, show: false },
    yAxis: { ...categoryAxis(names), inverse: true, axisLine: { show: false }, axisTick: { show: false }, splitLine: { show: true } },
    tooltip: {
      trigger: 'item',
      // ECharts may pass one item or an array of them; `flat` makes both a list, and the first is
      // used.
      formatter(touched) {
        const [start, end, , name] = segments[[touched].flat()[0].dataIndex]
        return `${clockOf(start)}-${clockOf(end)} ${name}`
      },
    },
    series: [{
      type: 'custom',
      data: segments.map(([start, end, level]) => [start, end, rowOf(level)]),
      encode: { x: [0, 1], y: 2 },
      renderItem({ dataIndex }, { coord, size }) {
        const [start, end, level] = segments[dataIndex]
        const row = rowOf(level)
        // The size of one step along the category axis, which is the full height of a row.
        const height = (size!([0, 1]) as number[])[1]
        const [[left, middle], [right]] = [coord([start, row]), coord([end, row])]
        // On whole pixels, or a hairline shows between two blocks.
        const [x, y] = [left, middle - height / 2].map(Math.round)
        // Both edges are rounded before subtracting, not the width itself. A block from 10.4 to
        // 20.6 gets x 10 and width 11, ending at 21, just where the next one starts.
        return { type: 'rect', shape: { x, y, width: Math.round(right) - x, height: Math.round(middle + height / 2) - y }, style: { fill: rows[row].color } }
      },
    }],
  }
}
