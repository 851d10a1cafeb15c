import { family } from './family'
import { marketing } from './marketing'

export const families = [
  family,
  marketing,
]
