// Lays a watch's readings out over a period. The fillers of `compareCharts` have the same names, but are for
// health records: they cut some values to whole numbers, and read other fields.
import type { ChartReading } from './compareAnswers'
import type { BloodFatIndex } from '@/domain/vitals/metricCodes'
import type { Figure } from '@/domain/vitals/vitalSigns'
import dayjs from 'dayjs'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { dayGrid, fillSlots, monthGrid, weekGrid, yearGrid } from '@/domain/vitals/periodSlots'
import { parseDateValue } from '@/utils/DateUtils'
import { hasValue } from '@/utils/numbers'
import { comparedFats } from './bloodFats'

type Readings = ChartReading[] | null | undefined
/**
 * The time is left out because it places a reading in a slot and is not a figure to draw.
 */
type Field = Exclude<keyof ChartReading, 'time'>

/**
 * Makes a reader that takes `field` when it has a value and `otherwise` when not. With one
 * argument both are the same field, so a missing figure is handed on as it is.
 */
const firstOf = (field: Field, otherwise = field) => (reading: ChartReading): Figure => hasValue(reading[field]) ? reading[field] : reading[otherwise]

/**
 * The readers with a fallback serve weeks, months and years, where a figure may come under either
 * name.
 */
const single = firstOf('value', 'dataValue')
const systolic = firstOf('highDbp', 'high')
const diastolic = firstOf('lowDbp', 'low')
/**
 * The field depends on the fat, so the reader is made anew for each index.
 */
const bloodFat = (index: BloodFatIndex) => firstOf(comparedFats[index].key)

/** 7:38 counts as 7:30. */
function inTenMinutes(readings: Readings, field: Field, label?: string) {
  // The readings are copied, not changed, so the caller's times stay exact. Without readings this
  // is undefined, which goes on to `fillSlots`.
  const roundedDown = readings?.map((reading) => {
    const time = dayjs(parseDateValue(reading.time))
    // 7:38 has a remainder of 8 minutes, and taking that away gives 7:30. Without this step a
    // reading between two marks would not have the time of a slot. Seconds are not reduced, and
    // the result is in Unix seconds.
    return { ...reading, time: time.subtract(time.minute() % 10, 'minute').unix() }
  })
  // Only the one field is read here, with no second name to fall back on, unlike the fillers for
  // longer periods.
  return fillSlots(dayGrid({ minutes: 10, label }), roundedDown, firstOf(field))
}

export const dealDataWithTenMinutes = (readings: Readings) => inTenMinutes(readings, 'value')
/**
 * Of the three ten-minute fillers only this one sets the label format; the others leave it to
 * `dayGrid`.
 */
export const dealDpbHighDataWithTenMinutes = (readings: Readings) => inTenMinutes(readings, 'highDbp', 'HH:mm')
export const dealDpbLowDataWithTenMinutes = (readings: Readings) => inTenMinutes(readings, 'lowDbp')

// Hourly slots take only the readings of a full hour.
export const dealDataWithHour = (readings: Readings) => fillSlots(dayGrid({ minutes: 60 }), readings, firstOf('value'))
export function dealMorningDataWithHour(readings: Readings, index: BloodFatIndex, type: VitalSignType) {
  // For uric acid the index is ignored and `uaValue` is read; for other types the index picks the
  // field. The grid is limited by the hours 5 and 10, so it covers a morning and not the whole
  // day.
  return fillSlots(dayGrid({ minutes: 60, fromHour: 5, untilHour: 10 }), readings, type === VitalSignType.UricAcid ? firstOf('uaValue') : bloodFat(index))
}

/**
 * A week needs both its dates for the grid, whereas a month or a year is given by one string.
 */
export const dealDataWithWeek = (readings: Readings, start: string, end: string) => fillSlots(weekGrid(start, end), readings, single)
export const dealBloodFatDataWithWeek = (readings: Readings, start: string, end: string, index: BloodFatIndex) => fillSlots(weekGrid(start, end), readings, bloodFat(index))
export const dealDpbHighDataWithWeek = (readings: Readings, start: string, end: string) => fillSlots(weekGrid(start, end), readings, systolic)
export const dealDpbLowDataWithWeek = (readings: Readings, start: string, end: string) => fillSlots(weekGrid(start, end), readings, diastolic)

export const dealDataWithMonth = (readings: Readings, month: string) => fillSlots(monthGrid(month), readings, single)
export const dealBloodFatDataWithMonth = (readings: Readings, month: string, index: BloodFatIndex) => fillSlots(monthGrid(month), readings, bloodFat(index))
export const dealDpbHighDataWithMonth = (readings: Readings, month: string) => fillSlots(monthGrid(month), readings, systolic)
export const dealDpbLowDataWithMonth = (readings: Readings, month: string) => fillSlots(monthGrid(month), readings, diastolic)

export const dealDataWithYear = (readings: Readings, year: string) => fillSlots(yearGrid(year), readings, single)
/**
 * The index comes before the year here, but last in the fillers for a week and a month. Callers
 * must keep to that order.
 */
export const dealBloodFatDataWithYear = (readings: Readings, index: BloodFatIndex, year: string) => fillSlots(yearGrid(year), readings, bloodFat(index))
export const dealDpbHighDataWithYear = (readings: Readings, year: string) => fillSlots(yearGrid(year), readings, systolic)
export const dealDpbLowDataWithYear = (readings: Readings, year: string) => fillSlots(yearGrid(year), readings, diastolic)
