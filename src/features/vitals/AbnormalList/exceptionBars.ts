/*
 * Turns abnormal readings into the option of a bar chart, in two steps: `exceptionChartData` makes
 * labels and series, and `exceptionChartOption` builds the axes, bars, tooltip and window from
 * them. The same index means the same reading in every list, so a reading without a value must
 * keep its place. Values may still be text here; `plotted` gives the number, or null, where one is
 * needed.
 */
import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import type { ExceptionPoint } from '@/domain/vitals/abnormalReadings'
import type { ChartSeriesData } from '@/domain/vitals/chartSeries'
import { axisTooltip, barSeries, categoryAxis, openingWindow, plotted, sevenBarWindow, slidingWindow, valueAxis } from '@/components/charts/look'
import { chartUnitOf, toHundredths } from '@/domain/vitals/chartSeries'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { colors } from '@/theme'
import { formatDateTime } from '@/utils/DateUtils'

/** For blood pressure the compared series is the diastolic one. */
export type ExceptionChartData = Pick<ChartSeriesData, 'xData' | 'seriesData' | 'seriesCompareData'>

const VISIBLE = 7
const INTERVALS = 5

/**
 * Only null or undefined lets `value` step in, so a 0 in `values` is kept.
 */
export const shownValue = (point: ExceptionPoint) => point.values ?? point.value

export function exceptionChartData(points: ExceptionPoint[], type: VitalSignType): ExceptionChartData {
  // '150/95' gives '150' for part 0 and '95' for part 1. Without a slash, part 1 is undefined but
  // still fills its place.
  const pressures = (part: number) => points.map(point => String(shownValue(point)).split('/')[part])
  const isPressure = type === VitalSignType.BloodPressure
  return {
    xData: points.map(point => formatDateTime(point.time, 'HH:mm\nMM-DD')),
    seriesData: isPressure ? pressures(0) : points.map(shownValue),
    seriesCompareData: isPressure ? pressures(1) : [],
  }
}

/** Five round intervals from 0. */
function axisUpTo(highest: number) {
  // The lower limit keeps the logarithm away from 0 when no value is positive; the axis then ends
  // at 0.5.
  const least = Math.max(0.1, highest / INTERVALS)
  // The power of ten at or below the least interval: 32.4 gives 10, and the next line rounds up to
  // 40.
  const grid = 10 ** Math.floor(Math.log10(least))
  const interval = toHundredths(Math.ceil(least / grid) * grid)
  return { min: 0, max: toHundredths(INTERVALS * interval), interval }
}

/** Seven places are in view, unless the chart `zooms`. */
export function exceptionChartOption({ xData, seriesData, seriesCompareData }: ExceptionChartData, type: VitalSignType, zooms = false): ChartOption {
  // A lone series is drawn in the compare colour, which in a pair belongs to the second.
  const isPair = seriesData.length > 0 && seriesCompareData.length > 0
  const lists = isPair ? [seriesData, seriesCompareData] : [seriesData]

  function tooltipText(index: number) {
    // Dropping empty values before joining leaves no stray slash when the diastolic one is
    // missing. At a blank place nothing remains, and the text ends up empty before `xData[index]`,
    // undefined there, is read.
    const values = lists.map(list => list[index]).filter(value => plotted(value) !== null)
    return values.length ? `${values.join('/')}${chartUnitOf(type)}\n${xData[index].replace('\n', ' ')}` : ''
  }

  return {
    // Blank categories keep a few bars at the left, each as wide as in a long list.
    xAxis: categoryAxis(zooms ? xData : Array.from({ length: Math.max(VISIBLE, xData.length) }, (_, index) => xData[index] ?? '')),
    yAxis: valueAxis(axisUpTo(lists.flat().reduce<number>((highest, value) => Math.max(highest, plotted(value) ?? 0), 0))),
    series: isPair ? [barSeries(seriesData), barSeries(seriesCompareData, colors.chart.compare)] : [barSeries(seriesData, colors.chart.compare)],
    tooltip: axisTooltip(tooltipText),
    dataZoom: slidingWindow(zooms ? openingWindow(xData.length) : sevenBarWindow(seriesData)),
  }
}
