// The one table of health records: what was entered by hand or came from a meter. `readingsOf` merges it with what watches measure.
import type { Person } from '../data/people'
import type { Metric, Values } from '../data/readings/metrics'
import type { BodyComposition } from '../scale/bodyComposition'
import type { RecordKind, RecordSource } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { table } from '../state'
import { pastRecordsOf } from './pastRecords'

export const metricOfKind = {
  [RecordType.Glucose]: 'glucose',
  [RecordType.BloodPressure]: 'bloodPressure',
  [RecordType.Weight]: 'weight',
  [RecordType.UricAcid]: 'uricAcid',
  [RecordType.BloodFat]: 'bloodFat',
  [RecordType.HeartRate]: 'heartRate',
  [RecordType.Temperature]: 'temperature',
  [RecordType.BloodOxygen]: 'bloodOxygen',
  [RecordType.Respiration]: 'respiration',
} as const satisfies Record<RecordKind, Metric>

/** Its times are milliseconds. `recordAnswer` makes of it what the app is sent. */
export interface StoredRecord<M extends Metric = Metric> {
  id: number
  metric: M
  value: Values[M]
  time: number
  createdAt: number
  updatedAt?: number
  source: RecordSource
  remark?: string
  pulse?: number
  height?: number
  waist?: number
  hipSize?: number
  /** Of a weight from a body-fat scale. */
  body?: BodyComposition
}

export type NewRecord = Omit<StoredRecord, 'id'>

/** A record's id begins with its owner's. */
const IDS_OF_ONE_PERSON = 100_000
export const ownerIdOf = (recordId: number) => Math.floor(recordId / IDS_OF_ONE_PERSON)

const books = table<{ personId: number, lastId: number, records: StoredRecord[] }>()

/** A person's past is written out when it is first asked for: most tests never do. */
function bookOf(person: Person) {
  let book = books.find(({ personId }) => personId === person.id)
  if (!book) {
    let lastId = person.id * IDS_OF_ONE_PERSON
    const records = pastRecordsOf(person).map(record => ({ ...record, id: ++lastId }))
    books.push(book = { personId: person.id, lastId, records })
  }
  return book
}

/** By the time of measuring, oldest first. The span includes both its ends. */
export function recordsOf<M extends Metric>(person: Person, metric: M, from = -Infinity, to = Infinity) {
  return bookOf(person).records.filter(record => record.metric === metric && from <= record.time && record.time <= to).sort((a, b) => a.time - b.time) as StoredRecord<M>[]
}

export const findRecord = (person: Person, id: number) => bookOf(person).records.find(record => record.id === id)

export const newRecordId = (person: Person) => ++bookOf(person).lastId

/** The profile shows the last weight that is on record, also after one was corrected or deleted. */
function followWeight(person: Person, changed: StoredRecord[]) {
  if (changed.some(({ metric }) => metric === 'weight'))
    person.weight = recordsOf(person, 'weight').at(-1)?.value ?? person.weight
}

export function addRecord(person: Person, record: NewRecord) {
  const stored = { ...record, id: newRecordId(person) }
  bookOf(person).records.push(stored)
  followWeight(person, [stored])
  return stored
}

export function changeRecord(person: Person, record: StoredRecord, changes: Partial<NewRecord>) {
  followWeight(person, [Object.assign(record, changes)])
}

export function deleteRecords(person: Person, ids: number[]) {
  const book = bookOf(person)
  const doomed = book.records.filter(({ id }) => ids.includes(id))
  book.records = book.records.filter(record => !doomed.includes(record))
  followWeight(person, doomed)
}
