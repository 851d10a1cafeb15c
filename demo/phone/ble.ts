/*
 * Answers the app's Bluetooth calls from the simulated devices, the radio's switches and the
 * permissions. Each asynchronous call first passes `begin`, which applies prepared faults and
 * checks the adapter; calls about a device then look up its open link. An app opens the adapter,
 * discovers, connects and only then reaches characteristics, while found devices and values arrive
 * through listeners. The adapter's state is replaced as a whole when it closes, which also ends a
 * running discovery and pending connection attempts, as they no longer find themselves in it.
 */
import type * as Real from '@/platform/ble'
import { fullUuid } from '@/bluetooth/ble/uuid'
import { createListeners } from '@/utils/listeners'
import { answerDelay, carry, devicesInAir, dropAllLinks, later, linkChanges, linkTo, openLink, openLinks, systemIdOf, valueChanges } from '../devices/central'
import { bluetoothSwitches, radio } from '../devices/switches'
import { onAppEnd, onPhoneReset, systemFailure } from './controls'
import { askUser, hasAndroidBridge, hasAndroidPermission, isLocationServiceOff } from './permissions'
import { getPhoneProfile } from './profile'
import '../devices/watches'

type Call = 'openAdapter' | 'closeAdapter' | 'getAdapterState' | 'startDiscovery' | 'stopDiscovery' | 'connect' | 'disconnect' | 'setMtu' | 'getMtu' | 'getConnectedDevices' | 'getServices' | 'getCharacteristics' | 'setNotify' | 'read' | 'write'

const ADVERTISING_INTERVAL = 300
const CONNECT_TIME = 100

function closedAdapter() {
  return {
    isOpen: false,
    /** An app hears of the switch from its first try to open the adapter, even when that failed. */
    hearsSwitch: false,
    discovery: undefined as Real.DiscoveryOptions | undefined,
    connecting: new Map<string, object>(),
  }
}

let adapter = closedAdapter()
const faults = new Map<Call, { outcome: number | 'no answer', times: number }>()
const adapterStates = createListeners<Real.AdapterState>()
const foundDevices = createListeners<Real.FoundDevice[]>()

/** For tests: the next calls of this kind fail with an `errCode`, or never come back. */
export function failBleCall(call: Call, outcome: number | 'no answer', times = 1) {
  // One fault per kind of call: a new one replaces the old, with its remaining count.
  faults.set(call, { outcome, times })
}

const system = () => getPhoneProfile().platform
const state = () => ({ available: radio.isOn, discovering: !!adapter.discovery })
const pause = (delay: number) => new Promise<void>(resolve => later(delay, resolve))

/** The Android app is never asked for a permission unless it asks itself. Before Android 12 Bluetooth needs none. */
function mayUseBluetooth() {
  if (!hasAndroidBridge())
    return askUser('bluetooth')
  // From SDK level 31 on, the permission must have been granted already; nothing is asked here.
  return getPhoneProfile().androidSdkLevel < 31 || hasAndroidPermission('android.permission.BLUETOOTH_CONNECT')
}

/** Without the location, a discovery on Android runs but hears nothing. */
function hearsAdvertisements() {
  // A function, so that the location is asked for only on Android, in range and with the location
  // service on.
  const mayLocate = () => hasAndroidBridge() ? hasAndroidPermission('android.permission.ACCESS_FINE_LOCATION') : askUser('location')
  return !radio.isOutOfRange && (system() !== 'android' || (!isLocationServiceOff() && mayLocate()))
}

function fail(errCode: number, reason: string): never {
  throw Object.assign(systemFailure('bluetooth', reason), { errCode })
}

function tellState() {
  // Taken now, so that listeners get the state at the time of the change. The second look at
  // `hearsSwitch` covers an adapter that was closed before the message went out.
  const now = state()
  if (adapter.hearsSwitch)
    later(0, () => adapter.hearsSwitch && adapterStates.tell(now))
}

/**
 * The order decides which error wins: a missing radio, then a prepared fault, then a closed
 * adapter, then a radio that is off or not permitted. Calls that must work on a closed adapter
 * pass `needsAdapter: false`.
 */
async function begin(call: Call, { needsAdapter = true } = {}) {
  if (radio.isMissing)
    fail(10009, 'not supported')
  const fault = faults.get(call)
  // With `times` at 2, two calls fail and the third goes on. For 'no answer' the promise never
  // settles, so the caller needs its own timeout.
  if (fault && fault.times-- > 0)
    await (fault.outcome === 'no answer' ? new Promise(() => {}) : fail(fault.outcome, call))
  if (needsAdapter && !adapter.isOpen)
    fail(10000, 'not init')
  if (needsAdapter && !(radio.isOn && mayUseBluetooth()))
    fail(10001, 'not available')
}

