// The phone's Bluetooth LE central, call by call. Nothing here queues, repeats or splits.
import { createListeners } from '@/utils/listeners'

/** What every call rejects with. `errCode` is 10000 to 10013. */
export interface BleFailure {
  errCode: number
  errMsg: string
}

export interface AdapterState {
  available: boolean
  discovering: boolean
}

export interface DiscoveryOptions {
  services?: string[]
  allowDuplicatesKey?: boolean
  interval?: number
  powerLevel?: 'low' | 'medium' | 'high'
}

export interface FoundDevice {
  /** The MAC address on Android; on iOS and HarmonyOS an id that the system makes up. */
  deviceId: string
  name?: string
  localName?: string
  RSSI: number
  /** The manufacturer data. */
  advertisData?: ArrayBuffer
  advertisServiceUUIDs?: string[]
}

export interface Service {
  uuid: string
  isPrimary: boolean
}

export type CharacteristicProperty = 'read' | 'write' | 'writeNoResponse' | 'notify' | 'indicate'

export interface Characteristic {
  uuid: string
  properties: Partial<Record<CharacteristicProperty, boolean>>
}

/** The UUIDs must be written as the system reported them. */
export interface CharacteristicAddress {
  deviceId: string
  serviceId: string
  characteristicId: string
}

export interface ValueChange extends CharacteristicAddress {
  value: ArrayBuffer
}

export interface LinkChange {
  deviceId: string
  connected: boolean
}

export type WriteType = 'write' | 'writeNoResponse'

const SYSTEM_ERROR = 10008
const SYSTEM_NOT_SUPPORTED = 10009
const LARGEST_MTU = 512

interface Callbacks<Result> {
  success: (result: Result) => void
  fail: (failure: unknown) => void
}

/** The app runtime names the number `code` (0 when it has none), WeChat `errCode`, and the web has none of these calls, which then throw. */
async function call<Result = unknown>(start: (callbacks: Callbacks<Result>) => void) {
  try {
    return await new Promise<Result>((success, fail) => start({ success, fail }))
  }
  catch (thrown) {
    const { errCode, code, errMsg, message } = thrown as Partial<BleFailure & Error> & { code?: number }
    const failure: BleFailure = { errCode: errCode || code || (thrown instanceof TypeError ? SYSTEM_NOT_SUPPORTED : SYSTEM_ERROR), errMsg: errMsg ?? message ?? '' }
    throw failure
  }
}

/** The system can't take a callback back on every target, so it gets one for good, which tells whoever listens. */
function sharedEvent<Payload>(register: (tell: (payload: Payload) => void) => void) {
  const listeners = createListeners<Payload>()
  let isRegistered = false
  return (listener: (payload: Payload) => void) => {
    if (!isRegistered)
      register(listeners.tell)
    isRegistered = true
    return listeners.add(listener)
  }
}

// Each of these returns the function that removes the listener.
export const onAdapterState = sharedEvent<AdapterState>(tell => uni.onBluetoothAdapterStateChange?.(tell))
export const onDevicesFound = sharedEvent<FoundDevice[]>(tell => uni.onBluetoothDeviceFound?.(({ devices }) => tell(devices as unknown as FoundDevice[])))
export const onLinkChange = sharedEvent<LinkChange>(tell => uni.onBLEConnectionStateChange?.(tell))
/** Notifications, and the answers to reads. */
export const onValueChange = sharedEvent<ValueChange>(tell => uni.onBLECharacteristicValueChange?.(change => tell(change as unknown as ValueChange)))

/** Browsers have none of these calls. A phone with HarmonyOS may have them, but they never answer. */
export function hasBluetooth() {
  // #ifdef APP-HARMONY
  return false
  // #endif
  return typeof uni.openBluetoothAdapter === 'function'
}

let isOpen = false

/** Several parts of the app open and close the one adapter: none of them can tell from its own calls. */
export const isAdapterOpen = () => isOpen

export async function openAdapter() {
  await call(callbacks => uni.openBluetoothAdapter(callbacks)).catch((failure: BleFailure) => {
    if (!failure.errMsg.includes('already opened'))
      throw failure
  })
  isOpen = true
}

/** Ends the discovery and every link. */
export async function closeAdapter() {
  isOpen = false
  await call(callbacks => uni.closeBluetoothAdapter(callbacks))
}

export async function getAdapterState(): Promise<AdapterState> {
  const { available, discovering } = await call<AdapterState>(callbacks => uni.getBluetoothAdapterState(callbacks))
  return { available, discovering }
}

export async function startDiscovery(options: DiscoveryOptions = {}) {
  await call(callbacks => uni.startBluetoothDevicesDiscovery({ ...options, ...callbacks }))
}

export async function stopDiscovery() {
  await call(callbacks => uni.stopBluetoothDevicesDiscovery(callbacks))
}

export async function connect(deviceId: string, timeout: number) {
  await call(callbacks => uni.createBLEConnection({ deviceId, timeout, ...callbacks }))
}

/** Also calls off a connect that is under way. The link is gone only when `onLinkChange` says so. */
export async function disconnect(deviceId: string) {
  await call(callbacks => uni.closeBLEConnection({ deviceId, ...callbacks }))
}

/** Whoever has made the links: the app or a vendor's SDK. */
export async function getConnectedDevices(services: string[] = []) {
  const { devices } = await call<{ devices: Pick<FoundDevice, 'deviceId' | 'name'>[] }>(callbacks => uni.getConnectedBluetoothDevices({ services, ...callbacks } as never))
  return devices
}

/** Fails on iOS, which settles the size by itself. Not every system says what it has granted. */
export async function setMtu(deviceId: string, mtu: number) {
  const answer = await call<{ mtu?: number } | undefined>(callbacks => uni.setBLEMTU({ deviceId, mtu, ...callbacks }))
  return answer?.mtu
}

/** A runtime that can't tell is taken to have granted the largest. */
export async function getMtu(deviceId: string, writeType?: WriteType) {
  const { getBLEMTU } = uni as { getBLEMTU?: (options: object) => void }
  if (!getBLEMTU)
    return LARGEST_MTU
  const { mtu } = await call<{ mtu?: number }>(callbacks => getBLEMTU({ deviceId, ...writeType && { writeType }, ...callbacks }))
  return mtu
}

export async function getServices(deviceId: string) {
  const { services } = await call<{ services: Service[] }>(callbacks => uni.getBLEDeviceServices({ deviceId, ...callbacks }))
  return services
}

export async function getCharacteristics(deviceId: string, serviceId: string) {
  const { characteristics } = await call<{ characteristics: Characteristic[] }>(callbacks => uni.getBLEDeviceCharacteristics({ deviceId, serviceId, ...callbacks }))
  return characteristics
}

export async function setNotify(address: CharacteristicAddress, state: boolean) {
  await call(callbacks => uni.notifyBLECharacteristicValueChange({ ...address, state, ...callbacks }))
}

/** The value arrives through `onValueChange`. */
export function read(address: CharacteristicAddress) {
  return call<{ errMsg: string }>(callbacks => uni.readBLECharacteristicValue({ ...address, ...callbacks }))
}

export async function write(address: CharacteristicAddress, bytes: Uint8Array, writeType?: WriteType) {
  // A copy, because the buffer of a view holds more than the view. The declared type of `value` is wrong.
  const value = new Uint8Array(bytes).buffer as never
  await call(callbacks => uni.writeBLECharacteristicValue({ ...address, value, ...writeType && { writeType }, ...callbacks }))
}
