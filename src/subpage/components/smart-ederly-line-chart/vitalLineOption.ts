import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import type { VitalChartData } from '@/domain/care/bodyData'
import type { Figure } from '@/domain/vitals/vitalSigns'
import { axisTooltip, categoryAxis, fadingArea, lineSeries, openingWindow, plotted, slidingWindow, valueAxis } from '@/components/charts/look'
import { chartUnitOf } from '@/domain/vitals/chartSeries'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { getValueStatusText } from '@/domain/vitals/valueStatus'

/** The `dataType` after those of the vital signs. It has neither unit nor grade. */
const BODY_MOVEMENT = 10

function rangeOf(values: Figure[]) {
  const numbers = values.flatMap(value => plotted(value) ?? [])
  return numbers.length ? { min: Math.min(...numbers), max: Math.max(...numbers) || 50 } : { min: 0, max: 50 }
}

export function vitalLineOption({ xData = [], seriesData = [], yAxisConfig }: Partial<VitalChartData>, dataType: number | string, sex?: Figure): ChartOption {
  const type = Number(dataType) || VitalSignType.HeartRate

  function tooltipText(index: number) {
    const value = plotted(seriesData[index])
    if (value === null || type === BODY_MOVEMENT)
      return `${value ?? ''}`
    const details = [xData[index]?.replace(/\n/g, ' '), getValueStatusText(type, value, sex)]
    return `${value} ${chartUnitOf(type)}\n${details.filter(Boolean).join('  ')}`
  }

  return {
    xAxis: categoryAxis(xData, { thinned: true }),
    yAxis: { ...valueAxis(yAxisConfig ?? rangeOf(seriesData)), minInterval: 1 },
    series: [{ ...lineSeries(seriesData), clip: false, areaStyle: fadingArea() }],
    tooltip: axisTooltip(tooltipText),
    // The line is not clipped, so what lies outside the window has to be left out.
    dataZoom: { ...slidingWindow({ ...openingWindow(xData.length, seriesData), zoomLock: true }), filterMode: 'filter' },
  }
}
