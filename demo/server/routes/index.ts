/*
 * Gathers the route tables of this folder into one array, without running or merging them.
 */
import { account } from './account'
import { activities } from './activities'
import { agreements } from './agreements'
import { clockIn } from './clockIn'
import { ecg } from './ecg'
import { family } from './family'
import { healthIndex } from './healthIndex'
import { healthTab } from './healthTab'
import { home } from './home'
import { hrv } from './hrv'
import { login } from './login'
import { marketing } from './marketing'
import { membership } from './membership'
import { messages } from './messages'
import { meters } from './meters'
import { monitor } from './monitor'
import { organization } from './organization'
import { pay } from './pay'
import { plans } from './plans'
import { pressure } from './pressure'
import { science } from './science'
import { serviceCards } from './serviceCards'
import { shop } from './shop'
import { upload } from './upload'
import { user } from './user'
import { watchData } from './watchData'

/**
 * A new table needs its import and an entry here. The tables ecg, family and login are keyed by
 * method and path, and the array itself does not reveal a key that two tables share, so check for
 * that before adding a route.
 */
export const families = [
  account,
  activities,
  agreements,
  clockIn,
  ecg,
  family,
  healthIndex,
  healthTab,
  home,
  hrv,
  login,
  marketing,
  membership,
  messages,
  meters,
  monitor,
  pay,
  plans,
  organization,
  pressure,
  serviceCards,
  shop,
  science,
  upload,
  user,
  watchData,
]