const linkOf = (deviceId: string) => linkTo(deviceId) ?? fail(10006, 'no connection')

function characteristicsOf(deviceId: string, serviceId: string) {
  // Devices may write short ids such as 180F, so these are expanded for the comparison. The
  // caller's id must already be in full form.
  const found = Object.entries(linkOf(deviceId).device.services).find(([id]) => fullUuid(id) === serviceId)
  return Object.entries(found?.[1] ?? fail(10004, 'no service'))
}

/** The link, and the characteristic's id as its device writes it. */
function reach({ deviceId, serviceId, characteristicId }: Real.CharacteristicAddress, ...anyOf: Real.CharacteristicProperty[]) {
  const [id, properties] = characteristicsOf(deviceId, serviceId).find(([id]) => fullUuid(id) === characteristicId) ?? fail(10005, 'no characteristic')
  // One of the given properties is enough.
  if (!anyOf.some(property => properties.includes(property)))
    fail(10007, 'property not support')
  return { link: linkOf(deviceId), id }
}

/** A device that is connected does not advertise. */
function advertisements({ services: wanted = [] }: Real.DiscoveryOptions): Real.FoundDevice[] {
  return (hearsAdvertisements() ? devicesInAir() : [])
    .filter(({ mac }) => !linkTo(mac))
    .map(({ mac, services, advertisement: { name, RSSI = -60, manufacturerData } }) => ({
      deviceId: systemIdOf(mac),
      name,
      localName: name,
      RSSI,
      advertisData: manufacturerData && new Uint8Array(manufacturerData as ArrayBuffer).slice().buffer,
      advertisServiceUUIDs: Object.keys(services).map(fullUuid),
    }))
    .filter(device => !wanted.length || wanted.some(id => device.advertisServiceUUIDs.includes(fullUuid(id))))
}

function listen(discovery: Real.DiscoveryOptions, heard: Set<string>) {
  later(ADVERTISING_INTERVAL, () => {
    // A discovery that was stopped or replaced ends here, at its next round.
    if (adapter.discovery !== discovery)
      return
    // Without `allowDuplicatesKey` a device is reported once per discovery. A new discovery starts
    // with an empty set and reports it again.
    const devices = advertisements(discovery).filter(({ deviceId }) => discovery.allowDuplicatesKey || !heard.has(deviceId))
    devices.forEach(({ deviceId }) => heard.add(deviceId))
    // The next round is planned before the listeners are told, so it does not depend on what they
    // do. If one stops the discovery, that round ends at the check above.
    listen(discovery, heard)
    if (devices.length)
      foundDevices.tell(devices)
  })
}

export const onAdapterState: typeof Real.onAdapterState = adapterStates.add
export const onDevicesFound: typeof Real.onDevicesFound = foundDevices.add
export const onLinkChange: typeof Real.onLinkChange = linkChanges.add
export const onValueChange: typeof Real.onValueChange = valueChanges.add
export const hasBluetooth: typeof Real.hasBluetooth = () => !radio.isMissing
export const isAdapterOpen: typeof Real.isAdapterOpen = () => adapter.isOpen

export const openAdapter: typeof Real.openAdapter = async () => {
  await begin('openAdapter', { needsAdapter: false })
  // Must come before the check, which may throw.
  adapter.hearsSwitch = true
  if (!mayUseBluetooth() || !radio.isOn)
    fail(10001, 'not available')
  adapter.isOpen = true
}

export const closeAdapter: typeof Real.closeAdapter = async () => {
  await begin('closeAdapter', { needsAdapter: false })
  // The new state no longer hears the switch either, until the app tries to open the adapter
  // again.
  adapter = closedAdapter()
  dropAllLinks()
}

export const getAdapterState: typeof Real.getAdapterState = async () => {
  await begin('getAdapterState', { needsAdapter: false })
  // The radio is not checked, so an open adapter can still report that Bluetooth is off.
  return adapter.isOpen ? state() : fail(10000, 'not init')
}

export const startDiscovery: typeof Real.startDiscovery = async (options) => {
  await begin('startDiscovery')
  // The copy gives each start an identity of its own. A second start ends the first one's rounds,
  // even with the same options object.
  adapter.discovery = { ...options }
  listen(adapter.discovery, new Set())
  tellState()
}

export const stopDiscovery: typeof Real.stopDiscovery = async () => {
  await begin('stopDiscovery')
  adapter.discovery = undefined
  tellState()
}

/**
 * Looks for the device every 100 ms, and only being out of range keeps it waiting. In range it
 * connects after the first 100 ms; out of range, a timeout of 250 gives three waits and then error
 * 10012.
 */
