import type { BleError } from './errors'
import type { WatchConnectState } from '@/domain/watch/connectState'
import type { DiscoveryOptions, FoundDevice, ValueChange, WriteType } from '#phone/ble'

/** UUIDs may be short or full, in any letter case. */
export interface CharacteristicIds {
  serviceId?: string
  writeCharacteristicId?: string
  notifyCharacteristicId?: string
  readCharacteristicId?: string
}

export interface BleConnectionProfile extends CharacteristicIds {
  /** The system's id for `BleManager`; the MAC address as it was bound for `CommonBle`. */
  deviceId?: string
  autoScanServices?: boolean
  autoSubscriptionNotify?: boolean
  autoReconnect?: boolean
  reconnectInterval?: number
  reconnectTimes?: number
  /** For the link, the discovery and the subscription together. */
  timeout?: number
  mtu?: number
}

export interface BleConnectResult {
  deviceId: string
}

export interface ScanOptions extends DiscoveryOptions {
  /** When it has passed, the scan ends with the error `SCAN_TIMEOUT`. */
  scanDuration?: number
}

export interface ReadOptions {
  serviceId?: string
  characteristicId?: string
  deviceId?: string
}

export interface WriteOptions {
  hexValue?: string
  serviceId?: string
  characteristicId?: string
  chunked?: boolean
  chunkSize?: number
  writeType?: WriteType
  /** For acknowledgements: goes out ahead of the waiting writes, and neither waits for the pause between writes nor starts one. */
  urgent?: boolean
}

export interface NotifyOptions {
  state?: boolean
  serviceId?: string
  characteristicId?: string
}

export interface ScannedBleDevice extends FoundDevice {
  name: string
  /** The manufacturer data as hex text; empty when there is none. */
  byteString: string
}

export interface BleConnectStateEvent {
  state: WatchConnectState
  deviceId: string
  /** What caused the event, for the log. */
  source: string
}

/** Its UUIDs are in the full upper-case form. */
export interface BleDataEvent extends ValueChange {
  hexValue: string
}

export interface BleEvents {
  bleState: boolean
  bleScanState: boolean
  /** A stop or a reset has ended the scan before its time, so no `SCAN_TIMEOUT` will follow. */
  bleScanCancelled: void
  bleDevice: ScannedBleDevice
  bleConnectState: BleConnectStateEvent
  /** The X5/ET620 driver sends its SDK's notifications under this name too: check that an event is yours. */
  bleData: BleDataEvent
  error: BleError
}

export type BleListener<Name extends keyof BleEvents> = (payload: BleEvents[Name]) => unknown
