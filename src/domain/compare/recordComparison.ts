// Two periods of one kind of health record, from the back end's answer to a table and charts.
import type { CompareModelRecord } from './compareCharts'
import type { ComparePeriods } from './comparePeriods'
import type { CompareKey, PeriodStatistics } from './compareTable'
import type { RecordKind } from '@/domain/records/records'
import type { ChartSeriesData, UnitType } from '@/domain/vitals/chartSeries'
import type { BloodFatIndex } from '@/domain/vitals/metricCodes'
import type { PeriodSlot } from '@/domain/vitals/periodSlots'
import { PeriodType, RecordType, VitalSignType } from '@/domain/vitals/metricCodes'
import { buildCompareChartData } from '@/domain/vitals/periodSlots'
import { comparedFats } from './bloodFats'
import { hasReadings } from './compareAnswers'
import { buildDayCompareChartData, dealBloodFatDataWithMonth, dealBloodFatDataWithWeek, dealBloodFatDataWithYear, dealDataWithMonth, dealDataWithWeek, dealDataWithYear, getBloodFatCompareMinMax, getCompareMinMax, mergeBloodFatDayCompareData, mergeDayCompareData } from './compareCharts'
import { buildCompareData } from './compareTable'

/**
 * The plain fields belong to the chosen period, those with `Compare` to the compared one. Averages
 * and extremes come in `value`, single records in `model`.
 */
export interface RecordComparison {
  value?: PeriodStatistics | null
  valueCompare?: PeriodStatistics | null
  model?: CompareModelRecord[] | null
  modelCompare?: CompareModelRecord[] | null
  comprehensiveContent?: string | null
}

/** The rows and the charts' unit of each kind. */
const comparedKinds: Record<RecordKind, { key: CompareKey, unitType: UnitType }> = {
  [RecordType.Glucose]: { key: 'sugar', unitType: VitalSignType.Glucose },
  [RecordType.BloodPressure]: { key: 'dbp', unitType: VitalSignType.BloodPressure },
  [RecordType.Weight]: { key: 'weight', unitType: 10 },
  [RecordType.UricAcid]: { key: 'uric', unitType: VitalSignType.UricAcid },
  [RecordType.BloodFat]: { key: 'bloodFat', unitType: VitalSignType.BloodFat },
  [RecordType.HeartRate]: { key: 'hr', unitType: VitalSignType.HeartRate },
  [RecordType.Temperature]: { key: 'temp', unitType: VitalSignType.Temperature },
  [RecordType.BloodOxygen]: { key: 'so', unitType: VitalSignType.BloodOxygen },
  [RecordType.Respiration]: { key: 'resp', unitType: VitalSignType.Respiration },
}

/** The page of the cards may be opened with any kind of clock-in. */
export const comparedKindOf = (kind: RecordKind) => comparedKinds[kind] ?? { key: 'dbp', unitType: VitalSignType.HeartRate }

/**
 * Only the statistics are needed, so the table can be built even when there are no records to
 * draw.
 */
export function recordTableOf(kind: RecordKind, { value, valueCompare }: RecordComparison, periods: ComparePeriods) {
  // Missing statistics become an empty object, whose averages turn into NaN and show as "-" in the
  // rows.
  return buildCompareData(comparedKindOf(kind).key, value ?? {}, periods.type, periods.date, periods.compareDate, valueCompare ?? {}, periods.endDate, periods.compareEndDate)
}

/** `fat` is given for blood fat only. */
function chartOf(kind: RecordKind, { value, valueCompare, model, modelCompare }: RecordComparison, periods: ComparePeriods, fat?: BloodFatIndex) {
  const { unitType } = comparedKindOf(kind)
  // Compared with undefined because an index of 0 is falsy and would be taken for no fat. `fat` is
  // never reassigned, so testing `isFat` also narrows its type.
  const isFat = fat !== undefined
  // Fats start at 0 and get room above the larger maximum: 1.2 and 1.5 of Hdl give 0 to 2. Other
  // kinds take the plain extremes of both periods.
  const { min, max } = isFat ? getBloodFatCompareMinMax(value ?? {}, valueCompare ?? {}, fat) : getCompareMinMax(value ?? {}, valueCompare ?? {}, kind)
  // Days leave here because they have no fixed slots; their points come from the readings
  // themselves.
  if (periods.type === PeriodType.Day)
    return buildDayCompareChartData(isFat ? mergeBloodFatDayCompareData(model, modelCompare, fat) : mergeDayCompareData(model, modelCompare, kind), min, max, unitType)!

  // Both periods go through the same grid and reader, so their slots match by position. `end`
  // matters for weeks only and is an empty string otherwise.
  function slotsOf(records: RecordComparison['model'], start: string, end: string): PeriodSlot[] {
    switch (periods.type) {
      case PeriodType.Week: return isFat ? dealBloodFatDataWithWeek(records, start, end, fat) : dealDataWithWeek(records, start, end, kind)
      case PeriodType.Month: return isFat ? dealBloodFatDataWithMonth(records, start, fat) : dealDataWithMonth(records, start, kind)
      // Days have already returned, so this branch is the year. Mind the order: the fat comes
      // before the year here, but after the month above.
      default: return isFat ? dealBloodFatDataWithYear(records, fat, start) : dealDataWithYear(records, start, kind)
    }
  }
  // The chosen slots go first and become `seriesData`. If the lengths differ, as with 29 and 31
  // days, the shorter side is filled up with gaps.
  return buildCompareChartData(slotsOf(model, periods.date, periods.endDate), slotsOf(modelCompare, periods.compareDate, periods.compareEndDate), periods.type, min, max, unitType)
}

/** One chart, or one for each blood fat. Blood pressure is compared by its table alone, and periods without readings have none. */
export function recordChartsOf(kind: RecordKind, answer: RecordComparison, periods: ComparePeriods): ChartSeriesData[] {
  // This must come before any chart is built: a day without points makes
  // `buildDayCompareChartData` return undefined, which `chartOf` passes on as if it were a chart.
  // The reader for single values would also miss the pressures, which have fields of their own.
  if (kind === RecordType.BloodPressure || !hasReadings(answer))
    return []
  // The charts follow the order of `comparedFats`, and each reads its own average from the same
  // records.
  return kind === RecordType.BloodFat ? comparedFats.map(({ index }) => chartOf(kind, answer, periods, index)) : [chartOf(kind, answer, periods)]
}