export const connect: typeof Real.connect = async (deviceId, timeout) => {
  await begin('connect')
  if (!deviceId)
    fail(10013, 'invalid data')
  // An empty object serves as the attempt's identity. A newer attempt for the same device, a
  // disconnect or a closed adapter takes it out of the map, and this one fails with 10003.
  const attempt = {}
  adapter.connecting.set(deviceId, attempt)
  for (let waited = 0; waited < timeout; waited += CONNECT_TIME) {
    await pause(CONNECT_TIME)
    const device = devicesInAir().find(({ mac }) => systemIdOf(mac) === deviceId)
    if (!device || !radio.isOn || adapter.connecting.get(deviceId) !== attempt)
      fail(10003, 'connection fail')
    if (linkTo(deviceId))
      fail(10010, 'already connect')
    if (!radio.isOutOfRange)
      return openLink(device)
  }
  fail(10012, 'operate time out')
}

export const disconnect: typeof Real.disconnect = async (deviceId) => {
  await begin('disconnect')
  // Comes first, since `linkOf` throws without a link: a disconnect during a connection attempt
  // cancels the attempt and still fails with 10006.
  adapter.connecting.delete(deviceId)
  linkOf(deviceId).drop()
}

export const getConnectedDevices: typeof Real.getConnectedDevices = async (services = []) => {
  await begin('getConnectedDevices')
  return openLinks()
    .filter(({ device }) => !services.length || Object.keys(device.services).some(id => services.map(fullUuid).includes(fullUuid(id))))
    .map(({ deviceId, device }) => ({ deviceId, name: device.advertisement.name }))
}

export const setMtu: typeof Real.setMtu = async (deviceId, mtu) => {
  await begin('setMtu')
  // On iOS this throws before anything is assigned. Elsewhere the device accepts whatever size is
  // asked for.
  return linkOf(deviceId).mtu = system() === 'ios' ? fail(10009, 'system not support') : mtu
}

export const getMtu: typeof Real.getMtu = async (deviceId) => {
  await begin('getMtu')
  return linkOf(deviceId).mtu
}

export const getServices: typeof Real.getServices = async (deviceId) => {
  await begin('getServices')
  // The link is looked up after the pause, so one that is lost meanwhile gives an error.
  await pause(answerDelay())
  return Object.keys(linkOf(deviceId).device.services).map(id => ({ uuid: fullUuid(id), isPrimary: true }))
}

export const getCharacteristics: typeof Real.getCharacteristics = async (deviceId, serviceId) => {
  await begin('getCharacteristics')
  return characteristicsOf(deviceId, serviceId).map(([id, properties]) => ({ uuid: fullUuid(id), properties: Object.fromEntries(properties.map(name => [name, true])) }))
}

export const setNotify: typeof Real.setNotify = async (address, on) => {
  await begin('setNotify')
  const { link, id } = reach(address, 'notify', 'indicate')
  // Subscriptions are kept under the caller's full id, while the device gets the id as it writes
  // it.
  link.subscriptions[on ? 'add' : 'delete'](address.characteristicId)
  if (on && !radio.isSilent)
    link.device.onSubscribe?.(id, link)
}

export const read: typeof Real.read = async (address) => {
  await begin('read')
  const { link, id } = reach(address, 'read')
  // The value travels over the link; the result only says that the call worked. A device that
  // answers no reads sends an empty value.
  link.send(id, link.device.onRead?.(id) ?? [])
  return { errMsg: 'readBLECharacteristicValue:ok' }
}

export const write: typeof Real.write = async (address, bytes, writeType) => {
  await begin('write')
  const { link, id } = writeType ? reach(address, writeType) : reach(address, 'write', 'writeNoResponse')
  // Writing to a silent device still succeeds, but the device never gets the bytes.
  if (!radio.isSilent)
    carry(bytes, link, packet => link.device.onWrite?.(id, packet, link))
}

// Either turn of the switch ends a discovery. The adapter stays open, but the app has to start
// discovering anew.
bluetoothSwitches.add(() => {
  adapter.discovery = undefined
  tellState()
})

// The listeners belong to the app that has ended. Prepared faults stay and meet its next start.
onAppEnd(() => {
  adapter = closedAdapter()
  dropAllLinks()
  for (const listeners of [adapterStates, foundDevices, linkChanges, valueChanges])
    listeners.clear()
})

// Clears the faults too, but leaves the links and their listeners alone.
onPhoneReset(() => {
  adapter = closedAdapter()
  for (const collection of [faults, adapterStates, foundDevices])
    collection.clear()
})
