import type { WatchLastLocation } from './guarding'
import { toDateObject } from '@/utils/DateUtils'
import { parsePlace } from './geography'

const HOUR = 3_600_000
const LOW_POWER = 20

/** How long ago a position came. */
function ageOf(time: string) {
  const hours = Math.floor((Date.now() - toDateObject(time).getTime()) / HOUR)
  if (Number.isNaN(hours))
    return '--'
  if (hours >= 24)
    return `${Math.floor(hours / 24)}天前`
  return hours > 0 ? `${hours}小时前` : '刚刚'
}

/** What is known of a 4G watch. Without a position there is no address or time of one either. */
export function watchWhereabouts({ wifiLocation, position, createTime, power }: WatchLastLocation) {
  const place = parsePlace(wifiLocation)
  const level = Number.parseInt(String(power), 10) || 0
  return {
    place,
    address: (place && position) || '--',
    age: place && createTime ? ageOf(createTime) : '--',
    time: (place && createTime) || '--',
    /** Undefined while the watch is not online. */
    battery: power === undefined || power === null || power === '' ? undefined : { level, isLow: level < LOW_POWER },
  }
}
