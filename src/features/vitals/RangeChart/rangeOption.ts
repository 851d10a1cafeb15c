import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import type { ChartSeriesData } from '@/domain/vitals/chartSeries'
import { axisTooltip, categoryAxis, openingWindow, plotted, slidingWindow, valueAxis } from '@/components/charts/look'
import { bloodPressureGrade } from '@/domain/records/readingLevels'
import { chartAxisRange, chartUnitOf } from '@/domain/vitals/chartSeries'

/** One bar. Without a reading it has nothing. */
export interface BloodPressureRangeItem {
  /** Diastolic, systolic, diastolic, systolic: a candlestick's opening, closing, lowest and highest value. */
  value?: [number, number, number, number]
  itemStyle?: { color: string }
  /** Its grade. */
  name?: string
}

const NORMAL = { name: '正常', color: '#21E770' }
const HIGH = { name: '高血压', color: '#FE473D' }
const LOW = { name: '低血压', color: '#2FAAFF' }

/** In the order of the legend. */
export const rangeGrades = [NORMAL, HIGH, LOW]

const colorOfLevel = { normal: NORMAL.color, high: HIGH.color, low: LOW.color }

const AXIS_STEPS = 4
const GAP = ['-', '-', '-', '-']

function rangeItemOf(systolic: number | null, diastolic: number | null): BloodPressureRangeItem {
  if (!systolic || !diastolic)
    return {}
  const { level, text } = bloodPressureGrade(systolic, diastolic)
  return { value: [diastolic, systolic, diastolic, systolic], itemStyle: { color: colorOfLevel[level] }, name: text }
}

/** The bars for a line chart's data, whose main series is the systolic and whose compare series the diastolic pressure. */
export function rangeChartOf(lines: ChartSeriesData): ChartSeriesData<BloodPressureRangeItem> {
  return { ...lines, seriesData: lines.seriesData.map((systolic, index) => rangeItemOf(plotted(systolic), plotted(lines.seriesCompareData[index]))), seriesCompareData: [] }
}

export function rangeOption({ xData = [], seriesData = [], min = 0, max = 100, unitType = 1 }: Partial<ChartSeriesData<BloodPressureRangeItem>>): ChartOption {
  function tooltipText(index: number) {
    const { value, name = '' } = seriesData[index] ?? {}
    return value ? `${value[1]}/${value[2]}${chartUnitOf(unitType)}\n${xData[index]}  ${name}` : ''
  }

  return {
    xAxis: categoryAxis(xData),
    yAxis: valueAxis(chartAxisRange(min, max, AXIS_STEPS)),
    series: [{
      type: 'candlestick',
      name: NORMAL.name,
      data: seriesData.map(item => ({ value: GAP, ...item })),
      barMaxWidth: 10,
      // From 600 bars on, the library would draw them all in one colour.
      large: false,
      itemStyle: { color: HIGH.color, color0: NORMAL.color, borderColor: 'transparent', borderColor0: 'transparent' },
    }],
    tooltip: axisTooltip(tooltipText),
    dataZoom: slidingWindow(openingWindow(xData.length, seriesData.map(item => item.value?.[1]))),
  }
}
