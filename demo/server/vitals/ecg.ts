import type { Person } from '../data/people'
import type { EcgMeasurement } from '@/domain/vitals/ecg'
import { rhythmText } from '@/domain/vitals/ecg'
import { MOTHER } from '../data/people'
import { randomFor } from '../data/random'
import { dayOf, timeOn } from '../data/readings/calendar'
import { lifeOf } from '../data/readings/lives'
import { metrics } from '../data/readings/metrics'
import { momentsOn } from '../data/readings/moment'
import { ecgPicture } from '../pictures/address'
import { table } from '../state'

interface SavedEcg extends EcgMeasurement {
  userId: number
  time: number
}

/** More than one page of them. */
const DAYS_AGO = [61, 55, 48, 41, 36, 30, 24, 19, 15, 11, 7, 4, 1]
/** Once she measured straight after hurrying up the stairs, and once while still in bed. */
const UNUSUAL: Record<number, { hour: number, hrData: number }> = {
  11: { hour: 16.4, hrData: 106 },
  30: { hour: 5.9, hrData: 57 },
}

/** The report puts the API's address, which ends in /mobile, before a picture's path. */
const onApiHost = (path?: string) => path?.replace(/^\/mobile/, '')

function earlierEcg(userId: number, daysAgo: number): SavedEcg {
  const day = dayOf(Date.now()) - daysAgo
  const unusual = UNUSUAL[daysAgo]
  const time = timeOn(day, unusual?.hour ?? randomFor(userId, 'ecg', day).around(9.5, 1))
  const hrData = unusual?.hrData ?? metrics.heartRate.valueAt(momentsOn(lifeOf({ id: userId })!, day)(time))
  return { userId, time, hrData, state: rhythmText(hrData), fileUrl: onApiHost(ecgPicture(hrData)), dbpData: '', hrvData: null }
}

const ecgs = table(() => DAYS_AGO.map(daysAgo => earlierEcg(MOTHER, daysAgo)))

export function saveEcg(person: Person, measurement: EcgMeasurement) {
  ecgs.push({ ...measurement, fileUrl: onApiHost(measurement.fileUrl), userId: person.id, time: Date.now() })
}

/** Newest first. */
export const ecgsOf = (person: Person) => ecgs.filter(ecg => ecg.userId === person.id).reverse()
