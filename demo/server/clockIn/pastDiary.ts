import type { Person } from '../data/people'
import type { Life } from '../data/readings/lives'
import type { NewDiaryEntry } from '../records/diary'
import { CleansingProduct } from '@/domain/clockIn/bowel'
import { RecordSource } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { randomFor } from '../data/random'
import { dayOf, recordedDays, timeOn } from '../data/readings/calendar'
import { lifeOf } from '../data/readings/lives'
import { sleepEnteredOn } from '../sleep/enteredSleep'
import { customClockInsOn } from './customKinds'
import { nutrientsOn } from './nutrientRoutes'

type Written = Pick<NewDiaryEntry, 'dataType' | 'time' | 'fields'>

/** Every third week, last of all eight days ago. */
function cleansingOn(life: Life, day: number): Written[] {
  const fields = { mealType: CleansingProduct.Drink, dataValue: '2', mealExplain: '有点腹胀，中午以后就轻松了' }
  return (dayOf(Date.now()) - day) % 21 === 8 ? [{ dataType: RecordType.BowelCleansing, time: timeOn(day, life.rising + 1), fields }] : []
}

/** A glass on rising, and another every three hours. Now and then a day is forgotten. */
function waterOn(life: Life, day: number): Written[] {
  const isWritten = day === dayOf(Date.now()) || randomFor(life.id, 'water', day).chance(0.85 * life.diligence)
  return isWritten ? [0, 3, 6, 9, 12].map(hours => ({ dataType: RecordType.Water, time: timeOn(day, life.rising + hours), fields: {} })) : []
}

/** What a life holds of each kind on one day. */
const kinds = [
  customClockInsOn,
  nutrientsOn,
  cleansingOn,
  sleepEnteredOn,
  waterOn,
]

export function pastDiaryOf(person: Person): NewDiaryEntry[] {
  const life = lifeOf(person)
  return (life ? recordedDays().flatMap(day => kinds.flatMap(writtenOn => writtenOn(life, day))) : [])
    .filter(({ time }) => time <= Date.now())
    .map(entry => ({ ...entry, createdAt: entry.time, source: RecordSource.Own }))
}
