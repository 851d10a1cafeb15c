/*
 * Sets out what the SDK asks of a platform: scanning, links, characteristics, advertising and
 * requests. Calls go down through the abstract methods, while found devices, link changes and
 * incoming values come back through one shared listener. That listener begins with handlers that
 * do nothing, so an adapter may report an event whether or not anyone has registered for it.
 */
import type { ScaleDevice, ScaleNativeDevice } from './device'
import type { BleAdvertiser } from '#phone/bleAdvertiser'
import { ScaleSdkComponent } from '../vocabulary/ScaleSdkComponent'

/**
 * One piece of incoming data, a byte per number. Data taken from an advertisement has no
 * characteristic, and `FerloApi` then leaves both ids empty.
 */
export interface CharacteristicValue {
  deviceId: string
  serviceId: string
  characteristicId: string
  data: number[]
}

export interface FerloNativeListener {
  onNativeBluetoothEnableChange: (available: boolean) => void
  onNativeStartDiscoveryDevice: () => void
  onNativeStopDiscoveryDevice: () => void
  onNativeBleDeviceFound: (device: ScaleNativeDevice) => void
  onNativeConnected: (deviceId: string) => void
  onNativeDisconnected: (deviceId: string) => void
  onNativeConnectOverTime: (deviceId: string) => void
  onNativeCharacteristicValueChange: (value: CharacteristicValue) => void
  onDeviceConnectStateChange: () => void
  onError: (cause: unknown) => void
}

export interface HttpRequest {
  url: string
  data?: string | object
  method?: 'GET' | 'POST'
  dataType?: string
  header?: Record<string, string>
}

function ignore() {}

/** The SDK's one way to the phone's Bluetooth and to the network. */
export abstract class FerloNative extends ScaleSdkComponent {
  abstract readonly name: string
  /** Has the SDK send its requests through `scaleHttp`. */
  useDefaultHttpRequest = true
  /**
   * The last known state, which the adapter keeps current and `FerloApi` reads once `init` has
   * resolved.
   */
  bleState = { available: false, discovering: false }
  listener: FerloNativeListener = {
    onNativeBluetoothEnableChange: ignore,
    onNativeStartDiscoveryDevice: ignore,
    onNativeStopDiscoveryDevice: ignore,
    onNativeBleDeviceFound: ignore,
    onNativeConnected: ignore,
    onNativeDisconnected: ignore,
    onNativeConnectOverTime: ignore,
    onNativeCharacteristicValueChange: ignore,
    onDeviceConnectStateChange: ignore,
    onError: ignore,
  }

  setListener(listener: Partial<FerloNativeListener>) {
    // Laid over the present handlers, so a partial listener keeps those that it doesn't name.
    this.listener = { ...this.listener, ...listener }
  }

  /** Leaves the phone's events, and nothing else. */
  async release() {}

  /**
   * Has to come first: `FerloNativeMP` subscribes to the phone's events and opens Bluetooth here.
   */
  abstract init(): Promise<{ bleEnableState: boolean, available: boolean, discovering: boolean }>
  abstract getBluetoothAdapterState(): Promise<{ available: boolean, discovering: boolean }>
  abstract startScan(options: { force?: boolean }): Promise<unknown>
  abstract stopScan(): Promise<unknown>
  /**
   * Resolving is no proof of a link: `FerloNativeMP` also resolves after a time-out, which it
   * reports through `onNativeConnectOverTime`.
   */
  abstract createBleConnection(device: ScaleDevice, timeout?: number): Promise<ScaleDevice>
  abstract closeBleConnection(device: ScaleDevice): Promise<void>
  /** In full and upper case. */
  abstract findService(deviceId: string): Promise<string[]>
  /**
   * Takes the service id in the form that `findService` returns.
   */
  abstract findBleDeviceCharacteristics(deviceId: string, serviceId: string): Promise<unknown>
  abstract enableNotify(deviceId: string, serviceId: string, characteristicId: string): Promise<void>
  /** The value arrives as a notification does. */
  abstract readBleCharacteristicValue(deviceId: string, serviceId: string, characteristicId: string): Promise<unknown>
  abstract writeData(deviceId: string, serviceId: string, characteristicId: string, bytes: number[]): Promise<unknown>
  /**
   * May give null where the phone can't advertise, so check before handing the server to the three
   * calls below.
   */
  abstract createBleServer(): Promise<BleAdvertiser | null>
  abstract doAdvertising(server: BleAdvertiser, bytes: number[]): Promise<unknown>
  abstract stopAdvertising(server: BleAdvertiser): Promise<unknown>
  abstract closeServer(server: BleAdvertiser): Promise<void>
  /** Resolves with the answer's body, whatever its status. */
  abstract sendHttpRequest(request: HttpRequest): Promise<any>
}
