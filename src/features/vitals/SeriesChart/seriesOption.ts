/*
 * Turns a metric's values and the chosen kind into the option for the chart. The main list and,
 * where allowed, the compared one go into a single array, and series, tooltip and opening window
 * all read that array, so its order decides colours, dots and which period the window follows.
 */
import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import type { ChartSeriesData } from '@/domain/vitals/chartSeries'
import { axisTooltip, barSeries, categoryAxis, lineSeries, openingWindow, plotted, slidingWindow, valueAxis } from '@/components/charts/look'
import { chartAxisRange, chartUnitOf } from '@/domain/vitals/chartSeries'
import { colors } from '@/theme'

export type SeriesKind = 'line' | 'bar'

/** The kind travels with the data: a day's points are never drawn as bars while a week is on its way. */
export interface DrawnSeries {
  kind: SeriesKind
  data: ChartSeriesData
}

/**
 * The steps are the number of intervals on the value axis, which is why the same bounds give a
 * line and a bar different maxima.
 */
const kinds = {
  line: { draw: lineSeries, axisSteps: 5, thinned: false },
  bar: { draw: barSeries, axisSteps: 4, thinned: true },
}

export function seriesOption(kind: SeriesKind, chartData: Partial<ChartSeriesData>): ChartOption {
  const { xData = [], seriesData = [], seriesCompareData = [], min = 0, max = 10, unitType = 1 } = chartData
  const { draw, axisSteps, thinned } = kinds[kind]
  // Bars may show a compared period alone, lines may not. The empty main list then stays in first
  // place, so the compared one keeps its own colour and dot.
  const isCompared = seriesCompareData.length > 0 && (kind === 'bar' || seriesData.length > 0)
  const lists = isCompared ? [seriesData, seriesCompareData] : [seriesData]

  function tooltipText(index: number, dots: string[]) {
    // A list without a value at this index adds no line, yet the other keeps its dot, because
    // `series` is the place in `lists` and not in the result.
    const lines = lists.flatMap((list, series) => plotted(list[index]) === null ? [] : `${dots[series]}  ${list[index]}${chartUnitOf(unitType)}`)
    // With no value at all a line chart gives an empty text, whereas bars still name the category.
    return lines.length || kind === 'bar' ? [xData[index]?.replace(/\n/g, ' '), ...lines].join('\n') : ''
  }

  return {
    xAxis: categoryAxis(xData, { thinned }),
    yAxis: valueAxis(chartAxisRange(min, max, axisSteps)),
    series: lists.map((list, series) => draw(list, series ? colors.chart.compare : colors.chart.main)),
    tooltip: axisTooltip(tooltipText),
    dataZoom: slidingWindow(openingWindow(xData.length, ...lists)),
  }
}
