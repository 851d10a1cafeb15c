/*
 * Answers the cards a person has chosen with the last entry of each kind. A card's type selects a
 * function from lastEntries, or tickedOff when there is none, and that function reads its own
 * source and returns a common Entry. The route then turns the Entry into text, seconds and a
 * status for today. A kind without an entry gets a zero in its place.
 */
import type { Person } from '../data/people'
import type { Metric, Reading } from '../data/readings'
import type { Routes } from '../endpoint'
import type { HealthManageItem } from '@/domain/clockIn/clockIn'
import { RecordType } from '@/domain/vitals/metricCodes'
import { exerciseOf, mealsOf, minutesAsleep, nightsOf, scoreOfNight } from '../data/readings'
import { dayOf, timeOn } from '../data/readings/calendar'
import { personShown } from '../family/family'
import { diaryEntriesOf, GLASS_ML } from '../records/diary'
import { recordsOf } from '../records/records'
import { bowelMovementsOf } from './bowelRoutes'
import { chosenCardsOf } from './cardRoutes'

/** What was last entered of a kind; `time` is in milliseconds. */
interface Entry {
  value: number | string
  time: number
  /**
   * Usually how many there are since midnight, but `slept` puts the night's score here.
   */
  times: number
}

type LastEntry = (person: Person) => Entry | undefined

/**
 * A function and not a constant, because the day changes while the server runs.
 */
const midnight = () => timeOn(dayOf(Date.now()))

/**
 * The last record may be from any day, but `times` counts from midnight. A weight from yesterday
 * is thus shown with times 0 and status 0.
 */
function measured<M extends Metric>(metric: M, toText: (value: Reading<M>['value']) => string = String): LastEntry {
  return (person) => {
    // What a watch measures by itself is no clock-in.
    const record = recordsOf(person, metric).at(-1)
    return record && { value: toText(record.value), time: record.time, times: recordsOf(person, metric, midnight()).length }
  }
}

/**
 * An undefined time stands for no rows, as it comes from the last row's own time. Meals of 300 and
 * 450 kcal give a value of 750 and times 2.
 */
function energyOf(rows: { kcal: number }[], time: number | undefined) {
  return time === undefined ? undefined : { value: rows.reduce((sum, { kcal }) => sum + kcal, 0), time, times: rows.length }
}

const eaten: LastEntry = (person) => {
  const meals = mealsOf(person, midnight())
  return energyOf(meals, meals.at(-1)?.time)
}

function counted(rows: { time: number }[]) {
  return rows.length ? { value: rows.length, time: rows.at(-1)!.time, times: rows.length } : undefined
}

/**
 * A session counts by its end, so one begun before midnight can still be dated today.
 */
const exercised: LastEntry = (person) => {
  const sessions = exerciseOf(person, midnight())
  return energyOf(sessions, sessions.at(-1)?.end)
}

/**
 * A measured night takes precedence, and the diary is read only when there is none since midnight.
 */
const slept: LastEntry = (person) => {
  const night = nightsOf(person, midnight()).at(-1)
  if (night)
    return { value: minutesAsleep(night), time: night.end, times: scoreOfNight(night) }
  const entered = diaryEntriesOf(person, RecordType.Sleep, midnight()).at(-1)
  // The diary keeps sleep as JSON text, from which only the total is needed. It has no score,
  // hence times 0.
  return entered && { value: JSON.parse(entered.fields.dataValue).sleepTotal, time: entered.time, times: 0 }
}

const drunk: LastEntry = (person) => {
  const glasses = diaryEntriesOf(person, RecordType.Water, midnight())
  return glasses.length ? { value: glasses.length * GLASS_ML, time: glasses.at(-1)!.time, times: glasses.length } : undefined
}

/**
 * Serves card types that lastEntries lacks, where the number of entries today is itself the value.
 */
function tickedOff(dataType: number): LastEntry {
  return person => counted(diaryEntriesOf(person, dataType, midnight()))
}

/** Some are not yet written down today, so there is always something left to do. */
const lastEntries: Record<number, LastEntry | undefined> = {
  [RecordType.BloodPressure]: measured('bloodPressure', ({ systolic, diastolic }) => `${systolic}/${diastolic}`),
  [RecordType.Glucose]: measured('glucose'),
  [RecordType.Weight]: measured('weight'),
  [RecordType.UricAcid]: measured('uricAcid'),
  [RecordType.BloodFat]: measured('bloodFat', ({ tc }) => String(tc)),
  [RecordType.HeartRate]: measured('heartRate'),
  [RecordType.Temperature]: measured('temperature'),
  [RecordType.BloodOxygen]: measured('bloodOxygen'),
  [RecordType.Respiration]: measured('respiration'),
  [RecordType.Diet]: eaten,
  [RecordType.Exercise]: exercised,
  [RecordType.Sleep]: slept,
  [RecordType.Water]: drunk,
  // Bowel movements are read through their own function and not from diaryEntriesOf, so tickedOff
  // would not do here.
  [RecordType.BowelMovement]: person => counted(bowelMovementsOf(person, midnight())),
}

export const clockIn: Routes = {
  'POST v2/user/healthdata/healthdatamanage/getUserDateToday': ({ user, params }): HealthManageItem[] => {
    const person = personShown(user, params.id)
    return chosenCardsOf(person).map(({ cardType: type, cardName: name }) => {
      const entry = (lastEntries[type] ?? tickedOff(type))(person)
      // Entry times are in milliseconds and the answer's in seconds. The status compares with
      // midnight again, since measured kinds may return an older entry.
      return entry
        ? { type, name, value: String(entry.value), time: Math.floor(entry.time / 1000), times: entry.times, status: entry.time >= midnight() ? 1 : 0 }
        : { type, name, value: type === RecordType.BloodPressure ? '0/0' : '0', time: null, times: 0, status: 0 }
    })
  },
}
