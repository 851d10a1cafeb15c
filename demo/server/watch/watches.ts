import type { Person } from '../data/people'
import { table } from '../state'

type Binding = Pick<Person, 'id' | 'bluetooth' | 'deviceId'>

const formerBindings = table<Binding>()

/** Call it before a person's watch is changed or unbound: what the old one had handed to the phone may still be uploaded. */
export function rememberWatch({ id, bluetooth, deviceId }: Person) {
  formerBindings.push({ id, bluetooth, deviceId })
}

/** Uploads name a watch by its address without colons, or by its serial number. */
export function isWatchOf(person: Person, name: string) {
  return [person, ...formerBindings.filter(({ id }) => id === person.id)]
    .some(({ bluetooth, deviceId }) => !!name && [bluetooth?.replaceAll(':', ''), deviceId].includes(name))
}
