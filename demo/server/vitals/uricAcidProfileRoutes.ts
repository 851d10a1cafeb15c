/*
 * Keeps the height, weight and smoking and drinking habits that belong to a person's uric acid
 * profile. Both routes resolve the person through `personShown` and share one table, which holds
 * at most one row per person.
 */
import type { Routes } from '../endpoint'
import type { UricAcidProfile } from '@/domain/vitals/uricAcidProfile'
import { FATHER, MOTHER } from '../data/cast'
import { personShown } from '../family/family'
import { table } from '../state'

const profiles = table<UricAcidProfile & { personId: number }>(() => [
  { personId: FATHER, height: 171, weight: 74.5, smokeState: 0, drinkState: 1 },
  { personId: MOTHER, height: 158, weight: 58.2, smokeState: 0, drinkState: 0 },
])

export const uricAcidProfile: Routes = {
  'POST customer/uricAcid/getUserOtherInfo': ({ user, params }): UricAcidProfile => {
    const person = personShown(user, params.id)
    // Someone without a stored profile gets the height and weight of the person's own record; the
    // two habits are then absent.
    return profiles.find(({ personId }) => personId === person.id) ?? { height: person.height, weight: person.weight }
  },

  'POST customer/uricAcid/updateOtherInfo': ({ user, params }) => {
    const personId = personShown(user, params.id).id
    const { height, weight, smokeState, drinkState } = params
    const profile = { personId, height: Number(height), weight: Number(weight), smokeState, drinkState }
    const index = profiles.findIndex(stored => stored.personId === personId)
    // A new person has index -1 and is put at the end, where `splice` finds nothing to remove.
    // Otherwise the one old row is replaced.
    profiles.splice(index < 0 ? profiles.length : index, 1, profile)
  },
}
