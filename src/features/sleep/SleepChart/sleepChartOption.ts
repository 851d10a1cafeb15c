/*
 * Turns a series of sleep values into the option of an echarts line or bar chart. Labels and
 * points belong together by their index, for the axis as for the tooltip. The values also decide
 * which seven slots the chart opens on. A reference band is laid over either kind of series.
 */
import type { BarSeriesOption, LineSeriesOption } from 'echarts/charts'
import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import type { Figure } from '@/domain/vitals/vitalSigns'
import { axisTooltip, barSeries, categoryAxis, lineSeries, plotted, sevenBarWindow, slidingWindow, valueAxis } from '@/components/charts/look'
import { colors } from '@/theme'

export interface SleepPoint {
  value?: Figure
  unit?: string
  /** Its grade. */
  status?: string | null
  statusColor?: string | null
  /** What the tooltip shows in place of a value that is itself a time. */
  displayTime?: string | null
}

export interface ReferenceBand {
  /**
   * The band appears only when `max` is greater than `min`; equal bounds draw nothing.
   */
  min: number
  max: number
}

export interface SleepChartProps {
  kind?: 'line' | 'bar'
  chartData?: { xData: string[], data: SleepPoint[] }
  /**
   * Without bounds the axis runs from 40 to 140.
   */
  yAxisMin?: number
  yAxisMax?: number
  /** Shaded, between two dashed lines. */
  referenceBand?: ReferenceBand
  yAxisLabelFormatter?: (value: number) => string
  yAxisTickCount?: number
}

/** The accent colour. Canvases of phones read no hexadecimal colour with an opacity. */
const FADED = 'rgba(37, 200, 208, 0.25)'
const BAND_FILL = 'rgba(22, 196, 149, 0.04)'
const BAND_EDGE = 'rgba(22, 196, 149, 0.4)'

/**
 * The gradient runs down each bar, from the full accent at its top to the faded one at its foot.
 * Only the two upper corners are rounded.
 */
function fadingBars(values: Figure[]): BarSeriesOption {
  const colorStops = [{ offset: 0, color: colors.accent.DEFAULT }, { offset: 1, color: FADED }]
  return {
    ...barSeries(values),
    barWidth: '50%',
    barMaxWidth: 8,
    itemStyle: { borderRadius: [4, 4, 0, 0], color: { type: 'linear', x: 0, y: 0, x2: 0, y2: 1, colorStops } },
  }
}

/**
 * An area is given as a pair of opposite edges, hence the nested list, while each line stands
 * alone. Both are silent, so that they don't react to the pointer.
 */
function bandOf({ min, max }: ReferenceBand) {
  return {
    markArea: { silent: true, itemStyle: { color: BAND_FILL }, data: [[{ yAxis: min }, { yAxis: max }]] } satisfies LineSeriesOption['markArea'],
    markLine: { silent: true, symbol: 'none', label: { show: false }, lineStyle: { type: 'dashed', color: BAND_EDGE, width: 1 }, data: [{ yAxis: min }, { yAxis: max }] } satisfies LineSeriesOption['markLine'],
  }
}

/**
 * The ticks include both ends, so there is one gap fewer than ticks. The defaults give (140 - 40)
 * / 4 = 25, with ticks at 40, 65, 90, 115 and 140.
 */
function axisOf({ yAxisMin = 40, yAxisMax = 140, yAxisTickCount = 5, yAxisLabelFormatter = value => String(Math.round(value)) }: SleepChartProps) {
  return valueAxis({ min: yAxisMin, max: yAxisMax, interval: (yAxisMax - yAxisMin) / (yAxisTickCount - 1) }, yAxisLabelFormatter)
}

/**
 * A slot without a point counts as an empty one. `displayTime` goes before the value, and an empty
 * one falls back to it. A gap yields an empty text, not a lone label.
 */
function tooltipText(label: string, point: SleepPoint = {}) {
  const value = point.displayTime || plotted(point.value)
  return value === null ? '' : `${value}${point.unit ?? ''}  ${point.status ?? ''}\n${label}`
}

export function sleepChartOption(props: SleepChartProps): ChartOption {
  const { kind = 'line', chartData: { xData, data } = { xData: [], data: [] }, referenceBand: band } = props
  const values = data.map(point => point.value)
  // `smooth` comes after the spread so that it overrules whatever `lineSeries` sets.
  const series = kind === 'line' ? { ...lineSeries(values, colors.accent.DEFAULT), smooth: false } : fadingBars(values)
  // When the band is missing or upside down, the spread in `series` gets undefined or false and
  // adds no keys.
  return {
    xAxis: categoryAxis(xData),
    yAxis: axisOf(props),
    series: { ...series, ...band && band.max > band.min && bandOf(band) } as LineSeriesOption | BarSeriesOption,
    tooltip: axisTooltip(index => tooltipText(xData[index], data[index])),
    dataZoom: slidingWindow(sevenBarWindow(values)),
  }
}
