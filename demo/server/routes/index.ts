import { family } from './family'

export const families = [
  family,
]
