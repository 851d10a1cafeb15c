import { appCache } from '@/utils/cache'
import { storedSession } from '~demo/storedSession'

/** Leaves the phone as a sign-in of this demo person would. Call it before the first use of a store. */
export function signInAs(personId: number) {
  for (const [key, value] of Object.entries(storedSession(personId)))
    uni.setStorageSync(key, value)
  appCache.setCacheTag(personId)
}
