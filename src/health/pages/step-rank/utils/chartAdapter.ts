import type { StepPeriod, StepPoint, StepStats } from '@/domain/activities/ranks'
import dayjs from 'dayjs'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { parseDateValue } from '@/utils/DateUtils'
import { numberOrZero } from '@/utils/numbers'

export interface StepChartData {
  xData: string[]
  yData: number[]
  min: number
  max: number
  interval: number
  unit: string
}

const INTERVALS = 5
const ROUND_FACTORS = [1, 1.2, 1.5, 2, 2.5, 3, 4, 5, 6, 8, 10]

/** Five round intervals of whole steps. */
function axisOver(values: number[]) {
  const least = (Math.max(0, ...values) || 100) / INTERVALS
  const power = 10 ** Math.trunc(Math.log10(least))
  const interval = Math.ceil((ROUND_FACTORS.find(factor => factor >= least / power) ?? 10) * power)
  return { min: 0, max: INTERVALS * interval, interval }
}

/** One bar for every day of a week or a month, also for those without steps. */
function dailyBars(points: StepPoint[], { type, date, endDate }: StepPeriod) {
  const isWeek = type === PeriodType.Week
  const first = isWeek ? dayjs(date) : dayjs(date).startOf('month')
  const length = isWeek ? dayjs(endDate).diff(first, 'day') + 1 : first.daysInMonth()
  const stepsByDay = new Map(points.map(({ time, value, stepData, hrData }) =>
    [dayjs(parseDateValue(time)).format('YYYY-MM-DD'), [value, stepData, hrData].map(numberOrZero).find(Boolean)]))

  return Array.from({ length }, (_, index) => first.add(index, 'day'))
    .map(day => ({ label: day.format(isWeek ? 'MM-DD' : 'DD日'), steps: stepsByDay.get(day.format('YYYY-MM-DD')) ?? 0 }))
}

export function generateChartData(stats: StepStats | null | undefined, period: StepPeriod): StepChartData {
  const points = stats?.model ?? []
  const bars = period.type === PeriodType.Day || !points.length
    ? points.map(({ time, hrData }) => ({ label: String(time ?? 0), steps: numberOrZero(hrData) }))
    : dailyBars(points, period)
  const yData = bars.map(bar => bar.steps)
  return { xData: bars.map(bar => bar.label), yData, ...axisOver(yData), unit: '步' }
}
