// What a 4G watch tells the back end by itself, over the mobile network.
import type { Person } from '../data/people'
import type { Place } from '@/domain/safety/geography'
import dayjs from 'dayjs'
import { placeOnMap } from '../../town/plan'
import { DAUGHTER, UNCLE } from '../data/cast'
import { MINUTE } from '../data/readings/calendar'
import { table } from '../state'

const FULL_AT_HOUR = 7

/** In percent, as of a watch that is charged every night. Undefined for any other watch. */
export function fourGPowerOf({ watchType }: Pick<Person, 'watchType'>) {
  return watchType === 1 ? 98 - 2 * ((dayjs().hour() - FULL_AT_HOUR + 24) % 24) : undefined
}

/** On the town's plan, where they don't live with the phone. */
const HOMES: Record<number, { x: number, y: number }> = { [DAUGHTER]: { x: 565, y: 700 }, [UNCLE]: { x: -850, y: -225 } }

/** The person's home, or a place so many metres east of it. */
export function placeFromHome({ id }: Pick<Person, 'id'>, metresEast = 0) {
  const { x, y } = HOMES[id] ?? { x: 0, y: 0 }
  return placeOnMap({ x: x + metresEast, y })
}

interface Report {
  personId: number
  at: number
  /** Missing when the watch has found none. */
  place?: Place
}

const reports = table<Report>()

export function reportPlace({ id }: Person, place?: Place) {
  reports.push({ personId: id, at: Date.now(), place })
}

export function lastReportOf(person: Person): Report {
  return reports.filter(({ personId }) => personId === person.id).at(-1) ?? { personId: person.id, at: Date.now() - 8 * MINUTE, place: placeFromHome(person) }
}
