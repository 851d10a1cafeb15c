import { colors } from '@/theme'

const label = { color: colors.chart.label, fontSize: 13 }
const axis = { axisLabel: label, axisTick: { show: false }, axisLine: { lineStyle: { color: colors.line } } }
// A label that would touch its neighbour is left out. The padding counts only when it has a background.
const crowdedAxis = { ...axis, axisLabel: { ...label, hideOverlap: true, padding: [0, 2], backgroundColor: 'transparent' } }

interface CanvasText {
  setStyle: (style: object) => void
  getBoundingRect: () => { width: number, height: number }
}

/**
 * Above the finger, which would cover it below. ECharts draws a tooltip on the canvas in 12 px whatever the option says,
 * and this is the one place where it hands the text out.
 */
function placeTooltip([x, y]: number[], _points: unknown, text: CanvasText) {
  text.setStyle({ fontSize: 16, lineHeight: 24 })
  const { width, height } = text.getBoundingRect()
  return [x - width / 2, y - height - 24]
}

/** How a chart looks where its option says nothing. */
export const chartTheme = {
  color: [colors.chart.main, colors.chart.compare, colors.low.DEFAULT, colors.danger.DEFAULT, colors.accent.deep],
  grid: { left: 4, right: 12, top: 16, bottom: 4, containLabel: true },
  categoryAxis: crowdedAxis,
  timeAxis: crowdedAxis,
  valueAxis: { ...axis, splitLine: { lineStyle: { color: colors.line, type: 'dashed' } } },
  legend: { icon: 'circle', itemWidth: 10, itemGap: 16, textStyle: { ...label, fontSize: 14 } },
  // Phones have no document to put a tooltip in: it is drawn on the canvas, so its text is plain, not HTML.
  // Its padding is wide because letters such as "mmHg" are drawn wider than they are measured.
  tooltip: { renderMode: 'richText', confine: true, padding: [8, 16], position: placeTooltip, borderWidth: 1, borderColor: colors.line, shadowBlur: 0, shadowColor: 'transparent', textStyle: { color: colors.ink.DEFAULT } },
}
