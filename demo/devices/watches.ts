// Which watches are in the air, and on whose wrist.
import type { WatchLabel } from '../server/data/cast'
import type { SimulatedDevice } from './central'
import { ApiModel } from '@/api/model'
import { disconnectWatch } from '@/bluetooth/runtime'
import { emitAppEvent } from '@/events'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'
import { offerControls, phoneState } from '../phone/controls'
import { bindingOf, FATHER, FATHERS_WATCH, FOUR_G_MODELS, fourGBindingOf, FREE_WATCHES, MOTHER, MOTHERS_WATCH } from '../server/data/cast'
import { randomFor } from '../server/data/random'
import { MINUTE, NOT_YET_UPLOADED } from '../server/data/readings/calendar'
import { firstVersionOf } from '../server/watch/firmware'
import { careDevice } from './careDevice'
import { setSurroundings } from './central'
import { watchFamilies } from './families'
import { scaleAround } from './scales'
import { testPeripheral } from './testPeripheral'
import './fourG'

/** Plain data, so that it outlives a reload of the browser. `sensors.ts` says what it has measured. */
export interface Watch extends WatchLabel {
  wearerId: number
  /** Who wore it before, up to which time. Their records stay on it until it is cleared. */
  formerWearers?: { id: number, until: number }[]
  /** The time of its oldest record. */
  holdsSince: number
  wasCleared: boolean
  /** Of its firmware. */
  version: string
  /** It has left its normal mode to take a new one. An X5 still connects then, but wants the rest. */
  isInBootLoader?: boolean
  /** How an X5 or ET620 takes a new one. Only the first can do without the rest of it. */
  kind?: 'double backup' | 'boot loader' | 'single flash'
  /** In percent, in place of its family's usual one. */
  battery?: number
  /** For the family's simulation: its settings, and how far it has handed its records over. */
  memory: Record<string, any>
}

/** A little more than the back end lacks. */
const HISTORY_MINUTES = NOT_YET_UPLOADED / MINUTE + 10

const NO_ONE = 0
const STRANGER = -1
/** In dBm: a watch that is about to be bound lies beside the phone, and so heads the list of a scan. */
const BESIDE_THE_PHONE = -42

const world = phoneState('watches', () => ({ watches: [] as Watch[] }))
const devices = new WeakMap<Watch, SimulatedDevice | undefined>()

const minutesAgo = (minutes: number) => (Math.floor(Date.now() / MINUTE) - minutes) * MINUTE

function newWatch(label: WatchLabel, wearerId: number): Watch {
  return { ...label, wearerId, holdsSince: minutesAgo(HISTORY_MINUTES), wasCleared: false, version: firstVersionOf(label.model), memory: {} }
}

const isFree = (watch: Watch) => FREE_WATCHES.some(({ mac }) => mac === watch.mac)

/** Whoever has bound one of the free watches wears it. It keeps its older records until it is cleared. */
function putOnBoundWatch() {
  const { id, bluetooth } = appCache.get('user-info') || {}
  const bound = world.watches.find(watch => isFree(watch) && watch.mac === bluetooth)
  if (bound && id)
    bound.wearerId = id
}

export function watchesAround() {
  // Made at first use, since a test sets its clock after the phone's reset.
  if (!world.watches.length)
    world.watches.push(newWatch(FATHERS_WATCH, FATHER), newWatch(MOTHERS_WATCH, MOTHER), ...FREE_WATCHES.map(label => newWatch(label, NO_ONE)))
  putOnBoundWatch()
  return world.watches
}

/** The person's watch of this model, made if he has none yet. It is in the air from now on, but not bound. */
export function wearWatch(wearerId: number, model: string) {
  const watches = watchesAround()
  const own = watches.find(watch => watch.wearerId === wearerId && watch.model === model)
  if (own)
    return own
  const { between } = randomFor('watch', wearerId, model)
  const mac = Array.from({ length: 6 }, () => between(0x10, 0xFE).toString(16)).join(':').toUpperCase()
  watches.push(newWatch({ model, mac, serial: `${model.replace(/\W|_/g, '')}26${between(1_000_000, 9_999_999)}` }, wearerId))
  return watches.slice(-1)[0]
}

/** The watch goes to another wrist. */
export function passWatch(watch: Watch, wearerId: number) {
  watch.formerWearers = [...watch.formerWearers ?? [], { id: watch.wearerId, until: Date.now() }]
  watch.wearerId = wearerId
}

const familyOf = (watch: Watch) => watchFamilies.find(({ models }) => models.includes(watch.model))

/** Always the same object for one watch, so that a test can change how it answers. */
export function deviceOf(watch: Watch) {
  if (!devices.has(watch)) {
    const device = familyOf(watch)?.simulate(watch)
    if (device && isFree(watch))
      device.advertisement.RSSI = BESIDE_THE_PHONE
    devices.set(watch, device)
  }
  return devices.get(watch)
}

/** Every watch that is around now holds the records of so many minutes. */
export function setHistorySize(minutes: number) {
  watchesAround().forEach(watch => Object.assign(watch, { holdsSince: minutesAgo(minutes), wasCleared: false }))
}

/** `demo.watchSettings()` shows what the user's watch is set to. */
function watchSettings() {
  const { bluetooth } = appCache.get('user-info') || {}
  const worn = watchesAround().find(({ mac }) => mac === bluetooth)
  return worn && (familyOf(worn)?.describe?.(worn) ?? worn.memory)
}

/**
 * `demo.giveWatch('Q3')` binds a watch of that model to the signed-in person, and the app connects it.
 * `demo.giveWatch('ZE12', 1002)` gives it to a member of his family.
 */
async function giveWatch(model: string, id = Number(storage.get('user-id'))) {
  const isFourG = FOUR_G_MODELS.includes(model)
  if (isFourG && id === storage.get('user-id'))
    await disconnectWatch()
  await ApiModel.main.updateUserInfo({ id, ...isFourG ? fourGBindingOf(model, id) : bindingOf(wearWatch(id, model)) })
  appCache.remove('REPORT_TIME')
  emitAppEvent('watch-bluetooth-connect', { source: 'demo.giveWatch' })
}

/** All watches. The app reads it when it connects. */
function setWatchBattery(battery: number) {
  watchesAround().forEach(watch => Object.assign(watch, { battery }))
}

/** All X5 and ET620. */
function setWatchKind(kind: Watch['kind']) {
  watchesAround().forEach(watch => Object.assign(watch, { kind }))
}

/** A long charge ends what a broken upgrade has left. */
function chargeWatches() {
  watchesAround().forEach(watch => Object.assign(watch, { battery: 100, isInBootLoader: false }))
}

/** Someone else's half upgraded T1, which every scan hears first. */
export function addStranger() {
  const watch = wearWatch(STRANGER, 'T1')
  watch.isInBootLoader = true
  world.watches = [watch, ...world.watches.filter(other => other !== watch)]
  return watch
}

setSurroundings(() => [...watchesAround().flatMap(watch => deviceOf(watch) ?? []), scaleAround(), careDevice, testPeripheral])
offerControls({ giveWatch, watchSettings, setHistorySize, setWatchBattery, setWatchKind, chargeWatches, addStranger })

// A watch's dates name no time zone, and the browser's need not be the demo back end's.
if (globalThis.document)
  document.cookie = `phone-zone=${-new Date().getTimezoneOffset()}; path=/`
