import type { Person } from '../data/people'
import type { Life } from '../data/readings/lives'
import type { NewDiaryEntry } from '../records/diary'
import { RecordSource } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { randomFor } from '../data/random'
import { dayOf, recordedDays, timeOn } from '../data/readings/calendar'
import { lifeOf } from '../data/readings/lives'
import { customClockInsOn } from './customKinds'
import { nutrientsOn } from './nutrientRoutes'

type Written = Pick<NewDiaryEntry, 'dataType' | 'time' | 'fields'>

/** A glass on rising, and another every three hours. Now and then a day is forgotten. */
function waterOn(life: Life, day: number): Written[] {
  const isWritten = day === dayOf(Date.now()) || randomFor(life.id, 'water', day).chance(0.85 * life.diligence)
  return isWritten ? [0, 3, 6, 9, 12].map(hours => ({ dataType: RecordType.Water, time: timeOn(day, life.rising + hours), fields: {} })) : []
}

/** What a life holds of each kind on one day. */
const kinds = [
  customClockInsOn,
  nutrientsOn,
  waterOn,
]

export function pastDiaryOf(person: Person): NewDiaryEntry[] {
  const life = lifeOf(person)
  return (life ? recordedDays().flatMap(day => kinds.flatMap(writtenOn => writtenOn(life, day))) : [])
    .filter(({ time }) => time <= Date.now())
    .map(entry => ({ ...entry, createdAt: entry.time, source: RecordSource.Own }))
}
