import type { ChartOption } from '@/components/charts/ChartHost/echarts'

/** The tooltip's text at one category. The colour dots of the two series read ① and ②. */
export function tooltipAt({ tooltip }: ChartOption, dataIndex: number) {
  const { formatter } = tooltip as { formatter: (points: object[]) => string }
  return formatter(['①', '②'].map((marker, seriesIndex) => ({ marker, seriesIndex, dataIndex })))
}
