import type { Routes } from '../endpoint'
import { MOTHER, people } from '../data/people'
import { personShown } from '../family/family'
import { table } from '../state'

/** The ids of those who have let the monitor's vendor hand their values to us. */
const authorised = table(() => [MOTHER])

export const authoriseMonitor = (personId: number) => void authorised.push(personId)

/** What the vendor knows a person by. */
const uniqueIdOf = (personId: number) => `cgm-${personId}`
export const personOfUniqueId = (uniqueId: string) => people.find(({ id }) => uniqueIdOf(id) === uniqueId)

export const glucoseMonitor: Routes = {
  'GET cmg/getStatus/:id': ({ user, params }) => {
    const { id } = personShown(user, params.id)
    return { status: Number(authorised.includes(id)), uniqueId: uniqueIdOf(id) }
  },
}
