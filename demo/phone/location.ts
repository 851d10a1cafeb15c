import type * as Real from '@/platform/location'
import { offerControls, phoneState, systemFailure } from './controls'
import { askUser, isLocationServiceOff } from './permissions'

/** How far the coordinates of Chinese maps lie from the satellites', around Hangzhou. */
const GCJ02_SHIFT = { latitude: -0.0023, longitude: 0.0047 }

const phone = phoneState('location', () => ({ latitude: 30.2741, longitude: 120.1551, failure: '' }))

function currentFailure() {
  if (!askUser('location'))
    return 'auth denied'
  return isLocationServiceOff() ? 'system permission denied' : phone.failure
}

export const requestPosition: typeof Real.requestPosition = async ({ type, isHighAccuracy }) => {
  const reason = currentFailure()
  if (reason)
    throw systemFailure('getLocation', reason)
  const shift = type === 'gcj02' ? GCJ02_SHIFT : { latitude: 0, longitude: 0 }
  return { latitude: phone.latitude + shift.latitude, longitude: phone.longitude + shift.longitude, accuracy: isHighAccuracy ? 15 : 65 }
}

/** Carries the phone elsewhere, in WGS-84 degrees. */
export function setLocation(latitude: number, longitude: number) {
  Object.assign(phone, { latitude, longitude })
}

/** `demo.setLocationFailure('timeout')` fails every request with that reason; the empty text ends it. */
export function setLocationFailure(reason: string) {
  phone.failure = reason
}

offerControls({ setLocation, setLocationFailure })
