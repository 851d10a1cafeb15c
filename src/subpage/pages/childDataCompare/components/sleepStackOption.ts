import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import type { SleepItem } from '@/domain/compare/compareAnswers'
import { axisTooltip, barSeries, categoryAxis, openingWindow, slidingWindow, valueAxis } from '@/components/charts/look'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { WEEKDAYS } from '@/domain/vitals/periodSlots'
import { colors } from '@/theme'
import { formatDateByPattern } from '@/utils/DateUtils'

const NO_LINES = { axisLine: { show: false }, splitLine: { show: false } }

const inHours = (minutes?: number | null) => Number((Number(minutes ?? 0) / 60).toFixed(1))
/** A day without sleep has an item too. */
const sleptOf = ({ deep, light }: SleepItem) => deep || light || null

/** Light sleep on top of deep sleep, the two periods side by side. */
export function sleepStackOption(chosen: SleepItem[], compared: SleepItem[], type: PeriodType): ChartOption {
  const longer = chosen.length > compared.length ? chosen : compared
  const labels = type === PeriodType.Week ? WEEKDAYS : longer.map(item => formatDateByPattern(item.date, type === PeriodType.Month ? 'DD日' : 'MM月'))
  const bars = [
    { name: '深睡', stack: 'chosen', color: colors.sleepStage.deep, hours: chosen.map(item => inHours(item.deep)) },
    { name: '浅睡', stack: 'chosen', color: colors.sleepStage.light, hours: chosen.map(item => inHours(item.light)) },
    { name: '深睡', stack: 'compared', color: colors.comparedSleepStage.deep, hours: compared.map(item => inHours(item.deep)) },
    { name: '浅睡', stack: 'compared', color: colors.comparedSleepStage.light, hours: compared.map(item => inHours(item.light)) },
  ]

  function tooltipText(index: number, dots: string[]) {
    return [labels[index], ...bars.flatMap(({ name, hours }, series) => index in hours ? `${dots[series]}  ${name} ${hours[index]}小时` : [])].join('\n')
  }

  return {
    grid: { top: 36 },
    xAxis: { ...categoryAxis(labels), ...NO_LINES },
    yAxis: { ...valueAxis({ min: 0, max: 12, interval: 3 }), ...NO_LINES, name: '小时', nameTextStyle: { color: colors.chart.label, fontSize: 13 } },
    series: bars.map(({ name, stack, color, hours }) => ({ ...barSeries(hours, color), name, stack, emphasis: { disabled: true } })),
    tooltip: { ...axisTooltip(tooltipText), axisPointer: { type: 'shadow' } },
    dataZoom: slidingWindow(openingWindow(labels.length, chosen.map(sleptOf), compared.map(sleptOf))),
  }
}
