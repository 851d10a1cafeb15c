import type { ScaleUser } from '../api/config'
import { ageInYears, toDateValue } from './dates'

/** 1 for a man, as the vendor's cloud wants it. */
export const genderFlag = (gender: unknown) => ['male', 1, '1'].includes(gender as string) ? 1 : 0

/** 0 for a man, as every scale wants it. */
export const scaleSexOf = ({ gender }: Partial<ScaleUser>) => 1 - genderFlag(gender)

export const ageOf = ({ age, birthday }: Partial<ScaleUser>) => age || ageInYears(toDateValue(birthday ?? ''))
