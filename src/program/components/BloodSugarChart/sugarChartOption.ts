/*
 * Turns the chart data of one glucose period, or of two compared ones, into the option object for
 * the chart host. isComparison decides how many lists are drawn, and the series, the tooltip and
 * the opening window all follow that choice. Entries that are not objects are gaps: they keep
 * their position on the axis, but have no mark and no line in the tooltip.
 */
import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import type { Figure } from '@/domain/vitals/vitalSigns'
import type { SugarChartData, SugarChartPoint, SugarEntry } from '@/program/utils/dealChartData'
import { axisTooltip, categoryAxis, lineSeries, openingWindow, plotted, slidingWindow, valueAxis } from '@/components/charts/look'
import { colors } from '@/theme'
import { numberOrZero } from '@/utils/numbers'

/** "dots" is the line chart without its lines. */
export type SugarChartKind = 'line' | 'dots'

export const sugarColors = { chosen: colors.accent.DEFAULT, compared: '#F1B63E' }
const AREA_COLOR = 'rgba(43, 202, 178, 0.12)'
/** Without a line to lead the eye, the usual markers would be overlooked. */
const DOT_SIZE = 10

const readingAt = (entries: SugarEntry[], index: number) => typeof entries[index] === 'object' ? entries[index] : undefined

/** Five whole steps from 0, with room above the highest reading. */
function axisAbove(highest: Figure) {
  const max = numberOrZero(highest)
  // A highest reading of 7.2 gives top 8, interval 2 and an axis to 10. A whole 9 gives top 10,
  // and as the interval is one more than top / 5 truncated, it becomes 3 and the axis ends at 15.
  // Without a highest reading, the axis runs from 0 to 5.
  const top = Number.isInteger(max) ? max + 1 : Math.ceil(max + 0.2)
  const interval = Math.trunc(top / 5) + 1
  return { min: 0, max: 5 * interval, interval }
}

function seriesOf(kind: SugarChartKind, entries: SugarEntry[], isCompared: boolean) {
  return {
    ...lineSeries([], isCompared ? sugarColors.compared : sugarColors.chosen),
    data: entries.map(entry => typeof entry === 'object' ? { value: plotted(entry.value), itemStyle: { color: entry.statusColor } } : null),
    ...kind === 'dots' && { lineStyle: { width: 0 }, symbolSize: DOT_SIZE },
    ...kind === 'line' && !isCompared && { areaStyle: { color: AREA_COLOR, opacity: 1 } },
  }
}

export const isComparison = ({ seriesData, seriesCompareData }: SugarChartData) => seriesData.length > 0 && seriesCompareData.length > 0

export function sugarChartOption(kind: SugarChartKind, chartData: SugarChartData): ChartOption {
  const { xData, seriesData, seriesCompareData, max } = chartData
  const lists = isComparison(chartData) ? [seriesData, seriesCompareData] : [seriesData]

  function tooltipText(index: number) {
    // One list may have a gap where the other has a reading, so only the readings found are
    // worded.
    const points = lists.flatMap(list => readingAt(list, index) ?? [])
    const textOf = ({ type, status, value }: SugarChartPoint) => `${type}  ${status}${points.length > 1 ? '  ' : '\n'}${value}mmol/L`
    return points.length ? [...points.map(textOf), xData[index].replace(/\n/g, ' ')].join('\n') : ''
  }

  return {
    xAxis: { ...categoryAxis(xData), axisLine: { show: false } },
    yAxis: valueAxis(axisAbove(max)),
    series: lists.map((list, index) => seriesOf(kind, list, index > 0)),
    tooltip: axisTooltip(tooltipText),
    dataZoom: slidingWindow(openingWindow(xData.length, ...lists.map(list => list.map((_, index) => readingAt(list, index)?.value)))),
  }
}
