import type { T1OtaTask } from './task'
import type { CharacteristicAddress, FoundDevice, LinkChange, ValueChange } from '#phone/ble'
import { bleCodeOf, BleError, BleErrorCode } from '@/bluetooth/ble/errors'
import { isAndroid } from '@/utils/tools/system'
import { sleep, withTimeout } from '@/utils/tools/timing'
import * as phone from '#phone/ble'
import { callInTask, pauseTask } from '../task'
import { logT1Ota } from './log'
import { createT1OtaError } from './task'

export const MTU = 247

const CONNECT_TIMEOUT_MS = 10_000
const CALL_TIMEOUT_MS = 10_000
const WRITE_DELAY_MS = 2
const DISCONNECT_TIMEOUT_MS = 500
const DISCONNECT_DELAY_MS = 300

export function isDisconnectError(error: unknown) {
  return [error, (error as BleError | undefined)?.cause].some(failure => bleCodeOf(failure) === BleErrorCode.NO_CONNECTION)
}

/**
 * The run's own way to the phone's Bluetooth: the app's shared manager has let go of the watch and must not touch it meanwhile.
 * It never reconnects and never repeats a write, which the watch would take for more of the image.
 */
export class T1OtaBle {
  /** Also while the link is being made, so that a stop can call it off. */
  private deviceId = ''

  constructor(private readonly task: T1OtaTask) {}

  async connectBleDevice(deviceId: string) {
    await this.callPlatform(phone.openAdapter, CONNECT_TIMEOUT_MS)
    this.deviceId = deviceId
    await this.callPlatform(() => phone.connect(deviceId, CONNECT_TIMEOUT_MS), CONNECT_TIMEOUT_MS)
    if (isAndroid()) {
      await this.callPlatform(() => phone.setMtu(deviceId, MTU).catch(error =>
        console.warn('[T1-OTA] 设置MTU失败，继续使用系统默认值', { mtu: MTU, error })), CONNECT_TIMEOUT_MS)
    }
  }

  /** Gives the system a moment to let go of the device. Never fails. */
  async disconnectBleDevice() {
    const { deviceId } = this
    if (!deviceId)
      return
    logT1Ota('BleAdapter', '断开 BLE 连接', { deviceId })
    this.deviceId = ''
    await withTimeout(phone.disconnect(deviceId), DISCONNECT_TIMEOUT_MS, () => new Error('断开 OTA 连接超时')).catch(() => {})
    await sleep(DISCONNECT_DELAY_MS)
  }

  getServices() {
    return this.callPlatform(() => phone.getServices(this.deviceId).catch((cause) => {
      throw isDisconnectError(cause) ? new Error('设备未连接，无法扫描 OTA 服务', { cause }) : cause
    }), CALL_TIMEOUT_MS)
  }

  getCharacteristics(serviceId: string) {
    return this.callPlatform(() => phone.getCharacteristics(this.deviceId, serviceId), CALL_TIMEOUT_MS)
  }

  addressOf(serviceId: string, characteristicId: string): CharacteristicAddress {
    return { deviceId: this.deviceId, serviceId, characteristicId }
  }

  enableNotify(address: CharacteristicAddress) {
    return this.callPlatform(() => phone.setNotify(address, true), CALL_TIMEOUT_MS)
  }

  /**
   * With `submitWindowMs` a write counts as done when the phone has not refused it by then: waiting for each answer
   * would make the upgrade many times as long, and the watch checks what has arrived.
   */
  async writeData(address: CharacteristicAddress, bytes: Uint8Array, { submitWindowMs }: { submitWindowMs?: number } = {}) {
    const write = () => phone.write(address, bytes).catch((cause) => {
      throw new BleError(BleErrorCode.WRITE_FAILED, 'writeData', { message: cause?.errMsg || cause?.message || 'BLE 特征写入失败', cause })
    })
    await (submitWindowMs ? callInTask(this.task, write, { ms: submitWindowMs, atLimit: () => {} }) : this.callPlatform(write, CALL_TIMEOUT_MS))
    await pauseTask(this.task, WRITE_DELAY_MS)
  }

  /** Returns the function that removes the listener. */
  onDisconnect(listener: (change: LinkChange) => void) {
    return phone.onLinkChange(change => change.deviceId === this.deviceId && !change.connected && listener(change))
  }

  onData(listener: (change: ValueChange) => void) {
    return phone.onValueChange(change => change.deviceId === this.deviceId && listener(change))
  }

  /** Tells of each device again and again, until the returned function is called. */
  scan(onDevice: (device: FoundDevice) => void, onFail: (error: unknown) => void) {
    const stopListening = phone.onDevicesFound(devices => devices.forEach(onDevice))
    const started = phone.openAdapter().then(() => phone.startDiscovery({ allowDuplicatesKey: true }))
    started.catch(onFail)
    return () => {
      stopListening()
      // A discovery that is still starting can't be stopped yet.
      started.then(phone.stopDiscovery).catch(() => {})
    }
  }

  private callPlatform<Result>(call: () => Promise<Result>, ms: number) {
    return callInTask(this.task, call, {
      ms,
      atLimit: () => {
        throw createT1OtaError(this.task, 'OTA_WRITE_CALLBACK_TIMEOUT', `BLE 写入回调超时(${ms}ms)`, { recoverable: false })
      },
    })
  }
}
