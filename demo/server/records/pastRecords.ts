// What the demo's people have measured by hand or with a meter until now. The values come from their lives, as the watches' do.
import type { Person } from '../data/people'
import type { Life } from '../data/readings/lives'
import type { Metric, Values } from '../data/readings/metrics'
import type { NewRecord } from './records'
import dayjs from 'dayjs'
import { RecordSource } from '@/domain/records/records'
import { FATHER, MOTHER } from '../data/cast'
import { randomFor } from '../data/random'
import { dayOf, HOUR, MINUTE, recordedDays, timeOn } from '../data/readings/calendar'
import { lifeOf } from '../data/readings/lives'
import { mealsOn } from '../data/readings/meals'
import { metrics } from '../data/readings/metrics'
import { momentsOn } from '../data/readings/moment'
import { nightBefore } from '../data/readings/sleep'
import { bodyCompositionOf, girthsOf } from '../scale/bodyComposition'

export const GLUCOSE_TAGS = ['空腹', '餐前', '餐后', '睡前']
export const BLOOD_PRESSURE_TAGS = ['起床后', '服药前', '服药后', '运动后', '睡前', '头晕']

const { Own, Butler, Device, Administrator, Family, Watch, ContinuousMonitor, AssignedByButler } = RecordSource

/** The father began when he registered, though seldom, and has measured everything on each of the last days. */
const FATHERS_DAYS = 425
const FATHERS_LAST_DAYS = 4
const SELDOM = 14

const MONITOR_DAYS = 14
const MONITOR_MINUTES = 15

/** The father's bad days, by how long ago they were. */
const UNUSUAL: Record<number, Partial<Values>> = {
  4: { bloodPressure: { systolic: 163, diastolic: 98 }, glucose: 11.6, heartRate: 108, uricAcid: 486, bloodFat: { tc: 5.86, tg: 2.12, hdl: 0.9, ldl: 4 } },
  5: { bloodPressure: { systolic: 88, diastolic: 58 }, glucose: 3.6, heartRate: 48, respiration: 11 },
  6: { temperature: 37.8, bloodOxygen: 93, respiration: 26, heartRate: 103 },
  38: { bloodPressure: { systolic: 152, diastolic: 94 }, glucose: 8.9, uricAcid: 462 },
}

/** The sources that a person's records of a kind take turns in; his own hand where none are given. */
const SOURCES: Record<number, Partial<Record<Metric, RecordSource[]>>> = {
  [FATHER]: {
    bloodPressure: [Device, Own, Device, Device, Family, Device, Butler],
    glucose: [Own, Own, Family, Own, Butler],
    weight: [Device, Device, Own],
    heartRate: [Own, Own, Watch, Own, AssignedByButler],
    uricAcid: [Own, Device, Own, Administrator],
    bloodFat: [Own, Device, Own, Administrator],
  },
  [MOTHER]: { glucose: [Device, Device, Own] },
}

const turnOf = <Item>(items: Item[], day: number) => items[day % items.length]

function isMeasuredOn(life: Life, metric: Metric, day: number, daysAgo: number) {
  if (life.id === FATHER && (daysAgo < FATHERS_LAST_DAYS || UNUSUAL[daysAgo]?.[metric]))
    return true
  const everyDays = day < recordedDays()[0] ? SELDOM : life.byHand[metric]!
  return (day + life.id) % everyDays === 0
}

/** Most is measured after rising. Those who watch their glucose also take it at a later moment of the day. */
function occasionsOf(life: Life, metric: Metric, day: number) {
  const morning = nightBefore(life, day).end + 20 * MINUTE
  if (metric === 'bloodPressure')
    return [{ time: morning, remark: turnOf(['起床后,服药前', '起床后', '', '服药后,昨晚没睡好'], day) }]
  if (metric !== 'glucose')
    return [{ time: morning, remark: '' }]
  const [remark, hour] = turnOf([['餐后', 13.6], ['餐前', 11.2], ['餐后', 19.4], ['睡前', 21.6]] as const, day)
  return [{ time: morning, remark: '空腹' }, ...life.wearsWatch ? [{ time: timeOn(day, hour), remark }] : []]
}

function detailsOf(person: Person, { metric, value, source, time }: NewRecord, pulse: () => number): Partial<NewRecord> {
  if (metric === 'bloodPressure')
    return { pulse: pulse() }
  if (metric !== 'weight')
    return {}
  const [weight, height, isMan] = [value as number, person.height ?? 170, person.sex === '1']
  return source === Device
    ? { height, body: bodyCompositionOf({ weight, height, isMan, age: dayjs(time).diff(person.birthday, 'year') }) }
    : { height, ...girthsOf(weight, isMan) }
}

function recordsOn(person: Person, life: Life, day: number, daysAgo: number) {
  const measured = (Object.keys(life.byHand) as Metric[]).filter(metric => isMeasuredOn(life, metric, day, daysAgo))
  if (!measured.length)
    return []
  const momentAt = momentsOn(life, day)
  return measured.flatMap(metric => occasionsOf(life, metric, day).map(({ time, remark }, occasion) => {
    const source = randomFor(life.id, 'source', metric, day).pick(SOURCES[life.id]?.[metric] ?? [Own])
    const unusual = life.id === FATHER && occasion === 0 ? UNUSUAL[daysAgo]?.[metric] : undefined
    // Whoever is not the person himself enters a reading later in the day.
    const delay = [Own, Device, Watch].includes(source) ? 0 : 95 * MINUTE
    const record = { metric, value: unusual ?? metrics[metric].valueAt(momentAt(time)), time, createdAt: Math.min(time + delay, Date.now()), source, remark }
    return { ...record, ...detailsOf(person, record, () => metrics.heartRate.valueAt(momentAt(time))) }
  }))
}

/** The tag of a glucose that no one has tagged by hand. */
export function glucoseTagAt(life: Life, time: number) {
  const day = dayOf(time)
  if (time < timeOn(day, 8))
    return '空腹'
  if (time >= timeOn(day, 21))
    return '睡前'
  return mealsOn(life, day).some(meal => meal.time <= time && time <= meal.time + 2.5 * HOUR) ? '餐后' : '餐前'
}

function monitorRecordsOn(life: Life, day: number): NewRecord[] {
  const momentAt = momentsOn(life, day)
  return Array.from({ length: 24 * 60 / MONITOR_MINUTES }, (_, slot) => timeOn(day) + slot * MONITOR_MINUTES * MINUTE)
    .map(time => ({ metric: 'glucose', value: metrics.glucose.valueAt(momentAt(time)), time, createdAt: time, source: ContinuousMonitor, remark: glucoseTagAt(life, time) }))
}

export function pastRecordsOf(person: Person): NewRecord[] {
  const life = lifeOf(person)
  if (!life)
    return []
  const today = dayOf(Date.now())
  const days = Array.from({ length: life.id === FATHER ? FATHERS_DAYS : recordedDays().length }, (_, daysAgo) => today - daysAgo).reverse()
  return [
    ...days.flatMap(day => recordsOn(person, life, day, today - day)),
    ...life.id === MOTHER ? days.slice(-MONITOR_DAYS).flatMap(day => monitorRecordsOn(life, day)) : [],
  ].filter(({ time }) => time <= Date.now())
}
