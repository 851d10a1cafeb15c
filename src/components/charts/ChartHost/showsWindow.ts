import type { ChartOption } from './echarts'

/** Whether the chart opens on a part of its x axis, so that the rest is reached by dragging. */
export function showsWindow({ dataZoom, xAxis }: ChartOption) {
  const [zoom] = [dataZoom].flat()
  if (!zoom)
    return false
  const [axis] = [xAxis].flat()
  const last = axis && 'data' in axis && axis.data ? axis.data.length - 1 : Number.NaN
  const { start = 0, end = 100, startValue = 0, endValue = last } = zoom
  return start > 0 || end < 100 || Number(startValue) > 0 || Number(endValue) < last
}
