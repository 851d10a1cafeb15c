/*
 * Builds the chart options for an HRV curve with one reading per time step. The visible window is
 * worked out first and shared by the axis labels and the zoom, so both start from the same range.
 * Gaps stay open in the line, and a reading without neighbours is drawn as a dot by a second
 * series.
 */
import type { ChartOption, ChartWindow } from '@/components/charts/ChartHost/echarts'
import dayjs from 'dayjs'
import { axisTooltip, lineSeries, valueAxis } from '@/components/charts/look'
import { colors } from '@/theme'
import { insideZoom, isLabelled, labelledAxis, lastOf, visibleIn } from '../zoomedAxis'

export interface HrvChartData {
  /** Times such as "08:10". */
  xData?: string[]
  /** A null value leaves a gap. */
  yData?: { value: number | null, status?: string }[]
  /**
   * Left out, the axis runs from 0 to 100 in steps of 25.
   */
  min?: number
  max?: number
  Yinterval?: number
  unit?: string
  timeStepMinutes?: number
  /** How many labels a zoomed axis shows. */
  axisLabelCount?: number
}

/**
 * The end of the day is absent because the last visible step gets its label separately.
 */
const WHOLE_DAY_LABELS = ['00:00', '06:00', '12:00', '18:00']
const LEAST_VISIBLE = 5

export function timeAxis({ xData = [], axisLabelCount = 5 }: HrvChartData, window: ChartWindow) {
  const isWholeDay = visibleIn(window) === xData.length
  return labelledAxis(xData, window, (label, position) => {
    // The last visible step is always labelled. 23:50 reads 23:59 to mark the end of the day, but
    // with seven steps or fewer it keeps its own time, next to neighbours such as 23:40.
    if (position === visibleIn(window) - 1)
      return label === '23:50' && (isWholeDay || visibleIn(window) > 7) ? '23:59' : label
    return (isWholeDay ? WHOLE_DAY_LABELS.includes(label) : isLabelled(position, window, axisLabelCount)) ? label : ''
  })
}

export function stepTooltip({ xData = [], yData = [], unit = '', timeStepMinutes = 10 }: HrvChartData, index: number) {
  const { value = null, status } = yData[index] ?? {}
  // Compared with null, so a reading of 0 still gets its tooltip; an index past the end counts as
  // a gap.
  if (value === null)
    return ''
  // The date is arbitrary; it lets dayjs carry past midnight, so 23:50 ends at 00:00.
  const end = dayjs(`2000-01-01 ${xData[index]}`).add(timeStepMinutes, 'minute').format('HH:mm')
  return `${value}${unit}${status ? ` ${status}` : ''}\n${xData[index]}至${end}`
}

/** A reading between two gaps: no line leads to it. */
function loneValues(values: (number | null)[]) {
  // Positions outside the list count as gaps too, so the first or last reading can be a lone one.
  // [null, 42, null] keeps 42, while [41, 42, null] keeps nothing.
  const isGap = (index: number) => (values[index] ?? null) === null
  return values.map((value, index) => isGap(index - 1) && isGap(index + 1) ? value : null)
}

export function lineChartOption(data: HrvChartData, initialVisibleCount?: number): ChartOption {
  const { xData = [], yData = [], min = 0, max = 100, Yinterval = 25 } = data
  const window = lastOf(xData.length, initialVisibleCount)
  const values = yData.map(point => point.value)
  const color = colors.accent.DEFAULT
  // The first series draws lines without symbols, which would leave a lone reading invisible; the
  // second adds symbols for just those.
  return {
    // The last label stands on the end of the axis, half of it beyond.
    grid: { right: 20 },
    xAxis: { ...timeAxis(data, window), boundaryGap: false },
    yAxis: valueAxis({ min, max, interval: Yinterval }),
    dataZoom: insideZoom(window, LEAST_VISIBLE),
    tooltip: axisTooltip(index => stepTooltip(data, index)),
    series: [
      { ...lineSeries(values, color), connectNulls: false, showSymbol: false },
      { ...lineSeries(loneValues(values), color), connectNulls: false, showAllSymbol: true },
    ],
  }
}
