// How a person's records of one kind have developed: the newest few, or those of a period. Times are in seconds.
import type { HealthDataPeriod, RecentField, RecentRecords, TrendPeriod } from './trendAnswers'
import type { ChartSeriesData, UnitType } from '@/domain/vitals/chartSeries'
import { dealDpbHighDataWithYear, dealDpbLowDataWithYear } from '@/domain/compare/compareCharts'
import { PeriodType, VitalSignType } from '@/domain/vitals/metricCodes'
import { formatDateByPattern } from '@/utils/DateUtils'

const DAY_LABEL = 'MM-DD'
const MINUTE_LABEL = 'MM-DD\nHH:mm'

const labelsOf = (readings: { time: number }[], pattern: string) => readings.map(({ time }) => formatDateByPattern(time * 1000, pattern))
const periodLabelsOf = (readings: { time: number }[], { type }: TrendPeriod) => labelsOf(readings, type === PeriodType.Day ? MINUTE_LABEL : DAY_LABEL)

const boundNames = { dataValue: '', bmi: 'Bmi', tc: 'Tc', tg: 'Tg', hdl: 'Hdl', ldl: 'Ldl' } as const

/** One field of the newest records; nothing when there are none. */
export function recentChartOf(answer: RecentRecords | undefined, field: RecentField, unitType: UnitType): ChartSeriesData | undefined {
  if (!answer?.list?.length)
    return undefined
  return {
    xData: labelsOf(answer.list, MINUTE_LABEL),
    seriesData: answer.list.map(record => record[field]),
    seriesCompareData: [],
    min: Number(answer[`min${boundNames[field]}`] ?? 0),
    max: Number(answer[`max${boundNames[field]}`] ?? 0),
    unitType,
  }
}

export function glucoseChartOf({ model, value }: HealthDataPeriod, period: TrendPeriod): ChartSeriesData | undefined {
  if (!model?.length)
    return undefined
  return {
    xData: periodLabelsOf(model, period),
    seriesData: model.map(reading => reading.dataValue),
    seriesCompareData: [],
    min: value?.min ?? 0,
    max: value?.max ?? 0,
    unitType: VitalSignType.Glucose,
  }
}

/** In mmHg, above and below the readings. */
const PRESSURE_ROOM = 10

/** The systolic values are the main series, the diastolic the compare series. A year has a slot for each month. */
export function bloodPressureChartOf({ model, value }: HealthDataPeriod, period: TrendPeriod): ChartSeriesData | undefined {
  if (!model?.length)
    return undefined
  const lowest = Math.min(value?.minHigh ?? 0, value?.minLow ?? 0)
  const highest = Math.max(value?.maxHigh ?? 0, value?.maxLow ?? 0)
  const axis = { min: lowest < PRESSURE_ROOM ? lowest : lowest - PRESSURE_ROOM, max: highest + PRESSURE_ROOM, unitType: VitalSignType.BloodPressure }
  if (period.type !== PeriodType.Year)
    return { ...axis, xData: periodLabelsOf(model, period), seriesData: model.map(({ high }) => high), seriesCompareData: model.map(({ low }) => low) }

  const [systolic, diastolic] = [dealDpbHighDataWithYear(model, period.date), dealDpbLowDataWithYear(model, period.date)]
  return { ...axis, xData: systolic.map(slot => slot.time), seriesData: systolic.map(slot => slot.value), seriesCompareData: diastolic.map(slot => slot.value) }
}
