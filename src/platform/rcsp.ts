// What the app needs of the closed library that speaks RCSP, the protocol by which the X5 and ET620 take a new firmware.
// The app gives it a scanner, a connector and a way to send bytes.
import type { FoundDevice } from './ble'
import { findPlugin } from '#phone/plugin'

/** As the phone found it, as far as that is known. */
export type RcspDevice = Partial<FoundDevice> & Pick<FoundDevice, 'deviceId'>

interface RcspFailure {
  errorCode: number
  msg: string
}

export interface ScanCallbacks {
  onBluetoothAdapterAvailable?: (isAvailable: boolean) => void
  onScanStart?: () => void
  onScanFailed?: (failure: RcspFailure) => void
  onScanFinish?: () => void
  /** All that the scan has found so far. */
  onFound?: (devices: RcspDevice[]) => void
}

export interface ConnectCallbacks {
  onBluetoothAdapterAvailable?: (isAvailable: boolean) => void
  onMTUChange?: (device: RcspDevice, mtu: number) => void
  onConnectSuccess?: (device: RcspDevice) => void
  onConnectFailed?: (device: RcspDevice, failure: RcspFailure) => void
  onConnectDisconnect?: (device: RcspDevice) => void
}

interface CallbackHolder<Callbacks> {
  addCallback: (callbacks: Callbacks) => void
  removeCallback: (callbacks: Callbacks) => void
  isBluetoothAdapterAvailable: () => boolean
}

export interface RcspScanner extends CallbackHolder<ScanCallbacks> {
  isScanning: () => boolean
  startScan: (timeoutMs?: number) => boolean
  refreshScan: () => void
  stopScan: () => void
}

export interface RcspConnector extends CallbackHolder<ConnectCallbacks> {
  connectDevice: (device: RcspDevice) => boolean
  disconnect: (device: RcspDevice) => void
  getMTU: (device: RcspDevice) => number | undefined
  isConnecting: (device: RcspDevice) => boolean
  isConnected: (device: RcspDevice) => boolean
}

export interface RcspDeviceInfo {
  bleAddr?: string
  isSupportDoubleBackup: boolean
  isNeedBootLoader: boolean
  /** 1 when the watch can't do without a new firmware. */
  mandatoryUpgradeFlag: number
  receiveMtu: number
}

export type RcspCommandName
  = | 'CMD_SWITCH_DEVICE_REQUEST'
    | 'CMD_ADV_DEVICE_NOTIFY'
    | 'CMD_ADV_NOTIFY_SETTINGS'
    | 'CMD_OTA_GET_DEVICE_UPDATE_FILE_INFO_OFFSET'
    | 'CMD_OTA_INQUIRE_DEVICE_IF_CAN_UPDATE'
    | 'CMD_OTA_ENTER_UPDATE_MODE'
    | 'CMD_OTA_EXIT_UPDATE_MODE'
    | 'CMD_OTA_SEND_FIRMWARE_UPDATE_BLOCK'
    | 'CMD_OTA_NOTIFY_UPDATE_CONTENT_SIZE'
    | 'CMD_OTA_GET_DEVICE_REFRESH_FIRMWARE_STATUS'
    | 'CMD_REBOOT_DEVICE'

/** Of the app, or of the watch. An answer carries the sequence number of what it answers. */
export interface RcspCommand {
  /** The library knows their codes. */
  name: RcspCommandName
  sn?: number
  isResponse?: boolean
  /** Of an answer. 0 is a success. */
  status?: number
  param?: Record<string, any>
}

export interface RcspAnswerCallbacks {
  onCmdResponse: (device: RcspDevice, answer: RcspCommand) => void
  onError: (device: RcspDevice, code: number, message: string) => void
}

export interface RcspCallbacks {
  onRcspInit?: (device: RcspDevice | undefined, isInit: boolean) => void
  onRcspCommand?: (device: RcspDevice | undefined, command: RcspCommand) => void
  /** 0 is the end of the link. */
  onConnectStateChange?: (device: RcspDevice, state: number) => void
}

/** The protocol, spoken to whichever watch is in use. */
export interface RcspOperation {
  isDeviceConnected: () => boolean
  getUsingDevice: () => RcspDevice | undefined
  getDeviceInfo: (device: RcspDevice) => RcspDeviceInfo | undefined
  sendRCSPCommand: (device: RcspDevice, command: RcspCommand, timeoutMs: number, callbacks?: RcspAnswerCallbacks) => void
  addOnRcspCallback: (callbacks: RcspCallbacks) => void
  removeOnRcspCallback: (callbacks: RcspCallbacks) => void
}

export interface RcspInitEvent {
  type: string
  device: RcspDevice
  isInit?: boolean
}

export type DeviceManagerEvent
  = | { type: 'onBleDataBlockChanged', device: RcspDevice, status: number, block: number }
    | { type: 'onDiscoveryStatus', bStart: boolean }
    | { type: 'onDiscovery', device: RcspDevice, rawData?: ArrayBuffer }

interface Observable<Event> {
  observe: (observer: { onEvent: (event: Event) => void }) => void
  removeObserve: (observer: { onEvent: (event: Event) => void }) => void
}

export interface RcspLogger extends Record<'logv' | 'logd' | 'logi' | 'logw' | 'loge', (message: string) => void> {}

export interface RcspLibrary {
  setLogger: (logger: RcspLogger) => void
  wrapperManager: Observable<RcspInitEvent> & {
    init: (ways: { sendData: (deviceId: string, bytes: Uint8Array) => boolean, getBleConnect: () => RcspConnector, getBleScan: () => RcspScanner }) => void
    onReceiveData: (deviceId: string, bytes: ArrayBuffer) => void
    getCurrentRcspOperateWrapper: () => { rcspOperation?: RcspOperation } | undefined
  }
  deviceManager: Observable<DeviceManagerEvent> & {
    init: (options: { bluetoothOption: object, iScan: RcspScanner, iConnect: RcspConnector }) => void
    connecDevice: (device: RcspDevice) => void
    disconnectDevice: (device: RcspDevice) => void
    starScan: () => void
    stopScan: () => void
  }
}

/** Nothing in an app that was packed without it. */
export const rcspLibrary = () => findPlugin<RcspLibrary>('Rcsp')
