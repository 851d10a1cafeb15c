// What the charts of readings have in common, as pieces of an option. Ranges, windows and texts are each chart's own.
import type { BarSeriesOption, LineSeriesOption } from 'echarts/charts'
import type { TooltipComponentOption } from 'echarts/components'
import type { Figure } from '@/domain/vitals/vitalSigns'
import { colors } from '@/theme'
import { knownNumber } from '@/utils/numbers'

export type ChartKind = 'LINE' | 'BAR'

const axisLabel = { color: colors.chart.label, fontSize: 13 }

/** A figure as a number; null for a gap. */
export const plotted = (figure: Figure) => knownNumber(figure) ?? null

/** Whole numbers as they are, others with one decimal. */
const shortFigure = (value: number) => Number.isInteger(value) ? String(value) : value.toFixed(1)

/** Every label is shown that has room; `thinned` leaves them out sooner, at even steps. */
export function categoryAxis(labels: string[], { thinned = false } = {}) {
  return { type: 'category' as const, data: labels, axisLabel: { ...axisLabel, interval: thinned ? 'auto' as const : 0 } }
}

export function valueAxis(range: { min?: number, max?: number, interval?: number }, formatter = shortFigure) {
  return { type: 'value' as const, splitNumber: 5, ...range, axisLabel: { ...axisLabel, formatter } }
}

/** A smooth line that bridges gaps. */
export function lineSeries(values: Figure[], color = colors.chart.main): LineSeriesOption {
  return { type: 'line', data: values.map(plotted), color, smooth: true, connectNulls: true, symbol: 'circle', symbolSize: 6, lineStyle: { width: 3 } }
}

/** Under a line, in its colour. */
export function fadingArea(color = colors.chart.main) {
  return { opacity: 0.5, color: { type: 'linear' as const, x: 0, y: 0, x2: 0, y2: 1, colorStops: [{ offset: 0, color }, { offset: 1, color: '#FFFFFF' }] } }
}

export function barSeries(values: Figure[], color = colors.chart.main): BarSeriesOption {
  return { type: 'bar', data: values.map(plotted), color, barMaxWidth: 20, itemStyle: { borderRadius: 2 } }
}

const FITTING_SLOTS = 7
const OPENING_SLOTS = 6

const lastValued = (figures: Figure[]) => figures.map(figure => plotted(figure) !== null).lastIndexOf(true)

/**
 * A week fits; anything longer opens on six slots. They end at the last value of the first of `series` that has any:
 * a chart that opens on the empty end of its period reads as having no data.
 */
export function openingWindow(count: number, ...series: Figure[][]) {
  if (count <= FITTING_SLOTS)
    return { startValue: 0, endValue: Math.max(0, count - 1) }
  const last = series.map(lastValued).find(index => index >= 0) ?? count - 1
  const endValue = Math.max(last, OPENING_SLOTS - 1)
  return { startValue: endValue - OPENING_SLOTS + 1, endValue }
}

/** Seven bars that can be moved but not zoomed. They end at the last one that has a height. */
export function sevenBarWindow(values: Figure[]) {
  const lastPositive = values.map(value => Number(value) > 0).lastIndexOf(true)
  const endValue = Math.max(FITTING_SLOTS - 1, lastPositive < 0 ? values.length - 1 : lastPositive)
  return { startValue: endValue - FITTING_SLOTS + 1, endValue, zoomLock: true }
}

/** Shows these categories first. A drag along the plot moves it, and one across it still scrolls the page. */
export function slidingWindow(window: { startValue: number, endValue: number, zoomLock?: boolean }) {
  return { type: 'inside' as const, ...window, filterMode: 'none' as const, preventDefaultMouseMove: false }
}

/**
 * The tooltip of the category under the finger. It is drawn on the canvas, so no text can bring markup; an empty text shows none.
 * `dots` holds, by series, the text that is drawn as a dot of its colour.
 */
export function axisTooltip(textAt: (index: number, dots: string[]) => string): TooltipComponentOption {
  return {
    trigger: 'axis',
    renderMode: 'richText',
    axisPointer: { type: 'line' },
    backgroundColor: colors.chart.tooltip,
    borderColor: colors.chart.main,
    borderWidth: 2,
    textStyle: { color: colors.chart.label },
    formatter: (touched) => {
      const points = [touched].flat()
      const dots: string[] = []
      points.forEach(({ seriesIndex = 0, marker }) => dots[seriesIndex] = String(marker))
      return points.length ? textAt(points[0].dataIndex, dots) : ''
    },
  }
}
