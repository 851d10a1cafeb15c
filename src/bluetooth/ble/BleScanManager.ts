/*
 * Starts and stops the phone's discovery and passes on what it finds as events. A start waits for
 * a stop under way, prepares the adapter, checks the environment, starts the discovery and then
 * arms a timer that ends it with an error. Starts and resets raise a generation number, which a
 * start compares with its own after its waits to learn whether it has been overtaken. Stops share
 * one promise, so a second caller waits for the one already running.
 */
import type { BleManager } from './BleManager'
import type { ScanOptions } from './types'
import type { DiscoveryOptions, FoundDevice } from '#phone/ble'
import { isIOS } from '@/utils/tools/system'
import { sleep } from '@/utils/tools/timing'
import * as phone from '#phone/ble'
import { bytesToHex } from '../hex'
import { checkBleEnvironment } from './environment'
import { reportEnvironmentFault } from './environmentGuard'
import { BleError, BleErrorCode } from './errors'
import { isPositive } from './profile'

const DEFAULT_SCAN_DURATION = 15000
/**
 * 20 checks, 100 ms apart, give iOS about two seconds to report that a discovery has ended.
 */
const IOS_STOP_CHECKS = 20
const IOS_STOP_CHECK_INTERVAL = 100

const isDiscovering = async () => (await phone.getAdapterState()).discovering

/** The phone has one discovery, which all callers share: anyone's stop ends it for everyone. */
export class BleScanManager {
  private scanTimeoutTimer?: ReturnType<typeof setTimeout>
  private stopScanPromise?: Promise<void>
  private scanSessionActive = false
  private scanGeneration = 0

  constructor(private readonly manager: BleManager) {}

  /** Gives up, without an error, when a newer start or a reset comes. */
  async start({ scanDuration = DEFAULT_SCAN_DURATION, ...options }: ScanOptions = {}) {
    const { manager } = this
    const generation = ++this.scanGeneration
    const isCurrent = () => generation === this.scanGeneration
    try {
      // The failure of an earlier stop is no reason for this start to fail, so it is swallowed
      // here.
      await this.stopScanPromise?.catch(() => {})
      const isReady = isCurrent() && await manager.initBluetooth() && await this.checkEnvironment()
      if (!isCurrent())
        return
      if (!isReady)
        throw manager.announce(new BleError(BleErrorCode.INITIALIZATION_FAIL, 'startBleScan'))
      if (!isPositive(scanDuration))
        throw new BleError(BleErrorCode.INVALID_PARAMETER, 'startBleScan')
      await this.discover(options, isCurrent)
    }
    catch (cause) {
      if (isCurrent() && !(cause instanceof BleError))
        await reportEnvironmentFault(manager, 'startBleScan', cause)
      // Asked again after the wait above, during which a newer start or a reset may have come.
      if (isCurrent())
        throw manager.announce(new BleError(BleErrorCode.SCAN_START_FAILED, 'startBleScan', { message: '启动蓝牙扫描失败', cause }))
    }
    if (!isCurrent())
      return
    this.scanSessionActive = true
    // A start that takes over a running scan replaces its timer, so the time counts anew with the
    // newer duration.
    clearTimeout(this.scanTimeoutTimer)
    this.scanTimeoutTimer = setTimeout(() => this.timeOut(), scanDuration)
    manager.emit('bleScanState', true)
  }

  async stop() {
    // The stop begins before the cancel event goes out, so its listeners find the scan already
    // marked as ended.
    const stopping = this.stopDiscovery()
    this.manager.emit('bleScanCancelled', undefined)
    await stopping.catch(error => Promise.reject(this.manager.announce(error)))
  }

  /** Ends a running scan and a start under way, for callers that can neither wait nor do anything about a failure. */
  halt() {
    // The flag must be read before `reset` clears it.
    if (this.scanSessionActive)
      this.stopDiscovery().catch(() => {})
    this.reset()
  }

  reset() {
    this.scanGeneration++
    clearTimeout(this.scanTimeoutTimer)
    this.stopScanPromise = undefined
    this.scanSessionActive = false
    this.manager.emit('bleScanCancelled', undefined)
  }

  /** A discovery is stopped before a connect, which it would slow down. */
  stopped() {
    return this.stopScanPromise?.catch(() => {})
  }

  onScanResult(devices: FoundDevice[]) {
    // An entry without a device id gives an error event and doesn't hold back the others of the
    // batch.
    for (const device of devices) {
      if (device?.deviceId)
        this.manager.emit('bleDevice', { ...device, name: device.name || device.localName || '', byteString: bytesToHex(device.advertisData ?? []) })
      else
        this.manager.emit('error', new BleError(BleErrorCode.SCAN_RESULT_FORMAT_FAILED, 'onScanResult'))
    }
  }

  /** Without the location, Android starts a discovery all the same, which then finds nothing. */
  private async checkEnvironment() {
    const { status, code } = await checkBleEnvironment()
    if (!status)
      this.manager.emit('error', new BleError(code, 'startBleScan'))
    return status
  }

  private async discover(options: DiscoveryOptions, isCurrent: () => boolean) {
    // Outside iOS, a discovery that this manager began simply goes on for the new start. One that
    // it did not begin is stopped first.
    if (await isDiscovering() && isCurrent()) {
      // iOS reports the devices it has already seen only to a new discovery.
      if (this.scanSessionActive && !isIOS())
        return
      await this.stopDiscovery()
      for (let checks = isIOS() ? IOS_STOP_CHECKS : 0; checks > 0 && await isDiscovering(); checks--)
        await sleep(IOS_STOP_CHECK_INTERVAL)
    }
    // The flag stands after the spread, so it overrides a caller's `false` and a device can be
    // reported repeatedly.
    if (isCurrent())
      await phone.startDiscovery({ ...options, allowDuplicatesKey: true })
  }

  private timeOut() {
    this.stopDiscovery().catch(() => {})
    this.manager.emit('error', new BleError(BleErrorCode.SCAN_TIMEOUT, 'startBleScan'))
  }

  private stopDiscovery() {
    clearTimeout(this.scanTimeoutTimer)
    if (this.stopScanPromise)
      return this.stopScanPromise
    const canDiscover = this.manager.ctx.bluetoothState && phone.isAdapterOpen()
    // With the adapter closed there is nothing to stop, and the stop succeeds at once. The field
    // is cleared only while it still holds this stop, because a reset may have emptied it and a
    // later stop filled it again.
    const stopping: Promise<void> = (canDiscover ? phone.stopDiscovery() : Promise.resolve())
      .catch(cause => Promise.reject(new BleError(BleErrorCode.SCAN_STOP_FAILED, 'stopBleScan', { cause })))
      .finally(() => this.stopScanPromise === stopping && (this.stopScanPromise = undefined))
    this.stopScanPromise = stopping
    this.scanSessionActive = false
    this.manager.emit('bleScanState', false)
    return stopping
  }
}
