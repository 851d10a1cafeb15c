/*
 * Holds the guarded areas and fall settings in two shared tables, both starting with entries for
 * UNCLE, and finds a person's rows in them. The lookups hand out the stored rows themselves, so a
 * caller that changes one changes the table.
 */
import type { Person } from '../data/people'
import type { AreaConfig, FallWarningSettings } from '@/domain/safety/guarding'
import { addressAt } from '../../town/addresses'
import { UNCLE } from '../data/cast'
import { table } from '../state'
import { placeFromHome } from '../watch/fourG'

type Area = AreaConfig & { id: number }

/** Half a kilometre around the person's home. */
export function homeArea(person: Pick<Person, 'id'>): Area {
  const home = placeFromHome(person)
  // Uses the person's id as the area's id, which suffices for a single area per person; areas
  // added later get theirs from nextId.
  return { id: person.id, targetUserId: person.id, name: addressAt(home), centerLat: home.latitude, centerLng: home.longitude, radius: 500, alertTargets: 'EMERGENCY,BUTLER', reportInterval: 10, exitNotify: 1 }
}

export const areas = table(() => [homeArea({ id: UNCLE })])
export const fallSettings = table((): FallWarningSettings[] => [{ targetUserId: UNCLE, fallSwitch: 0, fallGrade: 4, alertTargets: 'EMERGENCY,BUTLER' }])

export const areasOf = ({ id }: Person) => areas.filter(({ targetUserId }) => targetUserId === id)
export const fallSettingsOf = ({ id }: Person) => fallSettings.find(({ targetUserId }) => targetUserId === id)

/** Both 1 for on, as the settings of a ZE12 say it. */
export function guardStatusOf(person: Person) {
  // The two switches are stored the opposite way round: exitNotify is on at 1, fallSwitch at 0. A
  // person without an area or settings reads as off.
  return {
    geofenceStatus: areasOf(person)[0]?.exitNotify === 1 ? 1 : 0,
    fallAlertStatus: fallSettingsOf(person)?.fallSwitch === 0 ? 1 : 0,
  }
}
