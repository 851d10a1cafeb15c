import { family } from './family'
import { healthIndex } from './healthIndex'
import { marketing } from './marketing'

export const families = [
  family,
  healthIndex,
  marketing,
]
