import type { BarSeriesOption, LineSeriesOption } from 'echarts/charts'
import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import type { MotionAnalysis } from '@/domain/reports/motionAnalysis'
import type { SleepPeriodSummary } from '@/domain/sleep/sleepAnswers'
import { axisTooltip, barSeries, categoryAxis, lineSeries, plotted, valueAxis } from '@/components/charts/look'
import { ReportInfoType } from '@/domain/reports/reportPeriods'
import { reportDateUtils } from '@/package-health-self/utils/reportDateUtils'

const MOST_LABELS = 12
const LABEL_STEP = 10
/** The last day's label is centred under a point at the very edge. */
const ROOM_FOR_LAST_LABEL = { right: 20 }

/** Seven days or twelve months have room for a label each only in two lines. */
const inTwoLines = (label: string) => label.replace(/^(\d+)-(\d+)$/, '$1月\n$2日').replace(/^(\d+)月$/, '$1\n月')

/** All of a week's or a year's labels, but only every tenth day of a month and its last. */
function periodAxis(labels: string[]) {
  const axis = categoryAxis(labels)
  if (labels.length <= MOST_LABELS)
    return { ...axis, axisLabel: { ...axis.axisLabel, formatter: inTwoLines } }
  const isShown = (index: number) => index % LABEL_STEP === 0 || index === labels.length - 1
  return { ...axis, axisLabel: { ...axis.axisLabel, interval: isShown } }
}

const monthOf = (date: string) => reportDateUtils.getTimeForFomart(date, 'MM月')

/** A night without a score is a gap, which the line bridges. */
export function scoreOption({ trendList }: SleepPeriodSummary, reportType: number): ChartOption {
  const labels = trendList?.map(({ time }) => reportType === ReportInfoType.Year ? monthOf(time) : time) ?? []
  const scores = trendList?.map(({ score }) => Number(score) > 0 ? Number(score) : null) ?? []
  const line: LineSeriesOption = { ...lineSeries(scores), smooth: false, symbol: 'emptyCircle', showAllSymbol: true, clip: false }
  return {
    grid: ROOM_FOR_LAST_LABEL,
    xAxis: periodAxis(labels),
    yAxis: valueAxis({ min: 0, max: 100, interval: 20 }),
    series: line,
    tooltip: axisTooltip(index => scores[index] === null ? '' : `${scores[index]}分\n${labels[index]}`),
  }
}

export function stepsOption({ list }: MotionAnalysis, reportType: number): ChartOption {
  const labels = list?.map(({ date }) => reportType === ReportInfoType.Year ? monthOf(date) : reportDateUtils.getTimeForFomart(date, 'MM-DD')) ?? []
  const steps = list?.map(day => day.steps) ?? []
  const bars: BarSeriesOption = { ...barSeries(steps), barMaxWidth: 16, itemStyle: { borderRadius: [8, 8, 0, 0] } }
  return {
    grid: ROOM_FOR_LAST_LABEL,
    xAxis: periodAxis(labels),
    yAxis: valueAxis({}),
    series: bars,
    tooltip: axisTooltip(index => plotted(steps[index]) === null ? '' : `${steps[index]} 步\n${labels[index]}`),
  }
}
