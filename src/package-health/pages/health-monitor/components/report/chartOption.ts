import type { MonitorChartData } from './chartData'
import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import type { ChartKind } from '@/components/charts/look'
import { axisTooltip, barSeries, categoryAxis, fadingArea, lineSeries, plotted, slidingWindow, valueAxis } from '@/components/charts/look'
import { getInitialZoomWindow } from '@/domain/vitals/monitorAxis'
import { colors } from '@/theme'

export function tooltipText({ xData = [], yData = [], seriesCompareData = [], unit = '', statusText = '' }: MonitorChartData, index: number) {
  const [main, compare] = [yData, seriesCompareData].map(values => plotted(values[index]) ?? undefined)
  const figures = [main, compare].filter(value => value !== undefined)
  if (!figures.length)
    return ''
  // Each value keeps its place: a lone diastolic pressure must not be graded as a systolic one.
  const status = typeof statusText === 'function' ? statusText(main, compare) : statusText
  return `${figures.join('/')}${unit}\n${xData[index] ?? ''}  ${status}`
}

function seriesOf(kind: ChartKind, { yData = [], seriesCompareData = [] }: MonitorChartData) {
  const series = kind === 'BAR' ? barSeries : lineSeries
  if (yData.length && seriesCompareData.length)
    return [series(yData), series(seriesCompareData, colors.chart.compare)]
  return [kind === 'BAR' ? barSeries(yData) : { ...lineSeries(yData), areaStyle: fadingArea() }]
}

export function monitorChartOption(kind: ChartKind, data: MonitorChartData, visiblePointCount?: number): ChartOption {
  const window = getInitialZoomWindow({ ...data, visiblePointCount })
  return {
    grid: { left: '1%', right: '1%', top: '4%', bottom: '1%', containLabel: true },
    xAxis: categoryAxis(data.xData ?? []),
    yAxis: valueAxis({ min: data.min, max: data.max, interval: data.Yinterval }, value => String(Math.round(value))),
    series: seriesOf(kind, data),
    tooltip: axisTooltip(index => tooltipText(data, index)),
    dataZoom: window && slidingWindow({ ...window, zoomLock: true }),
  }
}
