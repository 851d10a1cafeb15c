import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import { axisTooltip, barSeries, categoryAxis, lineSeries, openingWindow, slidingWindow, valueAxis } from '@/components/charts/look'
import { colors } from '@/theme'

export enum BarChartDataType {
  Other = 1,
  Turns,
  /** The candles first, then the line of their averages. */
  Ranges,
  HoursInBed,
  /** Stacked, from the bottom up. */
  StageHours,
}

/** The text "0.0" is a value, the number 0 is none. */
type Value = number | string | null

/** Low, high, low, high: a candlestick's opening, closing, lowest and highest value. */
type Candle = [Value, Value, Value, Value]

type Series = { name?: string, color: string } & (
  | { type: 'bar' | 'line', data: Value[], stack?: string }
  | { type: 'candlestick', data: Candle[] }
)

export interface BarChartData {
  xData: string[]
  seriesData: Series[]
  yAxisConfig?: { min?: number, max?: number, interval?: number, name?: string }
}

const UNITS: Partial<Record<BarChartDataType, string>> = { [BarChartDataType.Turns]: '次', [BarChartDataType.HoursInBed]: '小时' }

export function isBarChartEmpty({ xData, seriesData }: BarChartData, dataType: BarChartDataType) {
  const hasValues = (series: Series) => dataType === BarChartDataType.Ranges
    ? series.type === 'candlestick' && series.data.some(([low]) => low !== null)
    : series.data.some(Boolean)
  return !xData.length || !seriesData.some(hasValues)
}

function tooltipLines(seriesData: Series[], dataType: BarChartDataType, index: number) {
  const points = seriesData.map(({ name, data }) => ({ name, value: data[index] }))
  const [first, second] = points
  if (dataType === BarChartDataType.StageHours)
    return points.some(({ value }) => Number(value)) ? points.reverse().map(({ name, value }) => `${name}：${value}小时`) : []
  if (dataType !== BarChartDataType.Ranges)
    return first.value ? [`${first.value}${UNITS[dataType] ?? ''}`] : []
  const [low, high] = Array.isArray(first.value) ? first.value : []
  if (low == null)
    return []
  return [`${first.name}：${low}-${high}次/分`, ...second?.value == null ? [] : [`${second.name ?? '平均'}：${second.value}次/分`]]
}

function drawn(series: Series) {
  const { name, color } = series
  switch (series.type) {
    case 'bar': return { ...barSeries(series.data, color), name, stack: series.stack }
    case 'line': return { ...lineSeries(series.data, color), name, smooth: false, lineStyle: { width: 2 } }
    case 'candlestick': return {
      type: series.type,
      name,
      data: series.data.map(candle => candle.map(value => value ?? '-')),
      barMaxWidth: 10,
      // The border keeps a day whose lowest and highest value are the same in sight.
      itemStyle: { color, color0: color, borderColor: color, borderColor0: color, borderWidth: 1 },
    }
  }
}

export function barChartOption({ xData, seriesData, yAxisConfig = {} }: BarChartData, dataType: BarChartDataType): ChartOption {
  const { name, ...range } = yAxisConfig

  function tooltipText(index: number) {
    const lines = tooltipLines(seriesData, dataType, index)
    return lines.length ? [xData[index], ...lines].join('\n') : ''
  }

  return {
    grid: { top: name ? 36 : 16 },
    xAxis: { ...categoryAxis(xData), axisLine: { show: false } },
    // Bars stand on 0, or the shortest would look like none.
    yAxis: { ...valueAxis(range), scale: dataType === BarChartDataType.Ranges, minInterval: 1, name, nameTextStyle: { color: colors.chart.label, fontSize: 13 } },
    series: seriesData.map(drawn),
    tooltip: { ...axisTooltip(tooltipText), transitionDuration: 0 },
    dataZoom: slidingWindow({ ...openingWindow(xData.length), zoomLock: true }),
    animationDurationUpdate: 0,
  }
}
