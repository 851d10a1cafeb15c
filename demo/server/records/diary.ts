// The records that are no readings: water, sleep entered by hand, nutrients, bowel cleansing and the kinds that a user defines.
// They go through the same paths as the readings, and are kept with the fields that the app sent.
import type { Person } from '../data/people'
import type { RecordSource } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { pastDiaryOf } from '../clockIn/pastDiary'
import { table } from '../state'
import { timeText } from './recordAnswer'
import { newRecordId } from './records'

export const GLASS_ML = 250

/** Its times are milliseconds. */
export interface DiaryEntry {
  id: number
  dataType: number
  time: number
  createdAt: number
  source: RecordSource
  fields: Record<string, any>
}

export type NewDiaryEntry = Omit<DiaryEntry, 'id'>

const diaries = table<{ personId: number, entries: DiaryEntry[] }>()

function withId(person: Person, entry: NewDiaryEntry): DiaryEntry {
  // The app sends no amount of water.
  const fields = entry.dataType === RecordType.Water ? { dataValue: String(GLASS_ML), ...entry.fields } : entry.fields
  return { ...entry, fields, id: newRecordId(person) }
}

/** The person's entries themselves, to be changed in place. His past is written out when it is first asked for. */
export function diaryOf(person: Person) {
  let diary = diaries.find(({ personId }) => personId === person.id)
  if (!diary)
    diaries.push(diary = { personId: person.id, entries: pastDiaryOf(person).map(entry => withId(person, entry)) })
  return diary.entries
}

/** Oldest first. The span includes both its ends. */
export function diaryEntriesOf(person: Person, dataType: number, from = -Infinity, to = Infinity) {
  return diaryOf(person).filter(entry => entry.dataType === dataType && from <= entry.time && entry.time <= to).sort((a, b) => a.time - b.time)
}

export function addDiaryEntry(person: Person, entry: NewDiaryEntry) {
  diaryOf(person).push(withId(person, entry))
}

export function diaryAnswer(person: Person, { id, dataType, time, createdAt, source, fields }: DiaryEntry) {
  return { ...fields, id, userId: person.id, dataType, time: timeText(time), createTime: timeText(createdAt), updateTime: null, upType: source }
}
