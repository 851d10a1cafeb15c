// The back end's offset follows the newest reading it has, so it moves past a day that the watch failed to give.
// The phone remembers the data types with such a gap, for each user, until all their days are read and uploaded.
import { appCache } from '@/utils/cache'

export const typesWithGap = () => appCache.get('watch-report-gaps') || []

export function markGap(dataType: string) {
  appCache.set('watch-report-gaps', [...new Set([...typesWithGap(), dataType])])
}

export function clearGap(dataType: string) {
  const left = typesWithGap().filter(type => type !== dataType)
  if (left.length)
    appCache.set('watch-report-gaps', left)
  else
    appCache.remove('watch-report-gaps')
}
