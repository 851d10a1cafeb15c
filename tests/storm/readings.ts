// Compares what leaves the phone, and what the back end has, with what the watches have really measured.
import type { OwnedWatch, World } from './world'
import type { BluetoothDataUpload } from '@/domain/watch/uploads'
import type { MeasuredType, Measurement } from '~demo/server/data/readings/measurement'
import { isDeepStrictEqual } from 'node:util'
import dayjs from 'dayjs'
import { storedIn } from '~demo/devices/sensors'
import { givenUpBy } from '~demo/devices/x3/history'
import { uploadedReadings } from '~demo/server/data/readings/uploaded'
import { uploadFormats } from '~demo/server/watch/uploads'
import { bindingFor, keepsHistory, nameOf, ownerAt } from './world'

const TYPES = ['heartRate', 'bloodOxygen', 'steps', 'sleep', 'bloodPressure', 'temperature'] as const
/**
 * Types that heldBy() leaves out for a model, so that no report is expected to bring them.
 */
const LACKING: Record<string, MeasuredType[]> = { HUAWEI_10: ['bloodPressure', 'temperature'] }

const keyOf = ({ type, time }: Measurement) => `${type} ${time}`
/**
 * An upload may name its watch by the Bluetooth address without colons or by the serial number.
 */
const isNamed = ({ watch }: OwnedWatch, deviceId: string) => [bindingFor(watch).bluetooth.replaceAll(':', ''), watch.serial].includes(deviceId)
const hasRepeats = (readings: Measurement[]) => new Set(readings.map(keyOf)).size < readings.length

function summaryOf(readings: Measurement[]) {
  // Needs at least one reading; the callers check the length first.
  return `${readings.length} readings, such as ${readings[0].type} of ${dayjs(readings[0].time).format('MM-DD HH:mm:ss')}`
}

function notMeasuredBy({ watch, atStart }: OwnedWatch, readings: Measurement[]) {
  const types = [...new Set(readings.map(({ type }) => type))]
  // What was stored at the start always counts. After a clearing the present store is added, and
  // its value wins where type and time are the same.
  const measured = types.flatMap(type => [...storedIn(atStart, type), ...watch.wasCleared ? storedIn(watch, type) : []] as Measurement[])
  const values = new Map(measured.map(reading => [keyOf(reading), reading.value]))
  // A reading with an unknown type or time finds undefined here and is reported too. Values may be
  // objects, hence the deep comparison.
  return readings.filter(reading => !isDeepStrictEqual(values.get(keyOf(reading)), reading.value))
}

export function checkUpload(world: World, upload: BluetoothDataUpload, token: string | undefined) {
  const { userId, deviceId, deviceType } = upload
  const owned = world.watches.find(owned => isNamed(owned, deviceId))
  if (!token?.startsWith(`demo-token-${userId}-`))
    world.fault(`readings of ${userId} were sent with ${token ?? 'no token'}`)
  // Returns, as everything below needs a known watch of the right model.
  if (owned?.watch.model !== deviceType)
    return world.fault(`an upload for ${userId} from an ${deviceType} names ${owned ? nameOf(owned) : deviceId}`)

  const readings = uploadFormats.find(({ models }) => models.includes(deviceType))!.decode(upload, text => dayjs(text).valueOf())
  const foreign = notMeasuredBy(owned, readings)
  if (foreign.length)
    world.fault(`${nameOf(owned)} never measured what was sent in its name: ${summaryOf(foreign)}`)
  // A reading must come from a time when the user was wearing the watch. Watches that keep a
  // history are excepted when the upload is for their owner.
  const someoneElses = readings.filter(({ time }) => ownerAt(owned.watch, time) !== userId && !(keepsHistory(owned.watch) && owned.ownerId === userId))
  if (someoneElses.length)
    world.fault(`${nameOf(owned)} has measured someone else than ${userId}: ${summaryOf(someoneElses)}`)
  if (hasRepeats(readings))
    world.fault(`an upload of ${upload.dataType} from ${nameOf(owned)} holds a reading twice`)
}

/**
 * A reading taken at the very moment of the clearing is no longer owed.
 */
const isOwedTo = ({ ownerId, watch, clearedAt }: OwnedWatch) => ({ time }: Measurement) => time > clearedAt && ownerAt(watch, time) === ownerId

/** What the watch holds of its owner now, and so what its next report has to bring. */
export function heldBy(owned: OwnedWatch) {
  const { watch } = owned
  return TYPES.filter(type => !LACKING[watch.model]?.includes(type)).flatMap(type => storedIn(watch, type) as Measurement[]).filter(isOwedTo(owned))
}

/** What the watch has forgotten on the app's word, other than in a clearing. */
export function forgottenBy(world: World, owned: OwnedWatch) {
  const { watch } = owned
  // While a clearing is still owed, nothing is counted as forgotten.
  return watch.model === 'X3' && !world.app.isClearingOwed(bindingFor(watch).bluetooth)
    ? TYPES.flatMap(type => givenUpBy(watch, type) as Measurement[]).filter(isOwedTo(owned))
    : []
}

export function checkStored(world: World, owned: OwnedWatch, due: Measurement[], what: string) {
  const stored = uploadedReadings.filter(({ personId, deviceId }) => personId === owned.ownerId && isNamed(owned, deviceId))
  const keys = new Set(stored.map(keyOf))
  // Works in one direction: each reading that is due must be stored, while stored ones that aren't
  // due are accepted.
  const missing = due.filter(reading => !keys.has(keyOf(reading)))
  if (missing.length)
    world.fault(`the back end lacks what ${nameOf(owned)} ${what}: ${summaryOf(missing)}`)
  if (hasRepeats(stored))
    world.fault(`a reading of ${nameOf(owned)} is stored twice`)
}
