// The charts that compare two periods of a watch's readings.
import type { BloodFatCompareAnswer, CompareAnswer, CompareStats, Prefixed } from './compareAnswers'
import type { ComparePeriods } from './comparePeriods'
import type { PeriodSlot } from '@/domain/vitals/periodSlots'
import type { Figure } from '@/domain/vitals/vitalSigns'
import { BloodFatIndex, PeriodType, VitalSignType } from '@/domain/vitals/metricCodes'
import { buildCompareChartData } from '@/domain/vitals/periodSlots'
import { knownNumber } from '@/utils/numbers'
import { getBloodFatCompareMinMax } from './compareCharts'
import * as slots from './reportSlots'
import { prefixed } from './reportTables'

/**
 * Both bounds are inclusive figures in the sign's own unit, and the two compared periods share
 * them.
 */
interface Range { min: number, max: number }

const { HeartRate, BloodOxygen, Respiration, Temperature, BloodPressure, Glucose, UricAcid, BloodFat } = VitalSignType
const { Day, Week, Month, Year } = PeriodType

/** A period without readings may lack its bounds; the other one's count then. */
function rangeOf(stats: CompareStats, least: Prefixed, most: Prefixed): Range {
  // Looks a field up for both periods. A null or undefined number becomes an empty list, which
  // `flatMap` drops, so a missing bound never reaches `Math.min` or `Math.max`.
  const known = (field: Prefixed) => prefixed(field).flatMap(side => knownNumber(stats[side]) ?? [])
  const [minima, maxima] = [known(least), known(most)]
  // `Math.min` of nothing is Infinity, hence the 0 for no minima. The maximum starts from 0 and so
  // never falls below it. Minima of 55 and 52 with a single maximum of 110 give 52 to 110.
  return { min: minima.length ? Math.min(...minima) : 0, max: Math.max(0, ...maxima) }
}

/** For blood pressure `min` and `max` are the systolic bounds, `lowMin` and `lowMax` the diastolic. */
export function getCompareMinMaxByType(stats: CompareStats, type: VitalSignType): Range & { lowMin?: number, lowMax?: number } {
  switch (type) {
    case BloodPressure: {
      const diastolic = rangeOf(stats, 'lowMin', 'lowMax')
      // The spread supplies the systolic `min` and `max`. The diastolic bounds need names of their
      // own, or they would overwrite those.
      return { ...rangeOf(stats, 'highMin', 'highMax'), lowMin: diastolic.min, lowMax: diastolic.max }
    }
    case UricAcid: return rangeOf(stats, 'minData', 'maxData')
    case Glucose: return rangeOf(stats, 'sugarMin', 'sugarMax')
    default: return rangeOf(stats, 'min', 'max')
  }
}

/**
 * Glucose's margin serves its lower bound only, as its upper bound is raised by other steps in
 * `padChartRange`.
 */
const MARGINS: Partial<Record<VitalSignType, number>> = { [HeartRate]: 10, [UricAcid]: 10, [BloodOxygen]: 3, [Respiration]: 4, [Temperature]: 0.5, [Glucose]: 0.4 }

/** Room is made above a glucose only as far as this. */
const GLUCOSE_CEILING = 8.2

/** Leaves the range of a sign without a margin as it is. */
export function padChartRange(type: VitalSignType, { min, max }: Range): Range {
  const margin = MARGINS[type] ?? 0
  // A margin that would take the minimum below 0 is left out: a heart rate of 52 becomes 42, but 8
  // stays 8. For glucose the first raise that keeps to the ceiling wins: 6.5 becomes 7.5, 7.5
  // becomes 7.8 because 8.5 is too high, and 8 stays 8.
  return {
    min: min - margin < 0 ? min : min - margin,
    max: type === Glucose ? [max + 1, max + 0.3].find(raised => raised <= GLUCOSE_CEILING) ?? max : max + margin,
  }
}

