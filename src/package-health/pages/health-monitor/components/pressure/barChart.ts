/*
 * Builds the options of a zoomable bar chart, with one bar for each label on the axis. As with the
 * HRV curve, one window feeds both the axis labels and the zoom. Colours and level names come with
 * the data; nothing is graded here.
 */
import type { ChartOption, ChartWindow } from '@/components/charts/ChartHost/echarts'
import { axisTooltip, valueAxis } from '@/components/charts/look'
import { insideZoom, isLabelled, labelledAxis, lastOf } from '../zoomedAxis'

export interface BarChartData {
  xData?: string[]
  /**
   * Matched to xData by index. A null value has no tooltip.
   */
  yData?: { value: number | null, status?: string, statusColor?: string }[]
  min?: number
  max?: number
  Yinterval?: number
  unit?: string
  tooltipPrefix?: string
  /** How many labels the axis shows when there is no room for all. */
  axisLabelCount?: number
}

const LEAST_VISIBLE = 7

export function barAxis({ xData = [], axisLabelCount = 5 }: BarChartData, window: ChartWindow) {
  // Positions count from the left edge of the window, so the choice of labels changes as the user
  // zooms or moves.
  return labelledAxis(xData, window, (label, position) => isLabelled(position, window, axisLabelCount) ? label : '')
}

export function barTooltip({ xData = [], yData = [], unit = '', tooltipPrefix = '均值：' }: BarChartData, index: number) {
  const { value = null, status } = yData[index] ?? {}
  // A value of 40 with status 正常 at label 03 gives "均值：40正常" and 03 on the next line. Zero is
  // shown like any other value.
  return value === null ? '' : `${tooltipPrefix}${value}${unit}${status ?? ''}\n${xData[index]}`
}

export function barChartOption(data: BarChartData): ChartOption {
  const { xData = [], yData = [], min = 0, max = 100, Yinterval = 25 } = data
  const window = lastOf(xData.length)
  return {
    grid: { right: 4 },
    xAxis: barAxis(data, window),
    yAxis: valueAxis({ min, max, interval: Yinterval }),
    dataZoom: insideZoom(window, LEAST_VISIBLE),
    tooltip: axisTooltip(index => barTooltip(data, index)),
    series: {
      type: 'bar',
      barMaxWidth: 16,
      data: yData.map(({ value, status, statusColor }) => ({ value, itemStyle: { color: statusColor, borderRadius: status === null ? 0 : [6, 6, 0, 0] } })),
    },
  }
}
