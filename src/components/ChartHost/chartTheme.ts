import { colors } from '@/theme'

const label = { color: colors.ink.soft, fontSize: 13 }
const axis = { axisLabel: label, axisTick: { show: false }, axisLine: { lineStyle: { color: colors.line } } }

/** How a chart looks where its option says nothing. */
export const chartTheme = {
  color: [colors.chart.main, colors.chart.compare, colors.low.DEFAULT, colors.danger.DEFAULT, colors.accent.deep],
  grid: { left: 4, right: 12, top: 16, bottom: 4, containLabel: true },
  categoryAxis: axis,
  timeAxis: axis,
  valueAxis: { ...axis, splitLine: { lineStyle: { color: colors.line, type: 'dashed' } } },
  legend: { icon: 'circle', itemWidth: 10, itemGap: 16, textStyle: { ...label, fontSize: 14 } },
  // Phones have no document to put a tooltip in: it is drawn on the canvas, so its text is plain, not HTML.
  tooltip: { renderMode: 'richText', confine: true, borderWidth: 1, borderColor: colors.line, shadowBlur: 0, shadowColor: 'transparent', textStyle: { color: colors.ink.DEFAULT, fontSize: 14 } },
}
