/*
 * Ready-made chart options with fixed figures, one each for a line, bar, pie and radar chart. The
 * two weekly ones share the list of days, so their data need seven values, Monday first.
 */
import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import { colors } from '@/theme'

const days = ['周一', '周二', '周三', '周四', '周五', '周六', '周日']

/**
 * The shaded band from 90 to 140 belongs to the upper line, of which only Thursday's 146 lies
 * outside. The axis is fixed, so values beyond 60 to 160 would not fit.
 */
export const bloodPressure: ChartOption = {
  legend: { top: 0 },
  grid: { top: 36 },
  tooltip: { trigger: 'axis', valueFormatter: value => `${value} mmHg` },
  xAxis: { type: 'category', data: days },
  yAxis: { type: 'value', min: 60, max: 160 },
  series: [
    {
      name: '收缩压',
      type: 'line',
      smooth: true,
      symbolSize: 8,
      data: [132, 128, 136, 146, 134, 126, 128],
      markArea: { silent: true, itemStyle: { color: colors.good.DEFAULT, opacity: 0.08 }, data: [[{ yAxis: 90 }, { yAxis: 140 }]] },
    },
    { name: '舒张压', type: 'line', smooth: true, symbolSize: 8, data: [84, 80, 85, 92, 86, 79, 82] },
  ],
}

/**
 * The line at 6000 leaves Wednesday's 4320 and Friday's 5980 below it.
 */
export const steps: ChartOption = {
  xAxis: { type: 'category', data: days },
  yAxis: { type: 'value' },
  series: [{
    type: 'bar',
    barMaxWidth: 20,
    itemStyle: { borderRadius: [6, 6, 0, 0] },
    data: [6240, 7810, 4320, 8650, 5980, 9120, 7030],
    markLine: { silent: true, symbol: 'none', label: { show: false }, lineStyle: { color: colors.chart.compare }, data: [{ yAxis: 6000 }] },
  }],
}

/**
 * The values are amounts, and the chart works out the shares: 105 of 445 shows as 24%.
 */
export const sleep: ChartOption = {
  legend: { bottom: 0 },
  series: [{
    type: 'pie',
    radius: ['42%', '66%'],
    center: ['50%', '44%'],
    percentPrecision: 0,
    label: { formatter: '{d}%', fontSize: 14, color: colors.ink.DEFAULT },
    data: [{ name: '深睡', value: 105 }, { name: '浅睡', value: 238 }, { name: '快速眼动', value: 82 }, { name: '清醒', value: 20 }],
  }],
}

/**
 * Values match the indicators by position, so the fifth, 68, belongs to 肾.
 */
export const organs: ChartOption = {
  radar: { radius: '72%', indicator: ['心', '肝', '脾', '肺', '肾', '膀胱'].map(name => ({ name, max: 100 })), axisName: { fontSize: 14, color: colors.ink.soft } },
  series: [{ type: 'radar', areaStyle: { opacity: 0.25 }, data: [{ name: '脏腑', value: [72, 88, 80, 91, 68, 85] }] }],
}
