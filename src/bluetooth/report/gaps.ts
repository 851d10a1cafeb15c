// The back end's offset follows the newest reading it has, so it moves past older ones that a report has not brought yet.
// Only the phone knows of such a gap: it remembers where the data type began, for each user and watch, also over a sign-out.
import { appCache } from '@/utils/cache'

/** No report reaches further back than a week, so the note of a watch or user that never returns may go by then. */
const LIFETIME_SECONDS = 8 * 86_400

const keyOf = (deviceId: string) => `watch-report-gaps__${deviceId}` as const

export const gapsOf = (deviceId: string) => appCache.get(keyOf(deviceId)) || {}

export function storeGaps(deviceId: string, offsetByDataType: Record<string, number>) {
  if (Object.keys(offsetByDataType).length)
    appCache.set(keyOf(deviceId), offsetByDataType, LIFETIME_SECONDS)
  else
    appCache.remove(keyOf(deviceId))
}
