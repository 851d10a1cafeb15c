/*
 * Joins the Bluetooth parts into one object: the shared state `ctx`, one sub-manager per task, and
 * the events by which results reach the app. Public methods hand a call to the sub-manager in
 * charge, and the sub-managers find each other through this object. They write the adapter's state
 * and the session into `ctx` and report back through `emit` and `announce`. Loading the module
 * creates the shared instance and attaches the environment prompt to it.
 */
import type { CloseOptions } from './BleAdapterManager'
import type { ResetOptions } from './BleConnectionManager'
import type { BleError } from './errors'
import type { BleConnectionProfile, BleEvents, BleListener, CharacteristicIds, NotifyOptions, ReadOptions, ScanOptions, WriteOptions } from './types'
import type { Listeners } from '@/utils/listeners'
import { createListeners } from '@/utils/listeners'
import { BleAdapterManager } from './BleAdapterManager'
import { BleConnectionManager } from './BleConnectionManager'
import { BleGattManager } from './BleGattManager'
import { BleReadManager } from './BleReadManager'
import { BleScanManager } from './BleScanManager'
import { BleWriteManager } from './BleWriteManager'
import { attachBleEnvironmentPrompt } from './environmentPrompt'
import { normalizeProfile } from './profile'

/** The app's Bluetooth LE central: one adapter, one scan, one link. Pages and drivers reach it through `CommonBle`. */
export class BleManager {
  /** What the sub-managers share. Everyone else only reads it. */
  readonly ctx = {
    /** Whether the adapter is open and available; undefined before the first try. */
    bluetoothState: undefined as boolean | undefined,
    connectionSession: {
      status: 'idle' as 'idle' | 'connecting' | 'connected',
      /** The system's id of the device, while its link stands. */
      deviceId: '',
      profile: normalizeProfile(),
      /** Moves on with every connect and every reset: an answer to an older attempt is ignored. */
      attemptId: 0,
    },
  }

  /**
   * Built while the object is still incomplete: `ctx` exists by now, but `listeners` and the
   * functions below don't, so a sub-manager's constructor may keep the manager but not emit
   * through it.
   */
  readonly adapter = new BleAdapterManager(this)
  readonly scan = new BleScanManager(this)
  readonly connection = new BleConnectionManager(this)
  readonly gatt = new BleGattManager(this)
  readonly reader = new BleReadManager(this)
  readonly writer = new BleWriteManager(this)

  /**
   * The type demands a list for each event name, so a new event in `BleEvents` needs its entry
   * here.
   */
  private readonly listeners: { [Name in keyof BleEvents]: Listeners<BleEvents[Name]> } = {
    bleState: createListeners(),
    bleScanState: createListeners(),
    bleScanCancelled: createListeners(),
    bleDevice: createListeners(),
    bleConnectState: createListeners(),
    bleData: createListeners(),
    error: createListeners(),
  }

  /**
   * Functions held in fields keep their `this` when passed on alone, as `subscriptionNotify` is
   * below.
   */
  on = <Name extends keyof BleEvents>(name: Name, listener: BleListener<Name>) => void this.listeners[name].add(listener)
  off = <Name extends keyof BleEvents>(name: Name, listener: BleListener<Name>) => this.listeners[name].remove(listener)
  emit = <Name extends keyof BleEvents>(name: Name, payload: BleEvents[Name]) => this.listeners[name].tell(payload)
  clearListeners = (name: keyof BleEvents) => this.listeners[name].clear()
  clearAllListeners = () => Object.values(this.listeners).forEach(listeners => listeners.clear())

  /** Emits an error and hands it back, to be thrown. */
  announce = (error: BleError) => {
    this.emit('error', error)
    return error
  }

  initBluetooth = () => this.adapter.open()
  /**
   * Undefined, the value before the first try, counts as not available.
   */
  getBluetoothState = () => this.ctx.bluetoothState === true
  closeBluetooth = (options?: CloseOptions) => this.adapter.close(options)

  /** Drops the scan, the link, its services and the waiting writes. */
  resetInternalState = (options?: ResetOptions) => {
    this.scan.reset()
    // Also resets the services and the writer and cancels a waiting reconnect. The options reach
    // only this part, not the scan.
    this.connection.reset(options)
  }

  startBleScan = (options?: ScanOptions) => this.scan.start(options)
  stopBleScan = () => this.scan.stop()

  connectBleDevice = (profile: BleConnectionProfile) => this.connection.connect(profile)
  cancelAutoReconnect = () => this.connection.cancelAutoReconnect()
  disconnectBleDevice = () => this.connection.disconnect()

  ensureBleReadyForWrite = (ids?: CharacteristicIds) => this.gatt.ensureReadyForWrite(ids)
  switchService = (ids: CharacteristicIds) => this.gatt.switchService(ids)
  /**
   * Hands the problem back without emitting or throwing it, unlike `ensureBleReadyForWrite`.
   */
  validateCharacteristicIds = (ids?: BleConnectionProfile) => this.gatt.validateIds('validateCharacteristicIds', ids)
  scanServices = () => this.gatt.scanServices()
  /**
   * Starts a new discovery, or joins a running one, even when services are known;
   * `subscriptionNotify` alone starts one only if none are.
   */
  scanServicesAndSubscriptionNotify = () => this.scanServices().then(this.subscriptionNotify)
  subscriptionNotify = () => this.gatt.setNotifyState({ state: true })
  /**
   * Answers from the last discovery, with an empty list for an unknown service;
   * `getCharacteristicsFromDevice` asks the system and leaves the stored services as they are.
   */
  getCharacteristics = ({ serviceId }: { serviceId: string }) => this.gatt.characteristicsOf(serviceId)
  getCharacteristicsFromDevice = (deviceId: string, serviceId: string) => this.gatt.askCharacteristics(deviceId, serviceId)
  setCharacteristicNotifyState = (options: NotifyOptions) => this.gatt.setNotifyState(options)

  readData = (options: ReadOptions) => this.reader.read(options)

  writeData = (options: WriteOptions) => this.writer.write(options)
  setWriteDelay = (delay: number) => void (this.writer.writeDelay = delay)
  setRetryTimes = (times: number) => void (this.writer.retryTimes = times)
  setRetryDelay = (delay: number) => void (this.writer.retryDelay = delay)
}

export const bleManager = new BleManager()

attachBleEnvironmentPrompt(bleManager)
