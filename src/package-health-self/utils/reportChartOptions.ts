import { newReportBandColors } from '@/domain/reports/reportMetrics'
import { ringOption } from '@/features/reports/ringOption'

export const reportChartOptions = {
  getOptionPie: ({ seriesData }: { seriesData: { value: number }[] }) => ringOption(seriesData, newReportBandColors),
}
