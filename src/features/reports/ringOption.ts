import type { ChartOption } from '@/components/charts/ChartHost/echarts'

/** How readings share a ring. The legend beside it has the same colours in the same order. */
export function ringOption(data: { value: number, name?: string }[], colors: string[], innerRadius = '70%'): ChartOption {
  return {
    color: colors,
    series: { type: 'pie', radius: [innerRadius, '90%'], minAngle: 0, avoidLabelOverlap: false, silent: true, label: { show: false }, labelLine: { show: false }, emphasis: { label: { show: false } }, data },
  }
}
