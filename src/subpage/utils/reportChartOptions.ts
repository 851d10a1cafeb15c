// The rings of the older reports. Those of the new ones are in `package-health-self/utils`.
import { olderReportBandColors } from '@/domain/reports/reportMetrics'
import { ringOption } from '@/features/reports/ringOption'

export const reportChartOptions = {
  getOptionPie: (seriesData: { value: number }[], innerRadius?: string) => ringOption(seriesData, olderReportBandColors, innerRadius),
}
