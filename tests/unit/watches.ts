// The app beside the simulated watches and the demo back end, in virtual time.
import type { Watch } from '~demo/devices/watches'
import type { MeasuredType } from '~demo/server/data/readings/measurement'
import { beforeAll, beforeEach, vi } from 'vitest'
import { bytesToHex } from '@/bluetooth/hex'
import { loadWatchRuntime } from '@/bluetooth/runtime'
import { startUp } from '@/services/startUp'
import { listenForWatchConnect, requestWatchConnect } from '@/services/watchConnection'
import { deviceOf, wearWatch } from '~demo/devices/watches'
import { bindingOf, FATHER } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { uploadedReadings } from '~demo/server/data/readings/uploaded'
import { rememberWatch } from '~demo/server/watch/watches'
import { freshBleManager } from './ble'
import { host } from './host'
import { signInAs } from './session'
import { runUntil, settled, START } from './virtualTime'

// Loading takes real time, which virtual time would not wait for.
beforeAll(async () => void await loadWatchRuntime())
beforeEach(() => void freshBleManager())

export * from './virtualTime'

/** Puts a watch of the model on the person's wrist, and binds it to him on the back end. */
export function giveWatch(personId: number, model: string) {
  const watch = wearWatch(personId, model)
  rememberWatch(personById(personId))
  Object.assign(personById(personId), bindingOf(watch))
  return watch
}

/** Starts virtual time and the app, signed in as the wearer of such a watch. Nothing connects yet. */
export function startWithWatch(model: string, personId = FATHER) {
  if (!vi.isFakeTimers())
    vi.useFakeTimers({ now: START })
  const watch = giveWatch(personId, model)
  signInAs(personId)
  startUp()
  listenForWatchConnect()
  return watch
}

/** As when the app comes to the foreground. Resolves when that attempt has ended, however it ended. */
export const showApp = () => settled(requestWatchConnect({ source: 'app.onShow' }))

export const reportsAnnounced = () => host.events.filter(({ name }) => name === 'reportDataSuccess').length

/** Shows the app and runs until the next "reportDataSuccess". */
export async function connectAndReport(limit?: number) {
  const before = reportsAnnounced()
  await showApp()
  await runUntil(() => reportsAnnounced() > before, limit)
}

/** What the back end has stored from this watch under its wearer, in the form of `storedIn`. */
export function uploadedBy(watch: Watch, wanted: MeasuredType) {
  return uploadedReadings
    .filter(({ personId, deviceId, type }) => type === wanted && personId === watch.wearerId && [watch.mac.replaceAll(':', ''), watch.serial].includes(deviceId))
    .map(({ type, time, value }) => ({ type, time, value }))
    .sort((a, b) => a.time - b.time)
}

/** The storage keys, of all users, that say what a report still owes. */
export const gapNotes = () => uni.getStorageInfoSync().keys.filter(key => key.includes('gaps'))

/** A list that fills with what reaches the watch from now on, as hex text. */
export function recordWrites(watch: Watch) {
  const device = deviceOf(watch)!
  const { onWrite } = device
  const writes: string[] = []
  device.onWrite = (characteristicId, bytes, link) => {
    writes.push(bytesToHex(bytes))
    onWrite?.call(device, characteristicId, bytes, link)
  }
  return writes
}
