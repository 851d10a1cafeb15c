import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import { axisTooltip, categoryAxis, fadingArea, lineSeries, slidingWindow, valueAxis } from '@/components/charts/look'
import { colors } from '@/theme'

/** Affected organs reach the outer ring. */
export function organRadarOption(organs: string[], values: number[]): ChartOption {
  return {
    radar: { radius: '70%', indicator: organs.map(name => ({ name, min: 0, max: 1 })), axisName: { fontSize: 16, color: colors.ink.DEFAULT } },
    series: [{ type: 'radar', symbol: 'none', areaStyle: { opacity: 0.3 }, lineStyle: { width: 3 }, data: [{ value: values }] }],
  }
}

const SHOWN_TERMS = 7

/** Opens on the last seven solar terms. */
export function solarTermOption(names: string[], probabilities: number[]): ChartOption {
  return {
    grid: { left: '1%', right: '1%', top: '4%', bottom: '1%', containLabel: true },
    xAxis: categoryAxis(names),
    yAxis: valueAxis({ min: 0, max: 100, interval: 20 }, value => `${value}%`),
    series: [{ ...lineSeries(probabilities), areaStyle: fadingArea() }],
    tooltip: axisTooltip(index => Number.isNaN(probabilities[index]) ? '' : `${probabilities[index]}%\n${names[index]}`),
    dataZoom: slidingWindow({ startValue: Math.max(0, names.length - SHOWN_TERMS), endValue: names.length - 1, zoomLock: true }),
  }
}
