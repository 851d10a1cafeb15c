/*
 * Simulates the watch kit behind its plugin, with pairing, one link, event listeners and answers
 * by callback. Calls through the kit enter at call, which reports them to wearKitCalls, serves a
 * planned fault first, and otherwise goes to an own method or to askWatch. Connecting speaks
 * twice: success tells that the search has begun, and a later bleConnectState event tells that the
 * watch is linked. Link, search and pairing are shared by all instances; the end of the app clears
 * the first two and the listeners, but not the pairing.
 */
import type { WatchMethod } from '../devices/huawei/answers'
import type { Watch } from '../devices/watches'
import type * as Real from '@/platform/huaweiWear'
import { BleErrorCode, BleErrorText } from '@/bluetooth/ble/errors'
import { WatchConnectState } from '@/domain/watch/connectState'
import { createListeners } from '@/utils/listeners'
import { answerDelay, later, systemIdOf } from '../devices/central'
import { huaweiFamily } from '../devices/huawei'
import { watchAnswers } from '../devices/huawei/answers'
import { bluetoothSwitches, isReadIgnored, linkLosses, radio } from '../devices/switches'
import { watchesAround } from '../devices/watches'
import { watchNameOf } from '../server/data/cast'
import { offerControls, onAppEnd, onPhoneReset } from './controls'
import { askUser } from './permissions'
import { behindBridge, offerPlugin } from './plugin'

export * from '@/platform/huaweiWear'

type Call<Method extends Real.WearKitMethod> = Real.WearKitFields[Method] & Real.WearKitCallbacks
/** A record goes to `error`; `{ success }` goes to that callback instead. */
type Fault = Real.HuaweiKitFailure | { success: Real.HuaweiKitResult } | 'no answer'

const CONNECT_TIME = 300
const SEARCH_TIME = 19_500
const OK = { resultCode: 0 }
const SETTING_READ = /^get\w+(?:Alarm|Switch)$/

/** For tests: hears of every call, with its fields. */
export const wearKitCalls = createListeners<{ method: Real.WearKitMethod, fields: Record<string, any> }>()

// As on a phone, there is one kit behind all instances, and it holds one link.
const listeners = new Map<number, { event: Real.WearKitEvent, listener: (payload: unknown) => void }>()
const faults = new Map<Real.WearKitMethod, { fault: Fault, times: number }>()
const paired = new Set<Watch>()
let lastListenerId = 0
let link: { watch: Watch } | undefined
let search: object | undefined

/** The next calls of a method go wrong. `demo.failWearKitCall('connectDevice', { resultCode: 20901 })` asks for pairing. */
export function failWearKitCall(method: Real.WearKitMethod, fault: Fault, times = 1) {
  // Takes the place of a plan still left for the method; plans do not add up.
  faults.set(method, { fault, times })
}

export const wearKitWatch = () => link?.watch

const bleFailure = (code: number) => ({ code, message: BleErrorText[code] })
/**
 * A watch answers to its MAC and to the system's id for it, so callers may pass either.
 */
const isNamed = (watch: Watch, identify: string) => [watch.mac, systemIdOf(watch.mac)].includes(identify)
const huaweiWatch = (identify: string) => watchesAround().find(watch => huaweiFamily.models.includes(watch.model) && isNamed(watch, identify))

function emit(wanted: Real.WearKitEvent, payload: unknown) {
  // Goes over a copy, so listeners may come and go while the event is being told.
  [...listeners.values()].forEach(({ event, listener }) => event === wanted && listener(payload))
}

function dropLink() {
  if (link)
    later(0, () => emit('bleConnectState', { state: WatchConnectState.WAITING }))
  link = undefined
}

function connectDevice({ identify, success, error }: Call<'connectDevice'>) {
  // A fresh object marks this search as the current one. A newer connect, a disconnect, the app's
  // end or a reset changes search, and the old look then stops without calling back.
  const own = search = {}
  function look(searched: number) {
    if (search !== own)
      return
    // Checked at every look, so a radio switched off in mid-search ends it with an error; a
    // refused permission is named before the radio.
    const obstacle = !askUser('bluetooth') ? BleErrorCode.APP_BLE_DENIED : !radio.isOn && BleErrorCode.SYS_BLE_SWITCH_OFF
    if (obstacle) {
      emit('error', bleFailure(obstacle))
      return error(bleFailure(obstacle))
    }
    if (searched === CONNECT_TIME)
      success(OK)
    const watch = radio.isOutOfRange ? undefined : huaweiWatch(identify)
    // Looks come at 300, 600 and so on up to 19 500 ms, 65 in all. After the last one the search
    // ends without an event or an error, though success was told at the first.
    if (!watch)
      return searched < SEARCH_TIME && later(CONNECT_TIME, () => look(searched + CONNECT_TIME))
    // A watch that was not let go keeps the kit's one link.
    if (link && link.watch !== watch)
      return error(bleFailure(BleErrorCode.ALREADY_CONNECTED))
    // A new object even for the same watch: askWatch compares links by identity, so requests from
    // before a reconnect fail as not connected.
    link = { watch }
    paired.add(watch)
    emit('bleConnectState', { state: WatchConnectState.CONNECTED, deviceId: identify })
  }
  later(CONNECT_TIME, () => look(CONNECT_TIME))
}

