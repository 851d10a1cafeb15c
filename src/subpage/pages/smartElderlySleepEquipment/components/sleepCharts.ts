// The charts of the week and the month report.
import type { DailyFigures, ElderlySleepRange, SleepMonthReport, SleepWeekReport } from '@/domain/care/sleepReport'
import type { BarChartData } from '@/subpage/components/smart-ederly-bar-chart/barChartOption'
import { ElderlySleepStage, elderlySleepStages } from '@/domain/care/sleepReport'
import { hoursText } from '@/domain/care/sleepWeek'
import { WEEKDAYS } from '@/domain/vitals/periodSlots'
import { colors } from '@/theme'
import { hasValue, knownNumber } from '@/utils/numbers'

type Axis = BarChartData['yAxisConfig']

export const RANGE = { name: '最低/最高', color: '#5B8FF9' }
export const AVERAGE = { name: '平均', color: colors.chart.main }

/** From the bottom up. */
const stackedStages = [
  { field: 'deep', ...elderlySleepStages[ElderlySleepStage.Deep] },
  { field: 'light', ...elderlySleepStages[ElderlySleepStage.Light] },
  { field: 'sober', ...elderlySleepStages[ElderlySleepStage.Awake] },
] as const

const fromTheTop = [...stackedStages].reverse()
export const stageLegend = { texts: fromTheTop.map(({ name }) => name), dots: fromTheTop.map(({ color }) => color) }

const STEPS = 5

function axisUpTo(largest: number) {
  const interval = Math.max(1, Math.ceil(largest / STEPS))
  return { min: 0, max: STEPS * interval, interval }
}

export function monthRangeAxis(range: ElderlySleepRange | null | undefined, defaultLow: number, defaultHigh: number) {
  const between = (min: number, max: number) => ({ min, max, interval: Math.max(1, Math.ceil((max - min) / STEPS)) })
  const [min, max] = [range?.min, range?.max].map(knownNumber)
  if (min === undefined && max === undefined)
    return between(defaultLow, defaultHigh)
  const start = Math.max(0, 5 * Math.floor(((min ?? 0) - 1) / 5))
  return between(start, Math.max(start + 5, 5 * Math.ceil(((max ?? defaultHigh) + 1) / 5)))
}

function turnsChart(xData: string[], days: DailyFigures['turnRespList'], statedMax?: number | null): BarChartData {
  const data = (days ?? []).map(day => day.count ?? 0)
  return { xData, seriesData: [{ type: 'bar', color: colors.chart.compare, data }], yAxisConfig: axisUpTo(Math.max(statedMax ?? 0, ...data)) }
}

function rangesChart(xData: string[], ranges: DailyFigures['hrRespList'], yAxisConfig?: Axis): BarChartData {
  const days = (ranges ?? []).map((day): ElderlySleepRange => hasValue(day.avg) ? day : {})
  return {
    xData,
    seriesData: [
      { ...RANGE, type: 'candlestick', data: days.map(({ min = null, max = null }) => [min, max, min, max]) },
      { ...AVERAGE, type: 'line', data: days.map(day => day.avg ?? null) },
    ],
    yAxisConfig,
  }
}

export function stagesChart({ sleepRespList }: SleepWeekReport): BarChartData {
  const hours = (seconds?: number | null) => seconds ? hoursText(seconds) : 0
  return {
    xData: WEEKDAYS,
    seriesData: stackedStages.map(({ field, name, color }) => ({ type: 'bar', stack: 'stages', name, color, data: (sleepRespList ?? []).map(day => hours(day[field])) })),
    yAxisConfig: { name: '小时' },
  }
}

export function timeInBedChart({ bedRespList }: SleepWeekReport): BarChartData {
  const data = (bedRespList ?? []).map(({ time }) => time == null ? 0 : hoursText(time))
  const largest = Math.max(0, ...data.map(Number))
  return { xData: WEEKDAYS, seriesData: [{ type: 'bar', color: colors.chart.main, data }], yAxisConfig: largest ? axisUpTo(largest) : { min: 0, max: 1, interval: 0.2 } }
}

function summaryOf(range: ElderlySleepRange | null | undefined, missing: string) {
  return ([['min', '最低'], ['avg', '平均'], ['max', '最高']] as const).map(([field, name]) => ({ name, parts: [{ value: range?.[field] ?? missing, unit: '次/分' }] }))
}

export function weekBodyCharts(report: SleepWeekReport) {
  return {
    respiration: { chart: rangesChart(WEEKDAYS, report.respiratoryRespList), summary: summaryOf(report.respMap, '') },
    heartRate: { chart: rangesChart(WEEKDAYS, report.hrRespList), summary: summaryOf(report.hrMap, '') },
    turns: turnsChart(WEEKDAYS, report.turnRespList),
  }
}

export type BodyCharts = ReturnType<typeof weekBodyCharts>

export function monthBodyCharts({ respiratoryRespList, respMap, hrRespList, hrMap, turnRespList, turnMap }: SleepMonthReport): BodyCharts {
  const labels = (days?: { date: string }[] | null) => (days ?? []).map(({ date }) => date.slice('YYYY-'.length))
  return {
    respiration: { chart: rangesChart(labels(respiratoryRespList), respiratoryRespList, monthRangeAxis(respMap, 0, 25)), summary: summaryOf(respMap, '0') },
    heartRate: { chart: rangesChart(labels(hrRespList), hrRespList, monthRangeAxis(hrMap, 40, 140)), summary: summaryOf(hrMap, '0') },
    turns: turnsChart(labels(turnRespList), turnRespList, turnMap?.max),
  }
}
