// From the glucose readings of a period to what its charts draw: points that carry their caption and their grade.
import type { DayComparePoint } from '@/domain/compare/compareCharts'
import type { SugarReading } from '@/domain/records/glucoseReports'
import type { ChartSeriesData } from '@/domain/vitals/chartSeries'
import { buildDayCompareChartData } from '@/domain/compare/compareCharts'
import { PeriodType, VitalSignType } from '@/domain/vitals/metricCodes'
import { fillSlots, monthGrid, weekGrid, yearGrid } from '@/domain/vitals/periodSlots'
import { formatDateByIndex, formatDateByPattern, getWeekdayName } from '@/utils/DateUtils'

export interface SugarChartPoint {
  value: number
  /** The caption, such as "空腹血糖". */
  type: string
  status: string
  statusColor?: string
}

/** NaN stands where there is no reading. */
export type SugarEntry = SugarChartPoint | number
export type SugarChartData = ChartSeriesData<SugarEntry>

type Readings = SugarReading[] | null | undefined
type Bounds = Partial<Record<'min' | 'max', number | null>>

function pointOf({ dataValue, statusName, color }: SugarReading): SugarChartPoint {
  return { value: dataValue, type: '血糖', status: statusName ?? '', statusColor: color ?? undefined }
}

/** Only within a day does a point name its moment of measuring. */
const taggedPointOf = (reading: SugarReading) => ({ ...pointOf(reading), type: `${reading.remark ?? ''}血糖` })

export const dealSugarDataWithWeek = (readings: Readings, start: string, end: string) => fillSlots(weekGrid(start, end), readings, pointOf)
export const dealSugarDataWithMonth = (readings: Readings, month: string) => fillSlots(monthGrid(month), readings, pointOf)
export const dealSugarDataWithYear = (readings: Readings, year: string | number) => fillSlots(yearGrid(year), readings, pointOf)

/** A compared reading joins the first entry of its minute, or gets one of its own. */
export function mergeSugarDayCompareData(chosen: Readings, compared: Readings) {
  function emptyEntryAt({ time: seconds }: SugarReading): DayComparePoint<SugarEntry> {
    const time = formatDateByIndex(seconds * 1000, 9)
    return { time, dataValue: Number.NaN, dataValueCompare: Number.NaN, sort: Number(time.replace(':', '')) }
  }

  const entries = (chosen ?? []).map((reading): DayComparePoint<SugarEntry> => ({ ...emptyEntryAt(reading), dataValue: taggedPointOf(reading) }))
  for (const reading of compared ?? []) {
    const own = emptyEntryAt(reading)
    const entry = entries.find(({ time }) => time === own.time) ?? own
    entry.dataValueCompare = taggedPointOf(reading)
    if (entry === own)
      entries.push(own)
  }
  return entries
}

export const buildSugarDayCompareChartData = buildDayCompareChartData<SugarEntry>

export function getSugarCompareMinMax(chosen: Bounds, compared: Bounds) {
  return { min: Math.min(chosen.min ?? 0, compared.min ?? 0), max: Math.max(chosen.max ?? 0, compared.max ?? 0) }
}

const trendLabels: Record<PeriodType, (time: number) => string> = {
  [PeriodType.Day]: time => formatDateByPattern(time, 'HH:mm'),
  [PeriodType.Week]: getWeekdayName,
  [PeriodType.Month]: time => formatDateByPattern(time, 'MM-DD'),
  [PeriodType.Year]: time => formatDateByPattern(time, 'MM月'),
}

/** One point for each reading, and none for a day or month that has no reading. */
export function buildSugarTrendChartData(readings: SugarReading[], min: number, max: number, period: PeriodType): SugarChartData {
  return {
    xData: readings.map(({ time }) => trendLabels[period](time * 1000)),
    seriesData: readings.map(period === PeriodType.Day ? taggedPointOf : pointOf),
    seriesCompareData: [],
    min,
    max,
    unitType: VitalSignType.Glucose,
  }
}
