// The phone's Bluetooth as the closed libraries use it during an upgrade.
import type { RcspLibrary, RcspLogger } from '#phone/rcsp'
import type { RcspOtaLibrary } from '#phone/rcspOta'
import { fullUuid } from '@/bluetooth/ble/uuid'
import { storage } from '@/utils/storage'
import { onAdapterState, onLinkChange } from '#phone/ble'
import { veepooSdkBridge } from '#phone/veepoo'
import { BleDataSender } from './BleDataSender'
import { ConnectImpl } from './ConnectImpl'
import { ScanImpl } from './ScanImpl'
import { NOTIFY_CHARACTERISTIC, RCSP_SERVICE, WRITE_CHARACTERISTIC } from './uuids'

export const bleConnect = new ConnectImpl()
const bleScan = new ScanImpl()
const bleDataSender = new BleDataSender()

const logger: RcspLogger = {
  logv: console.log,
  logd: console.debug,
  logi: console.info,
  logw: console.warn,
  loge: console.warn,
}

const isSame = (one: string, other: string) => fullUuid(one) === fullUuid(other)

function wire({ setLogger, wrapperManager, deviceManager }: RcspLibrary, otaLibrary: RcspOtaLibrary) {
  storage.set('JLBleConnected', false)
  storage.set('getServiceStatus', false)
  setLogger(logger)
  otaLibrary.setLogger(logger)
  wrapperManager.init({
    sendData: (deviceId, bytes) => bleDataSender.sendData(deviceId, RCSP_SERVICE, WRITE_CHARACTERISTIC, bytes),
    getBleConnect: () => bleConnect,
    getBleScan: () => bleScan,
  })
  deviceManager.init({ bluetoothOption: { isUseMultiDevice: true, bleScanStrategy: 0 }, iScan: bleScan, iConnect: bleConnect })
  deviceManager.observe({
    onEvent(event) {
      if (event.type === 'onBleDataBlockChanged' && event.status === 0)
        bleDataSender.setMtu(event.device.deviceId, event.block)
    },
  })
  // The vendor's SDK holds the notifications of every link, also of those that it hasn't made.
  veepooSdkBridge.addBleNotificationListener(NOTIFY_CHARACTERISTIC, (_, { deviceId, serviceId, characteristicId, value }) => {
    if (isSame(serviceId, RCSP_SERVICE) && isSame(characteristicId, NOTIFY_CHARACTERISTIC))
      wrapperManager.onReceiveData(deviceId, value)
  })
}

let isWired = false

/** The libraries can't be unwired. True the first time, after which they need a moment. */
export function wireOnce(library: RcspLibrary, otaLibrary: RcspOtaLibrary) {
  if (isWired)
    return false
  wire(library, otaLibrary)
  return isWired = true
}

function tellAvailability(isAvailable: boolean) {
  bleScan.onBluetoothAdapterAvailable(isAvailable)
  bleConnect.onBluetoothAdapterAvailable(isAvailable)
}

/** For one run, once the adapter is known to be on. Returns the function that lets go of it. */
export function openLink() {
  bleDataSender.resetStats()
  const listeners = [onAdapterState(({ available }) => tellAvailability(available)), onLinkChange(change => bleConnect.onLinkChange(change))]
  tellAvailability(true)
  return () => {
    listeners.forEach(stopListening => stopListening())
    bleDataSender.clear()
    bleScan.stopScan()
    bleConnect.forgetAll()
    tellAvailability(false)
  }
}
