import { family } from './family'
import { healthIndex } from './healthIndex'
import { login } from './login'
import { marketing } from './marketing'
import { upload } from './upload'
import { user } from './user'

export const families = [
  family,
  healthIndex,
  login,
  marketing,
  upload,
  user,
]
