import { family } from './family'
import { healthIndex } from './healthIndex'
import { login } from './login'
import { marketing } from './marketing'
import { messages } from './messages'
import { upload } from './upload'
import { user } from './user'

export const families = [
  family,
  healthIndex,
  login,
  marketing,
  messages,
  upload,
  user,
]