/**
 * Each filler is called with the same three arguments, whether it needs them or not. One with
 * another order of parameters has to be wrapped.
 */
type Fillers = Record<PeriodType, (readings: CompareAnswer['model'], start: string, end: string) => PeriodSlot<Figure>[]>

/**
 * The ten-minute filler ignores both dates, while those for a month and a year take the start as
 * their month or year.
 */
const plain: Fillers = { [Day]: slots.dealDataWithTenMinutes, [Week]: slots.dealDataWithWeek, [Month]: slots.dealDataWithMonth, [Year]: slots.dealDataWithYear }
const diastolic: Fillers = { [Day]: slots.dealDpbLowDataWithTenMinutes, [Week]: slots.dealDpbLowDataWithWeek, [Month]: slots.dealDpbLowDataWithMonth, [Year]: slots.dealDpbLowDataWithYear }

/**
 * Signs that are not listed here use `plain`. Glucose and uric acid differ from it only for a day,
 * so their `Day` entry must follow the spread to replace it. The blood fat index given for uric
 * acid has no effect, since that filler reads another field for this sign.
 */
const fillersOfSign: Partial<Record<VitalSignType, Fillers>> = {
  [BloodPressure]: { [Day]: slots.dealDpbHighDataWithTenMinutes, [Week]: slots.dealDpbHighDataWithWeek, [Month]: slots.dealDpbHighDataWithMonth, [Year]: slots.dealDpbHighDataWithYear },
  [Glucose]: { ...plain, [Day]: slots.dealDataWithHour },
  [UricAcid]: { ...plain, [Day]: readings => slots.dealMorningDataWithHour(readings, BloodFatIndex.Tc, UricAcid) },
}

function fillersOfFat(index: BloodFatIndex): Fillers {
  return {
    [Day]: readings => slots.dealMorningDataWithHour(readings, index, BloodFat),
    [Week]: (readings, start, end) => slots.dealBloodFatDataWithWeek(readings, start, end, index),
    [Month]: (readings, month) => slots.dealBloodFatDataWithMonth(readings, month, index),
    // The filler for a year takes the index before the year, unlike those for a week and a month.
    [Year]: (readings, year) => slots.dealBloodFatDataWithYear(readings, index, year),
  }
}

function chartOf({ model, modelCompare }: CompareAnswer<unknown>, periods: ComparePeriods, fillers: Fillers, { min, max }: Range, type: VitalSignType) {
  // One filler lays out both periods, so their slots are of the same kind.
  const fill = fillers[periods.type]
  return buildCompareChartData(fill(model, periods.date, periods.endDate), fill(modelCompare, periods.compareDate, periods.compareEndDate), periods.type, min, max, type)
}

/** One chart; for blood pressure the systolic one and the diastolic one. */
export function signChartsOf(type: VitalSignType, answer: CompareAnswer, periods: ComparePeriods) {
  // Answers without statistics give a range of 0 to 0, which for a heart rate is then padded to 0
  // to 10. Taking the diastolic bounds out leaves only `min` and `max` in `range`.
  const { lowMin = 0, lowMax = 0, ...range } = getCompareMinMaxByType(answer.value ?? {}, type)
  const first = chartOf(answer, periods, fillersOfSign[type] ?? plain, padChartRange(type, range), type)
  // The diastolic chart reads the same answer again with other fields and bounds.
  return type === BloodPressure ? [first, chartOf(answer, periods, diastolic, { min: lowMin, max: lowMax }, type)] : [first]
}

export function bloodFatChartOf(index: BloodFatIndex, answer: BloodFatCompareAnswer, periods: ComparePeriods) {
  // These bounds come from the statistics of both periods and go to the chart without
  // `padChartRange`.
  return chartOf(answer, periods, fillersOfFat(index), getBloodFatCompareMinMax(answer.value ?? {}, answer.valueCompare ?? {}, index), BloodFat)
}
