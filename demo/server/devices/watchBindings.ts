// The bound watch stands in its wearer's profile. Here are the time of its binding, and the watches that he had before.
import type { Person } from '../data/people'
import type { WatchDeviceEntry } from '@/domain/devices/deviceList'
import { WATCH_MODELS } from '@/domain/watch/watchModels'
import { FATHER } from '../data/cast'
import { picture } from '../pictures/address'
import { timeText } from '../records/recordAnswer'
import { table } from '../state'
import { fourGPowerOf } from '../watch/fourG'
import { rememberWatch } from '../watch/watches'
import { daysAgo } from './meters'

/**
 * The part of a profile that binding writes and unbinding clears, always as a whole.
 */
type WatchFields = Pick<Person, 'watchType' | 'deviceType' | 'bluetooth' | 'deviceId' | 'imei' | 'watchName'>

/** Above the ids of the meters' bindings, since one path deletes both. */
const FIRST_ID = 5001
/**
 * In days. It follows the former watches below, the last of which was untied 417 days ago.
 */
const DAYS_WORN = 415
/**
 * What a profile holds without a watch. The null deviceType is what boundWatchOf goes by.
 */
const NO_WATCH: WatchFields = { watchType: -1, deviceType: null, bluetooth: null, deviceId: null, imei: null, watchName: null }

/**
 * Turns the nullable profile fields into the texts of a list entry. A deviceType that starts with
 * Q gets the picture of a ring.
 */
function entryOf({ watchType, deviceType, bluetooth, deviceId, watchName }: WatchFields, boundAt: number) {
  const name = watchName ?? ''
  return { deviceType: deviceType ?? '', deviceName: name, watchName: name, deviceCode: deviceId ?? '', mac: bluetooth ?? '', watchType, imageUrl: picture('goods', deviceType?.startsWith('Q') ? 'ring' : 'watch'), bindTime: timeText(boundAt) }
}

const FATHERS_FORMER: WatchFields[] = [
  { watchType: 0, deviceType: 'HUAWEI_10', bluetooth: 'A8:3B:76:42:6D:19', deviceId: 'HUAWEI10254180263', imei: null, watchName: 'HUAWEI_10-6D19' },
  { watchType: 1, deviceType: 'GJ-SH-01', bluetooth: null, deviceId: '867530042118903', imei: '867530042118903', watchName: '4G健康手表' },
]

/**
 * Seven days lie between the two: the first was worn from 430 to 424 days ago, the second from 423
 * to 417.
 */
export const formerWatches = table<WatchDeviceEntry & { personId: number }>(() => FATHERS_FORMER.map((watch, index) =>
  ({ ...entryOf(watch, daysAgo(430 - 7 * index)), id: FIRST_ID + index, personId: FATHER, bindStatus: 0, untieDate: timeText(daysAgo(424 - 7 * index)) })))

/**
 * One row for each binding made while the server runs, in order of time.
 */
const bindTimes = table<{ personId: number, at: number }>()
/**
 * The person's last row holds. Someone without one has the watch since DAYS_WORN days.
 */
const boundAtOf = (person: Person) => bindTimes.filter(({ personId }) => personId === person.id).at(-1)?.at ?? daysAgo(DAYS_WORN)

export function boundWatchOf(person: Person): WatchDeviceEntry | undefined {
  return person.deviceType ? { ...entryOf(person, boundAtOf(person)), id: 0, bindStatus: 1, power: fourGPowerOf(person) } : undefined
}

/** The bound one first. */
export function watchesOf(person: Person): WatchDeviceEntry[] {
  const bound = boundWatchOf(person)
  // A watch that is bound again would otherwise stand in the list twice, as bound and as former.
  const former = formerWatches.filter(({ personId, deviceName }) => personId === person.id && deviceName !== bound?.deviceName)
  return [...bound ? [bound] : [], ...former.map(({ personId, ...entry }) => entry)]
}

/** The longest code that the name holds: "J2203" before "2203". */
export const modelNamedIn = (name: string) => Object.values(WATCH_MODELS).flat().filter(model => name.includes(model)).sort((a, b) => b.length - a.length).at(0)

/**
 * Moves the watch from the profile to the former ones. Gives false, and changes nothing, when none
 * is bound.
 */
export function unbindWatch(person: Person) {
  const bound = boundWatchOf(person)
  if (!bound)
    return false
  // Has to come before the profile is cleared, while the person still carries the watch.
  rememberWatch(person)
  // One above the highest id, and never below FIRST_ID: after the seeded 5001 and 5002 comes 5003.
  const entry = { ...bound, id: Math.max(FIRST_ID, ...formerWatches.map(({ id }) => id + 1)), personId: person.id, bindStatus: 0, power: null, untieDate: timeText(Date.now()) }
  // A watch has one former row for each person, known by its name, so unbinding it again rewrites
  // that row.
  const known = formerWatches.find(({ personId, deviceName }) => personId === person.id && deviceName === bound.deviceName)
  if (known)
    Object.assign(known, entry)
  else
    formerWatches.push(entry)
  Object.assign(person, NO_WATCH)
  return true
}

export function bindWatch(person: Person, watch: WatchFields) {
  // Runs before the new fields and the new time are written, so the old watch is filed with its
  // own data and binding time.
  unbindWatch(person)
  Object.assign(person, watch)
  bindTimes.push({ personId: person.id, at: Date.now() })
}