function disconnectDevice({ identify, success }: Call<'disconnectDevice'>) {
  // Ends the search whichever watch it is for, while the link goes only if identify names its
  // watch. Success is told in both cases.
  search = undefined
  if (link && isNamed(link.watch, identify))
    dropLink()
  later(answerDelay(), () => success(OK))
}

function unbindDevice({ identify, success }: Call<'unbindDevice'>) {
  // Takes away only the pairing; a link to the watch stays.
  paired.delete(huaweiWatch(identify)!)
  later(answerDelay(), () => success(OK))
}

function getDeviceList({ success }: Call<'getDeviceList'>) {
  const message = [...paired].map((watch): Real.HuaweiBoundDevice => ({ DeviceName: watchNameOf(watch), DeviceSn: watch.serial, DeviceMac: watch.mac }))
  later(answerDelay(), () => success({ ...OK, message }))
}

function askWatch(method: WatchMethod, { success, error, ...fields }: Call<WatchMethod>) {
  const own = link
  // A linked watch that is silent brings neither success nor error. Without a link this is
  // skipped, and the caller gets an error.
  if (own && (radio.isSilent || (SETTING_READ.test(method) && isReadIgnored())))
    return
  // The answer may be one frame or a list of them. Each gets its own callback, so success can be
  // called several times for one request.
  const frames = own ? [watchAnswers[method](own.watch, fields as never)].flat() : []
  function deliver() {
    // Checked before each frame, so a link lost half-way turns the remaining frames into a single
    // error.
    if (!own || link !== own)
      return error(bleFailure(BleErrorCode.DEVICE_NOT_CONNECTED))
    const frame = frames.shift()!
    if (frame.resultCode)
      error(frame as Real.HuaweiKitFailure)
    else
      success(frame)
    if (frames.length)
      later(answerDelay(), deliver)
  }
  later(answerDelay(), deliver)
}

const ownMethods = { connectDevice, disconnectDevice, unbindDevice, getDeviceList }

function call(method: Real.WearKitMethod, options: Call<Real.WearKitMethod>) {
  const { success, error, ...fields } = options
  wearKitCalls.tell({ method, fields })
  const planned = faults.get(method)
  // With times = 2 the next two calls meet the fault and the third goes through.
  if (planned && planned.times-- > 0) {
    const { fault } = planned
    return fault !== 'no answer' && later(answerDelay(), () => 'success' in fault ? success(fault.success) : error(fault))
  }
  if (method in ownMethods)
    ownMethods[method as keyof typeof ownMethods](options as never)
  else
    askWatch(method as WatchMethod, options)
}

const methods = Object.keys({ ...ownMethods, ...watchAnswers }) as Real.WearKitMethod[]
const kit = {
  ...Object.fromEntries(methods.map(method => [method, (options: never) => void call(method, options)])),
  on(event, listener) {
    // The count goes on after a reset, so an id from before it can't remove a newer listener.
    listeners.set(++lastListenerId, { event, listener })
    return lastListenerId
  },
  off: (_, listenerId) => void listeners.delete(listenerId),
} as Real.HuaweiWearKitByJs

class HuaweiWearKitByJs {
  /**
   * An object returned from a constructor replaces the new instance, so each one is a bridge to
   * the same kit.
   */
  constructor() {
    // The app gets each of its instances through the bridge.
    return behindBridge('td-watch', kit, 'imported')
  }
}

offerPlugin('td-watch', { HuaweiWearKitByJs }, 'imported')

linkLosses.add(dropLink)
bluetoothSwitches.add(isOn => later(0, () => emit('bleState', isOn)))
offerControls({ failWearKitCall })

onAppEnd(() => {
  listeners.clear()
  link = search = undefined
})

onPhoneReset(() => {
  for (const collection of [listeners, faults, paired, wearKitCalls])
    collection.clear()
  link = search = undefined
})
