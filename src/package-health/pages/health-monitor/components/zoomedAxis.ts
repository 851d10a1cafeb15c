// The x axis of a chart that is pinched and dragged: which labels it shows depends on how much of it is in view.
import type { ChartWindow } from '@/components/charts/ChartHost/echarts'
import { categoryAxis, slidingWindow } from '@/components/charts/look'

/** Up to this many categories, each has room for its label. */
const ALL_LABELLED = 7

export const visibleIn = ({ startValue, endValue }: ChartWindow) => endValue - startValue + 1

/** The last `visible` of `count` categories; all of them for 0. */
export function lastOf(count: number, visible = 0): ChartWindow {
  return { startValue: visible > 0 ? Math.max(0, count - visible) : 0, endValue: count - 1 }
}

/** Whether this position in the window is one of `labelCount` that are spread evenly over it. */
export function isLabelled(position: number, window: ChartWindow, labelCount: number) {
  const visible = visibleIn(window)
  return visible <= Math.max(ALL_LABELLED, labelCount)
    || Array.from({ length: labelCount }, (_, nth) => Math.round(nth * (visible - 1) / (labelCount - 1))).includes(position)
}

/** `textOf` is given each label with its position in the window; an empty text leaves it out. */
export function labelledAxis(labels: string[], window: ChartWindow, textOf: (label: string, position: number) => string) {
  const axis = categoryAxis(labels)
  // An empty label that was drawn would crowd out its neighbours.
  const interval = (index: number, label: string) => !!textOf(label, index - window.startValue)
  return { ...axis, axisLabel: { ...axis.axisLabel, interval, formatter: textOf } }
}

/** A sliding window that can also be pinched, down to `leastVisible` categories. */
export function insideZoom(window: ChartWindow, leastVisible: number) {
  return { ...slidingWindow(window), minValueSpan: Math.min(leastVisible - 1, window.endValue), filterMode: 'filter' as const }
}
