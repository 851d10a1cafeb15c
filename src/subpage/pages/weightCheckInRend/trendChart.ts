/*
 * Turns the back end's weight trend into chart options in two stages. `chartDataOf` makes labels
 * and texts with two decimals from the points, and `trendOption` adds the axis, the line, the
 * tooltip and the scrolling window. Labels and values share one index throughout, so a gap keeps
 * its place as NaN instead of being removed. The axis range rests on the minimum and maximum that
 * come with the answer, not on the points.
 */
import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import type { WeightTrendAnswer, WeightTrendQuery } from '@/domain/scale/weightTrend'
import { axisTooltip, categoryAxis, fadingArea, lineSeries, openingWindow, plotted, slidingWindow, valueAxis } from '@/components/charts/look'
import { bodyMetrics, WeightTrendPeriod } from '@/domain/scale/weightTrend'
import { toHundredths } from '@/domain/vitals/chartSeries'
import { colors } from '@/theme'
import { formatDateByPattern, getWeekdayName } from '@/utils/DateUtils'
import { hasFraction, numberOrZero } from '@/utils/numbers'

export interface WeightTrendChartData {
  xData: string[]
  /** With two decimals; NaN is a gap. */
  seriesData: (string | number)[]
  min: number
  max: number
  /** The `weightType`. */
  unitType: number
}

function labelOf(time: number | string, period: WeightTrendPeriod) {
  // '2026-03-08' gives '03' and '08'. The recent period has seconds instead of a date and uses
  // neither part.
  const [, month, day] = String(time).split('-')
  switch (period) {
    case WeightTrendPeriod.Recent:
      return formatDateByPattern(Number(time) * 1000, 'MM-DD\nHH:mm')
    case WeightTrendPeriod.Week:
      return getWeekdayName(time)
    case WeightTrendPeriod.Month:
      // A time without a day, such as '2026-03', gets an empty label.
      return day ? `${month}-${day}` : ''
    case WeightTrendPeriod.Year:
      return month ? `${Number(month)}月` : ''
  }
}

/** Nothing when the period has no value at all. */
export function chartDataOf(answer: WeightTrendAnswer | null, { type, weightType }: WeightTrendQuery): WeightTrendChartData | undefined {
  const points = answer?.model ?? []
  const seriesData = points.map(({ dataValue }) => plotted(dataValue)?.toFixed(2) ?? Number.NaN)
  // An empty list passes this test too. The texts are never NaN here, since `Number.isNaN` doesn't
  // convert strings.
  if (seriesData.every(Number.isNaN))
    return
  return { xData: points.map(({ time }) => labelOf(time, type)), seriesData, min: numberOrZero(answer?.value?.min), max: numberOrZero(answer?.value?.max), unitType: weightType }
}

const STEPS = 5

/** Five whole steps from a whole number, with a little room around the data. */
export function trendAxisRange(min: number, max: number) {
  const roomAt = (bound: number) => hasFraction(bound) ? 0.2 : 1
  // A minimum smaller than its room is not lowered, so data from zero upwards never starts the
  // axis below zero: 0.1 stays and rounds down to 0.
  const lower = Math.floor(min < roomAt(min) ? min : toHundredths(min - roomAt(min)))
  const upper = Math.ceil(toHundredths(max + roomAt(max)))
  // The added one keeps the top from falling below `upper` after the division is cut off: for 60
  // to 63, 3 / 5 gives 0, and a step of 1 reaches 65.
  const interval = Math.trunc((upper - lower) / STEPS) + 1
  return { min: lower, max: lower + STEPS * interval, interval }
}

export function trendOption({ xData, seriesData, min, max, unitType }: WeightTrendChartData): ChartOption {
  const color = colors.chart.main
  // `weightType` counts from one, the list from zero.
  const { unit } = bodyMetrics[unitType - 1]
  return {
    grid: { top: 28 },
    xAxis: categoryAxis(xData),
    yAxis: valueAxis(trendAxisRange(min, max)),
    series: [{
      ...lineSeries(seriesData, color),
      showAllSymbol: true,
      label: { show: true, position: 'top', color: colors.ink.DEFAULT, fontSize: 13, formatter: ({ dataIndex }) => String(seriesData[dataIndex]) },
      areaStyle: fadingArea(color),
      emphasis: { scale: 2, itemStyle: { color: '#FFFFFF', borderColor: color, borderWidth: 2 } },
    }],
    tooltip: axisTooltip((index, [dot]) => Number.isNaN(seriesData[index]) ? '' : `${xData[index].replace(/\n/g, ' ')}\n${dot}  ${seriesData[index]}${unit}`),
    dataZoom: slidingWindow(openingWindow(xData.length, seriesData)),
  }
}
