// The normal ranges that the back end holds for a person, in mmol/L.
import type { Person } from '../data/people'
import { MOTHER } from '../data/cast'

export const USUAL_GLUCOSE_STANDARD = { min: 3.9, max: 7.8 }

/** The mother's doctor has set her a range of her own. */
export const glucoseStandardOf = (person: Person) => person.id === MOTHER ? { min: 4.4, max: 9 } : USUAL_GLUCOSE_STANDARD

export function bloodFatStandardOf(person: Person) {
  return { minTc: 2.8, maxTc: 5.2, minTg: 0.56, maxTg: 1.7, minHdl: person.sex === '1' ? 1.04 : 1.29, maxHdl: 2, minLdl: 1.5, maxLdl: 3.4 }
}
