import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import { MeterKind } from '@/domain/devices/meters'
import { people } from '../data/people'
import { personShown } from '../family/family'
import { bindMeter, metersOf } from './meters'

/** A monitor is bound by letting its vendor hand the values to us. */
const isAuthorised = (person: Person) => metersOf(person, MeterKind.ContinuousGlucoseMonitor).length > 0

export function authoriseMonitor(person: Person) {
  if (!isAuthorised(person))
    bindMeter(person, { kind: MeterKind.ContinuousGlucoseMonitor, sn: `C260601${person.id}` })
}

/** What the vendor knows a person by. */
const uniqueIdOf = (personId: number) => `cgm-${personId}`
export const personOfUniqueId = (uniqueId: string) => people.find(({ id }) => uniqueIdOf(id) === uniqueId)

export const glucoseMonitor: Routes = {
  'GET cmg/getStatus/:id': ({ user, params }) => {
    const person = personShown(user, params.id)
    return { status: Number(isAuthorised(person)), uniqueId: uniqueIdOf(person.id) }
  },
}
