/*
 * Finds the days of a month on which a person has something recorded, for one kind of data at a
 * time. clockInTimes chooses the source by dataType and reduces its records to bare times, which
 * the route turns into distinct dates.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import dayjs from 'dayjs'
import { isRecordKind } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { exerciseOf, mealsOf, nightsOf } from '../data/readings'
import { personShown } from '../family/family'
import { diaryEntriesOf } from '../records/diary'
import { metricOfKind, recordsOf } from '../records/records'

export function clockInTimes(person: Person, dataType: number, from: number, to: number) {
  if (isRecordKind(dataType))
    return recordsOf(person, metricOfKind[dataType], from, to).map(({ time }) => time)
  if (dataType === RecordType.Diet)
    return mealsOf(person, from, to).map(({ time }) => time)
  // Exercise and sleep count by their end, so a night belongs to the day of waking up.
  if (dataType === RecordType.Exercise)
    return exerciseOf(person, from, to).map(({ end }) => end)
  const nights = dataType === RecordType.Sleep ? nightsOf(person, from, to).map(({ end }) => end) : []
  // Sleep can come from both the nights and the diary; the other kinds that get this far come from
  // the diary alone.
  return [...nights, ...diaryEntriesOf(person, dataType, from, to).map(({ time }) => time)]
}

export const clockInCalendar: Routes = {
  'POST customer/healthData/getClockTotal': ({ user, params }) => {
    const month = dayjs(params.month)
    // The month is expected without a day, so that +month is its first moment.
    const times = clockInTimes(personShown(user, params.userId), Number(params.dataType), +month, +month.endOf('month'))
    // Several records on one day give a single date.
    return [...new Set(times.map(time => dayjs(time).format('YYYY-MM-DD')))]
  },
}
