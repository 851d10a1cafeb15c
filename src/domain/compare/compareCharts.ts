// From the back end's comparison of two periods of records to what the charts draw.
import type { PeriodStatistics } from './compareTable'
import type { ChartSeriesData, UnitType } from '@/domain/vitals/chartSeries'
import { BloodFatIndex, RecordType } from '@/domain/vitals/metricCodes'
import { fillSlots, monthGrid, weekGrid, yearGrid } from '@/domain/vitals/periodSlots'
import { formatDateByIndex } from '@/utils/DateUtils'
import { knownNumber } from '@/utils/numbers'
import { comparedFats } from './bloodFats'

type Field = 'value' | 'dataValue' | 'highDbp' | 'high' | 'lowDbp' | 'low' | `avg${typeof comparedFats[number]['suffix']}`

/** It carries the fields of its own metric only; `time` is in seconds. */
export type CompareModelRecord = { time: number } & Partial<Record<Field, number | null>>
type Records = CompareModelRecord[] | null | undefined
type Reader = (record: CompareModelRecord) => number

const WHOLE_NUMBERED = [RecordType.UricAcid, RecordType.HeartRate, RecordType.BloodOxygen, RecordType.Respiration]

const fatOf = (index: BloodFatIndex) => comparedFats[index]?.suffix ?? 'Ldl'

const firstOf = (field: Field, otherwise = field): Reader => record => knownNumber(record[field]) ?? knownNumber(record[otherwise]) ?? Number.NaN
const wholeFor = (type: RecordType, toWhole: (value: number) => number, read: Reader): Reader => WHOLE_NUMBERED.includes(type) ? record => toWhole(read(record)) : read

const single = (type: RecordType) => wholeFor(type, Math.trunc, firstOf('value', 'dataValue'))
const bloodFat = (index: BloodFatIndex) => firstOf(`avg${fatOf(index)}`)
const systolic = firstOf('highDbp', 'high')
const diastolic = firstOf('lowDbp', 'low')

export const dealDataWithWeek = (records: Records, start: string, end: string, type: RecordType) => fillSlots(weekGrid(start, end), records, single(type))
export const dealBloodFatDataWithWeek = (records: Records, start: string, end: string, index: BloodFatIndex) => fillSlots(weekGrid(start, end), records, bloodFat(index))
export const dealDpbHighDataWithWeek = (records: Records, start: string, end: string) => fillSlots(weekGrid(start, end), records, systolic)
export const dealDpbLowDataWithWeek = (records: Records, start: string, end: string) => fillSlots(weekGrid(start, end), records, diastolic)

export const dealDataWithMonth = (records: Records, month: string, type: RecordType) => fillSlots(monthGrid(month), records, single(type))
export const dealBloodFatDataWithMonth = (records: Records, month: string, index: BloodFatIndex) => fillSlots(monthGrid(month), records, bloodFat(index))
export const dealDpbHighDataWithMonth = (records: Records, month: string) => fillSlots(monthGrid(month), records, systolic)
export const dealDpbLowDataWithMonth = (records: Records, month: string) => fillSlots(monthGrid(month), records, diastolic)

export const dealDataWithYear = (records: Records, year: string, type: RecordType) => fillSlots(yearGrid(year), records, single(type))
export const dealBloodFatDataWithYear = (records: Records, index: BloodFatIndex, year: string) => fillSlots(yearGrid(year), records, bloodFat(index))
export const dealDpbHighDataWithYear = (records: Records, year: string) => fillSlots(yearGrid(year), records, systolic)
export const dealDpbLowDataWithYear = (records: Records, year: string) => fillSlots(yearGrid(year), records, diastolic)

/** Two days on one axis of clock times. NaN stands for the day that has no reading at that time. */
export interface DayComparePoint<Value = number> {
  /** Such as "8:05". */
  time: string
  dataValue: Value
  dataValueCompare: Value
  /** The time without its colon: 805. */
  sort: number
}

const byTimeOfDay = (a: { sort: number }, b: { sort: number }) => a.sort - b.sort

/** Every reading with the side that it belongs to, the chosen day's first. */
function dayReadings(chosen: Records, compared: Records, read: Reader) {
  const sideOf = (records: Records, side: 'dataValue' | 'dataValueCompare') =>
    (records ?? []).map(record => ({ time: formatDateByIndex(record.time * 1000, 9), [side]: read(record) }))
  return [...sideOf(chosen, 'dataValue'), ...sideOf(compared, 'dataValueCompare')]
}

function pointOf(reading: Pick<DayComparePoint, 'time'>): DayComparePoint {
  return { dataValue: Number.NaN, dataValueCompare: Number.NaN, sort: Number(reading.time.replace(':', '')), ...reading }
}

/** One point for every reading, even for two of the same minute. Unlike the slots of longer periods, it rounds. */
export function mergeDayCompareData(chosen: Records, compared: Records, type: RecordType) {
  return dayReadings(chosen, compared, wholeFor(type, Math.round, firstOf('dataValue'))).map(pointOf)
}

/** One point for every minute that has a reading on either day. */
export function mergeBloodFatDayCompareData(chosen: Records, compared: Records, index: BloodFatIndex) {
  const points = new Map<string, DayComparePoint>()
  for (const reading of dayReadings(chosen, compared, bloodFat(index)))
    points.set(reading.time, pointOf({ ...points.get(reading.time), ...reading }))
  return [...points.values()].sort(byTimeOfDay)
}

export function buildDayCompareChartData<Value>(points: DayComparePoint<Value>[], min: number, max: number, unitType: UnitType): ChartSeriesData<Value> | undefined {
  if (!points.length)
    return undefined
  const ordered = [...points].sort(byTimeOfDay)
  return {
    xData: ordered.map(point => point.time),
    seriesData: ordered.map(point => point.dataValue),
    seriesCompareData: ordered.map(point => point.dataValueCompare),
    min,
    max,
    unitType,
  }
}

/** A period without data may lack its bounds. */
function extreme(pick: (...values: number[]) => number, field: keyof PeriodStatistics, periods: PeriodStatistics[]) {
  const values = periods.flatMap(period => knownNumber(period[field]) ?? [])
  return values.length ? pick(...values) : 0
}

/** For blood pressure `min` and `max` are the systolic bounds, `lowMin` and `lowMax` the diastolic. */
export function getCompareMinMax(chosen: PeriodStatistics, compared: PeriodStatistics, type: RecordType): { min: number, max: number, lowMin?: number, lowMax?: number } {
  const least = (field: keyof PeriodStatistics) => extreme(Math.min, field, [chosen, compared])
  const most = (field: keyof PeriodStatistics) => extreme(Math.max, field, [chosen, compared])
  return type === RecordType.BloodPressure
    ? { min: least('minHigh'), max: most('maxHigh'), lowMin: least('minLow'), lowMax: most('maxLow') }
    : { min: least('min'), max: most('max') }
}

export function getBloodFatCompareMinMax(chosen: PeriodStatistics, compared: PeriodStatistics, index: BloodFatIndex) {
  const room = index === BloodFatIndex.Hdl ? 0.5 : 1
  return { min: 0, max: extreme(Math.max, `max${fatOf(index)}`, [chosen, compared]) + room }
}
