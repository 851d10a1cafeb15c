/*
 * Produces the fence-exit and fall alarms of a wearer, old and new. The past is not stored:
 * pastExits and pastFalls build it anew for each call from draws keyed by person, kind and day.
 * Only alarms raised while the server runs go into newAlarms, through walkWatch and fall, and
 * alarmsOf puts them in front of the past. Both kinds are built by alarm, which falls back on the
 * last reported place and the first guarded area.
 */
import type { Person } from '../data/people'
import type { WarningRecord } from '@/domain/safety/guarding'
import { distanceBetween } from '@/domain/safety/geography'
import { AlarmType } from '@/domain/safety/guarding'
import { addressAt } from '../../town/addresses'
import { isLocated } from '../account/accountRoutes'
import { randomFor } from '../data/random'
import { dayOf, timeOn } from '../data/readings/calendar'
import { timeText } from '../records/recordAnswer'
import { nextId, table } from '../state'
import { lastReportOf, placeFromHome, reportPlace } from '../watch/fourG'
import { areasOf, fallSettingsOf, homeArea } from './guarding'

interface Alarm extends WarningRecord {
  /**
   * Kept for filtering only; alarmsOf strips personId and type before it answers.
   */
  personId: number
  type: AlarmType
}

/**
 * Counts today, so the exits reach back 44 days. The falls have their own list of days and are not
 * bound by it.
 */
const PAST_DAYS = 45
/** Days ago on which the wearer fell. */
const FALLS = [2, 16, 37]
/** Above the ids of those that the past has raised. */
const FIRST_NEW_ID = 10_000_000

const newAlarms = table<Alarm>()

/**
 * The defaults serve raise, which passes only an id: the alarm then takes the wearer's last
 * reported place and first area. Without a place, the address and coordinates stay empty.
 */
function alarm(person: Person, type: AlarmType, at: number, { id = 0, place = lastReportOf(person).place, area = areasOf(person)[0] } = {}): Alarm {
  return {
    id,
    personId: person.id,
    type,
    alarmTypeDesc: type === AlarmType.Fall ? '跌倒告警' : '离开安全区域',
    alarmTime: timeText(at),
    alarmAddress: place && addressAt(place),
    alarmLat: place?.latitude,
    alarmLng: place?.longitude,
    centerLat: area?.centerLat,
    centerLng: area?.centerLng,
    radius: area?.radius,
    fenceName: area?.name,
  }
}

/** Three today, the second without an address and the third without a place; one or two on most other days. */
function pastExits(person: Person) {
  // Past exits are measured against the home area, so a wearer with no stored area has a history
  // too. Its radius of 500 m lies below the 620 m at which the drawn exits begin.
  const area = homeArea(person)
  const now = Date.now()
  return Array.from({ length: PAST_DAYS }, (_, daysAgo) => dayOf(now) - daysAgo).flatMap((day) => {
    const { between } = randomFor(person.id, 'exits', day)
    const midnight = timeOn(day)
    // Today's times are shares of the time elapsed: at 10:00 they are 9:00, 8:00 and 7:00, so none
    // lies in the future.
    const isToday = day === dayOf(now)
    // Today's lie between midnight and now, whenever that is.
    const times = isToday ? [0.9, 0.8, 0.7].map(share => midnight + share * (now - midnight)) : Array.from({ length: between(0, 2) }, () => timeOn(day, between(7, 19) + between(0, 59) / 60))
    // Sorted before numbering, so index 0 is the newest of its day. The index then decides the id
    // and which of today's exits lose their address or place.
    return times.sort((a, b) => b - a).map((at, index) => {
      // Ten ids are set aside per day. For a day numbered 20000, exits start at 200000 and falls
      // at 200005, so one person's two kinds do not collide. A negative distance lies west of
      // home.
      const exit = alarm(person, AlarmType.FenceExit, at, { id: 10 * day + index, area, place: placeFromHome(person, between(0, 1) ? between(620, 1500) : -between(620, 1500)) })
      if (isToday && index > 0)
        exit.alarmAddress = ''
      return isToday && index > 1 ? { ...exit, alarmLat: null, alarmLng: null } : exit
    })
  })
}

function pastFalls(person: Person) {
  return FALLS.map((daysAgo, index) => {
    const day = dayOf(Date.now()) - daysAgo
    const { between } = randomFor(person.id, 'falls', day)
    // The 0.4 is a share of an hour, so each fall happens at 24 minutes past.
    return alarm(person, AlarmType.Fall, timeOn(day, between(8, 17) + 0.4), { id: 10 * day + 5 + index, area: undefined, place: placeFromHome(person, between(40, 320)) })
  })
}

/** The newest first. */
export function alarmsOf(person: Person, type: AlarmType, date: string): WarningRecord[] {
  // Both pasts come newest first, and new alarms are stamped with the moment they are raised, so
  // putting them in front keeps the order. The reverse works on the array that filter has made and
  // leaves the table as it is.
  const past = type === AlarmType.Fall ? pastFalls(person) : pastExits(person)
  return [...newAlarms.filter(alarm => alarm.personId === person.id && alarm.type === type).reverse(), ...past]
    .filter(({ alarmTime }) => alarmTime.startsWith(date))
    .map(({ personId, type, ...record }) => record)
}

function raise(person: Person, type: AlarmType) {
  // The lower bound lifts the first new alarm to 10,000,000, clear of the ids computed from day
  // numbers.
  newAlarms.push(alarm(person, type, Date.now(), { id: Math.max(FIRST_NEW_ID, nextId(newAlarms)) }))
}

/** The watch is so many metres east of its wearer's home now. It keeps that to itself unless he lets it report. */
export function walkWatch(person: Person, metres: number) {
  if (!isLocated(person))
    return
  const place = placeFromHome(person, metres)
  // Must come before raise, which passes no place: alarm reads the last report, and would
  // otherwise name where the watch was before this walk.
  reportPlace(person, place)
  const area = areasOf(person)[0]
  // Only the first area counts, and a watch exactly on its edge is still inside. Each walk that
  // ends outside raises an alarm, even if the watch was outside already.
  if (area?.exitNotify === 1 && distanceBetween(place, { latitude: area.centerLat, longitude: area.centerLng }) > area.radius)
    raise(person, AlarmType.FenceExit)
}

export function fall(person: Person) {
  // For falls, 0 means on. A wearer without stored settings raises nothing.
  if (fallSettingsOf(person)?.fallSwitch === 0)
    raise(person, AlarmType.Fall)
}
