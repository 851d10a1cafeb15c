/*
 * Forwards the Bluetooth calls of the app to `bleManager` and logs failures on the way. Most
 * asynchronous calls run through `logged`; `connect`, `readData` and `writeData` are passed on
 * without it. A connect goes through a `ScanConnector` built on the same manager. Listeners are
 * registered on the manager itself, so an event emitted through one instance also reaches those
 * added through another.
 */
import type { BleConnectionProfile, BleEvents, BleListener, NotifyOptions, ReadOptions, ScanOptions, WriteOptions } from './types'
import { bluetoothLogger } from '../logger'
import { bleManager } from './BleManager'
import { checkBleEnvironment, lacksScanPermission } from './environment'
import { ScanConnector } from './ScanConnector'

/**
 * Logs a failure with its duration and throws it on unchanged, so the caller still has to handle
 * it. `work` is called inside the `try`, so an error thrown before its first wait is logged too.
 */
async function logged<Result>(operation: string, work: () => Promise<Result>, details = {}) {
  const startedAt = Date.now()
  try {
    return await work()
  }
  catch (error) {
    bluetoothLogger.error(`${operation}失败`, { ...details, operation, durationMs: Date.now() - startedAt, error })
    throw error
  }
}

/** Bluetooth for pages and watch drivers. All instances share one manager, and so its scan, its link and its events. */
export class CommonBle {
  readonly bleIns = bleManager
  private readonly scanConnector = new ScanConnector(bleManager)

  getBluetoothState() {
    bluetoothLogger.log('正在获取蓝牙状态')
    const state = this.bleIns.getBluetoothState()
    bluetoothLogger.success('获取蓝牙状态成功', { state })
    return state
  }

  enableBluetooth() {
    return logged('打开蓝牙', () => this.bleIns.initBluetooth())
  }

  disableBluetooth() {
    return logged('关闭蓝牙', () => this.bleIns.closeBluetooth())
  }

  startScan(options: ScanOptions = {}) {
    const { scanDuration, allowDuplicatesKey, services = [] } = options
    const start = async () => {
      // Android's permission dialog hides the app, which closes the adapter: a start under way would end without a word.
      if (lacksScanPermission())
        await checkBleEnvironment()
      // The result of the check above is not used. It is there to have the dialogs over before the
      // start begins.
      await this.bleIns.startBleScan(options)
    }
    return logged('扫描蓝牙设备', start, { scanDuration, allowDuplicatesKey, serviceCount: services.length })
  }

  stopScan() {
    return logged('停止扫描蓝牙设备', () => this.bleIns.stopBleScan())
  }

  /** The profile's `deviceId` is the MAC address as it was bound. */
  connect(profile: BleConnectionProfile) {
    return this.scanConnector.connect(profile)
  }

  close() {
    return logged('断开蓝牙物理连接', () => this.bleIns.disconnectBleDevice())
  }

  /**
   * Makes the same call as `disableBluetooth`; only the name in the log differs.
   */
  closeBluetooth() {
    return logged('关闭蓝牙适配器', () => this.bleIns.closeBluetooth())
  }

  on<Name extends keyof BleEvents>(name: Name, listener: BleListener<Name>) {
    this.bleIns.on(name, listener)
  }

  off<Name extends keyof BleEvents>(name: Name, listener: BleListener<Name>) {
    this.bleIns.off(name, listener)
  }

  emit<Name extends keyof BleEvents>(name: Name, payload: BleEvents[Name]) {
    this.bleIns.emit(name, payload)
  }

  setCharacteristicNotifyState(options: NotifyOptions = {}) {
    const { state, serviceId, characteristicId } = options
    return logged('设置特征值通知状态', () => this.bleIns.setCharacteristicNotifyState(options), { state, serviceId, characteristicId })
  }

  readData(options: ReadOptions = {}) {
    return this.bleIns.readData(options)
  }

  writeData(options: WriteOptions = {}) {
    return this.bleIns.writeData(options)
  }
}
