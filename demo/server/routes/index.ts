import { family } from './family'
import { healthIndex } from './healthIndex'
import { login } from './login'
import { marketing } from './marketing'
import { messages } from './messages'
import { serviceCards } from './serviceCards'
import { upload } from './upload'
import { user } from './user'

export const families = [
  family,
  healthIndex,
  login,
  marketing,
  messages,
  serviceCards,
  upload,
  user,
]
