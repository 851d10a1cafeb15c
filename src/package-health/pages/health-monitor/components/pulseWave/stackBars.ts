import type { BarSeriesOption } from 'echarts/charts'
import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import { axisTooltip, barSeries, categoryAxis, sevenBarWindow, slidingWindow, valueAxis } from '@/components/charts/look'

interface StackLayer {
  name: string
  color: string
  /** One for each slot. */
  data: number[]
}

export interface StackBarChartData {
  xData: string[]
  /** From the foot of each bar upwards. */
  stackLayers?: StackLayer[]
  /** Single bars. They count only without layers. */
  yData?: number[]
  min?: number
  max?: number
  interval?: number
  unit?: string
  /** The grade of a single bar. */
  statusText?: string | ((value: number) => string)
}

const BAR_WIDTH = 8
/** Where the axis of stacked bars ends, though a bar may go on. */
const OPEN_END = 8

const sumAt = (layers: StackLayer[], slot: number) => layers.reduce((sum, { data }) => sum + (data[slot] ?? 0), 0)

function stackedBars({ xData, unit = '' }: StackBarChartData, layers: StackLayer[]) {
  return {
    totals: xData.map((_, slot) => sumAt(layers, slot)),
    axisLabel: (value: number) => value >= OPEN_END ? `≥${OPEN_END}` : String(Math.round(value)),
    series: layers.map(({ name, color, data }): BarSeriesOption => ({ type: 'bar', stack: 'slot', name, color, data, barMaxWidth: BAR_WIDTH })),
    tooltipAt(slot: number, dots: string[]) {
      const total = sumAt(layers, slot)
      const parts = layers.flatMap(({ name, data }, layer) => data[slot] > 0 ? [`${dots[layer]}${name}: ${data[slot]}${unit}`] : [])
      return total ? [` ${total}${unit}测量`, ...parts].join('\n') : ''
    },
  }
}

function singleBars({ xData, yData = [], unit = '', statusText = '' }: StackBarChartData) {
  return {
    totals: yData,
    axisLabel: undefined,
    series: [{ ...barSeries(yData), barMaxWidth: BAR_WIDTH }],
    tooltipAt(slot: number) {
      const value = yData[slot]
      return Number.isFinite(value) ? `${value}${unit}\n${xData[slot]}  ${typeof statusText === 'string' ? statusText : statusText(value)}` : ''
    },
  }
}

export function stackBarOption(data: StackBarChartData): ChartOption {
  const { xData, stackLayers, min, max, interval } = data
  const { totals, axisLabel, series, tooltipAt } = stackLayers?.length ? stackedBars(data, stackLayers) : singleBars(data)
  return {
    xAxis: categoryAxis(xData),
    yAxis: valueAxis({ min, max, interval }, axisLabel),
    series,
    tooltip: axisTooltip(tooltipAt),
    dataZoom: slidingWindow(sevenBarWindow(totals)),
  }
}
