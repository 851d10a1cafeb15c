import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import type { SleepSegment } from '@/domain/sleep/sleepSegments'
import { valueAxis } from '@/components/charts/look'
import { frameOf, SleepLevel, sleepLevelNames } from '@/domain/sleep/sleepSegments'
import { colors } from '@/theme'
import { formatDateByPattern } from '@/utils/DateUtils'

export const levelColors: Record<SleepLevel, string> = { [SleepLevel.Awake]: colors.sleep.awake, [SleepLevel.Light]: colors.sleep.light, [SleepLevel.Deep]: colors.sleep.deep }

export const clockOf = (seconds: number) => formatDateByPattern(seconds * 1000, 'HH:mm')

/** Each segment is a block as high as its level. */
export function histogramOption(segments: SleepSegment[]): ChartOption {
  const { startTime, endTime } = frameOf(segments)
  return {
    grid: { left: 40, right: 0, top: 12, bottom: 4, containLabel: false },
    xAxis: { type: 'value', min: startTime, max: endTime, show: false },
    yAxis: {
      ...valueAxis({ min: 0, max: SleepLevel.Deep, interval: 1 }, level => sleepLevelNames[level as SleepLevel] ?? ''),
      axisLine: { show: false },
      splitLine: { show: false },
    },
    tooltip: {
      trigger: 'item',
      formatter(touched) {
        const [start, end, , name] = segments[[touched].flat()[0].dataIndex]
        return `${clockOf(start)}-${clockOf(end)} ${name}`
      },
    },
    series: [{
      type: 'custom',
      data: segments.map(([start, end, level]) => [start, end, level]),
      encode: { x: [0, 1], y: 2 },
      renderItem({ dataIndex }, { coord }) {
        const [start, end, level] = segments[dataIndex]
        // On whole pixels, or a hairline shows between two blocks.
        const [[left, top], [right, bottom]] = [coord([start, level]), coord([end, 0])].map(point => point.map(Math.round))
        return { type: 'rect', shape: { x: left, y: top, width: right - left, height: bottom - top }, style: { fill: levelColors[level] ?? colors.sleep.awake } }
      },
    }],
  }
}
