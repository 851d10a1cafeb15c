// The rings of the new reports. Those of the older ones are in `subpage/utils`.
import { newReportBandColors } from '@/domain/reports/reportMetrics'
import { ringOption } from '@/features/reports/ringOption'

export const reportChartOptions = {
  getOptionPie: ({ seriesData }: { seriesData: { value: number }[] }) => ringOption(seriesData, newReportBandColors),
}
