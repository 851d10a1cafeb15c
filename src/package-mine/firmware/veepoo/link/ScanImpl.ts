/*
 * Looks for watches over the phone's Bluetooth and tells the registered callbacks what it finds. A
 * scan feeds one map, keyed by device id, from two sources: the phone's discovery and a poll of
 * the devices that are already connected. `end` exists exactly while a scan runs, so it also tells
 * late answers whether they still matter. Until the adapter is reported as available, a start only
 * yields a failure.
 */
import type { RcspDevice, RcspScanner, ScanCallbacks } from '#phone/rcsp'
import { isIOS } from '@/utils/tools/system'
import * as phone from '#phone/ble'
import { CallbackHolder, toRcspFailure } from './callbacks'

const SCAN_TIMEOUT_MS = 30_000
const SYSTEM_POLL_MS = 50
const NOT_AVAILABLE = { errorCode: 10001, msg: 'not available' }

/** Also finds the watches that the system holds a link to: those don't advertise. */
export class ScanImpl extends CallbackHolder<ScanCallbacks> implements RcspScanner {
  private isAvailable = false
  private found = new Map<string, RcspDevice>()
  /** Ends the scan that runs. */
  private end?: () => void
  private timer?: ReturnType<typeof setTimeout>

  isBluetoothAdapterAvailable = () => this.isAvailable
  isScanning = () => !!this.end

  onBluetoothAdapterAvailable(isAvailable: boolean) {
    if (this.isAvailable === isAvailable)
      return
    this.isAvailable = isAvailable
    if (!isAvailable)
      this.stopScan()
    this.tell('onBluetoothAdapterAvailable', isAvailable)
  }

  startScan = (timeoutMs = SCAN_TIMEOUT_MS) => {
    if (!this.isAvailable) {
      this.tell('onScanFailed', NOT_AVAILABLE)
      return false
    }
    // A start during a running scan keeps its discovery, but empties the list and begins the time
    // limit anew.
    this.found.clear()
    clearTimeout(this.timer)
    this.timer = setTimeout(this.stopScan, timeoutMs)
    if (!this.end)
      this.discover()
    return true
  }

  refreshScan = () => void (this.end && this.startScan())

  stopScan = () => {
    clearTimeout(this.timer)
    // Cleared before it is called, so a callback that hears onScanFinish already sees isScanning
    // as false.
    const { end } = this
    this.end = undefined
    end?.()
  }

  private discover() {
    const stopListening = phone.onDevicesFound(devices => this.add(devices))
    const poll = setInterval(() => {
      phone.getConnectedDevices(isIOS() ? ['AE00'] : []).then(devices => this.isScanning() && this.add(devices.map(device => ({ ...device, localName: device.name }))), () => {})
    }, SYSTEM_POLL_MS)
    const started = phone.startDiscovery({ allowDuplicatesKey: true, interval: 0, powerLevel: 'high' })
    // The local copy identifies this scan: once `end` is another one or gone, the late answer of
    // this discovery is dropped.
    const end = this.end = () => {
      stopListening()
      clearInterval(poll)
      // A discovery that is still starting can't be stopped yet.
      started.then(phone.stopDiscovery).catch(() => {})
      this.tell('onScanFinish')
    }
    started.then(() => this.end === end && this.tell('onScanStart'), (failure) => {
      if (this.end !== end)
        return
      // Stops first, so onScanFinish is told before onScanFailed.
      this.stopScan()
      this.tell('onScanFailed', toRcspFailure(failure))
    })
  }

  private add(devices: RcspDevice[]) {
    devices.forEach(device => this.found.set(device.deviceId, device))
    if (devices.length)
      this.tell('onFound', [...this.found.values()])
  }
}
