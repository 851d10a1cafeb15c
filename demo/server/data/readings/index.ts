// The records of the demo's people. The past is worked out from the person and the time when asked for; what watches upload and the health records are merged in.
// Times are milliseconds. A span includes both its ends, and without them it is all that is on record up to now.
import type { StoredRecord } from '../../records/records'
import type { Person } from '../people'
import type { Exercise } from './exercise'
import type { Life } from './lives'
import type { Metric, Values } from './metrics'
import { recordsOf } from '../../records/records'
import { onWorldReset } from '../../state'
import { randomFor } from '../random'
import { DAY, dayOf, MINUTE, NOT_YET_UPLOADED, recordedDays, timeOn } from './calendar'
import { exerciseOn, writtenExercise } from './exercise'
import { lifeOf } from './lives'
import { mealsOn, withMealChanges } from './meals'
import { metrics } from './metrics'
import { momentsOn } from './moment'
import { isNoticed, nightBefore } from './sleep'
import { uploadedNights, uploadedOf } from './uploaded'
import { isThinnedOut, isWorn, watchDays } from './wear'

export type { Exercise } from './exercise'
export type { Meal } from './meals'
export type { Metric } from './metrics'
export { minutesAsleep, minutesIn, minutesToFallAsleep, type Night, scoreOfNight } from './sleep'

export interface Reading<M extends Metric> {
  time: number
  value: Values[M]
  /** Unless a watch has measured it. */
  record?: StoredRecord<M>
}

/** Gathers what a life holds on each day that its diary records, as far as it has happened. */
function recorded<Row>(person: Person, rowsOn: (life: Life, day: number) => Row[], timeOf: (row: Row) => number, from = -Infinity, to = Infinity) {
  const life = lifeOf(person)
  const until = Math.min(to, Date.now())
  return life ? recordedDays(from, to).flatMap(day => rowsOn(life, day)).filter(row => from <= timeOf(row) && timeOf(row) <= until) : []
}

interface MeasuredDay {
  momentAt: ReturnType<typeof momentsOn>
  readings: Partial<Record<Metric, Reading<Metric>[]>>
}

/** By person and day. Working readings out is slow, and a year has many. */
const measuredDays = new Map<string, MeasuredDay>()
onWorldReset(() => measuredDays.clear())

function watchReadingsOn<M extends Metric>(life: Life, day: number, metric: M) {
  const key = `${life.id} ${day}`
  const { momentAt, readings } = measuredDays.get(key) ?? { momentAt: momentsOn(life, day), readings: {} }
  measuredDays.set(key, { momentAt, readings })

  const { watchMinutes = Infinity, valueAt } = metrics[metric]
  // Steps add up, so none may be left out.
  const minutes = isThinnedOut(day) && metric !== 'steps' ? Math.max(60, watchMinutes) : watchMinutes
  readings[metric] ??= Array.from({ length: DAY / MINUTE / minutes }, (_, slot) => timeOn(day) + slot * minutes * MINUTE)
    .filter(time => isWorn(life, time))
    .map(time => ({ time, value: valueAt(momentAt(time)) }))
  return readings[metric] as Reading<M>[]
}

const hasLeftWatch = (time: number) => time <= Date.now() - NOT_YET_UPLOADED

/** What the person's watches have measured, oldest first. */
export function watchReadingsOf<M extends Metric>(person: Person, metric: M, from = -Infinity, to = Infinity): Reading<M>[] {
  const life = lifeOf(person)
  const past = (life ? watchDays(life, from, to) : [])
    .flatMap(day => watchReadingsOn(life!, day, metric))
    .filter(({ time }) => from <= time && time <= to && hasLeftWatch(time))
  const uploaded = uploadedOf(person.id, metric)
    .filter(({ time }) => from <= time && time <= to)
    .map(({ time, value }) => ({ time, value }) as Reading<M>)
  return [...new Map([...past, ...uploaded].map(reading => [reading.time, reading])).values()].sort((a, b) => a.time - b.time)
}

/** From the watches and the health records, oldest first. */
export function readingsOf<M extends Metric>(person: Person, metric: M, from = -Infinity, to = Infinity): Reading<M>[] {
  const entered = recordsOf(person, metric, from, to).map(record => ({ time: record.time, value: record.value, record }))
  return [...watchReadingsOf(person, metric, from, to), ...entered].sort((a, b) => a.time - b.time)
}

/** The readings of the calendar day that `time` lies in. */
export function readingsOfDay<M extends Metric>(person: Person, metric: M, time: number) {
  return readingsOf(person, metric, timeOn(dayOf(time)), timeOn(dayOf(time) + 1) - 1)
}

/** The last one up to a moment; of all unless given. */
export function newestReading<M extends Metric>(person: Person, metric: M, until = Infinity) {
  for (const day of recordedDays(-Infinity, until).reverse()) {
    const reading = readingsOf(person, metric, timeOn(day), Math.min(until, timeOn(day + 1) - 1)).at(-1)
    if (reading)
      return reading
  }
}

/** The steps of the last day of which the back end has any; undefined for someone without a watch. */
export function latestDailySteps(person: Person) {
  const newest = newestReading(person, 'steps')
  return newest && readingsOfDay(person, 'steps', newest.time).reduce((sum, { value }) => sum + value, 0)
}

/** The nights that ended in the span. Only a watch records them. */
export function nightsOf(person: Person, from = -Infinity, to = Infinity) {
  const life = lifeOf(person)
  const past = (life ? watchDays(life, from, to) : [])
    .filter(isNoticed)
    .map(day => nightBefore(life!, day))
    .filter(({ end }) => from <= end && end <= to && hasLeftWatch(end) && isWorn(life!, end))
  const uploaded = uploadedNights(person.id)
    .filter(({ end }) => from <= end && end <= to && !past.some(night => dayOf(night.end) === dayOf(end)))
  return [...past, ...uploaded].sort((a, b) => a.end - b.end)
}

const keepsDiary = (life: Life, day: number) => randomFor(life.id, 'diary', day).chance(life.diligence)

export function mealsOf(person: Person, from = -Infinity, to = Infinity) {
  const past = recorded(person, (life, day) => keepsDiary(life, day) ? mealsOn(life, day) : [], meal => meal.time, from, to)
  return withMealChanges(person.id, past).filter(({ time }) => from <= time && time <= to)
}

/** The exercise that ended in the span, oldest first. */
export function exerciseOf(person: Person, from = -Infinity, to = Infinity): Exercise[] {
  const past = recorded(person, (life, day) => keepsDiary(life, day) ? exerciseOn(life, day) : [], exercise => exercise.end, from, to)
  const written = writtenExercise.filter(({ personId, end }) => personId === person.id && from <= end && end <= to)
  return [...past, ...written].sort((a, b) => a.end - b.end)
}

/** On how many days the person wore a watch, and on how many of them he took exercise. */
export function wearOf(person: Person) {
  const life = lifeOf(person)
  const days = life ? watchDays(life).filter(day => isWorn(life, timeOn(day))) : []
  return { days: days.length, activeDays: days.filter(day => exerciseOn(life!, day).some(({ end }) => end <= Date.now())).length }
}
