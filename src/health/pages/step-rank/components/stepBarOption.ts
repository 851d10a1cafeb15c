import type { StepChartData } from '../utils/chartAdapter'
import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import { axisTooltip, barSeries, categoryAxis, sevenBarWindow, slidingWindow, valueAxis } from '@/components/charts/look'

export function stepBarOption({ xData, yData, min, max, interval, unit }: StepChartData): ChartOption {
  return {
    xAxis: categoryAxis(xData),
    yAxis: valueAxis({ min, max, interval }),
    series: [barSeries(yData)],
    tooltip: axisTooltip(index => `${yData[index]}${unit}\n${xData[index]}`),
    dataZoom: slidingWindow(sevenBarWindow(yData)),
  }
}
