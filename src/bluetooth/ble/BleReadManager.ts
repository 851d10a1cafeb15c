/*
 * Checks a read request and hands it to the phone for the device of the current link. The checks
 * go from the options to the adapter, the link, the characteristic and last the device id, and the
 * phone is called only when they have passed.
 */
import type { BleManager } from './BleManager'
import type { ReadOptions } from './types'
import * as phone from '#phone/ble'
import { BleError, BleErrorCode } from './errors'

const OPERATION = 'readData'

export class BleReadManager {
  constructor(private readonly manager: BleManager) {}

  /** Resolves when the request is made. The value arrives as "bleData". */
  async read(options: ReadOptions) {
    const { manager } = this
    const { ctx, gatt } = manager
    if (!options || typeof options !== 'object' || Array.isArray(options))
      throw manager.announce(new BleError(BleErrorCode.INVALID_PARAMETER, OPERATION, { message: 'readOptions 参数必须是对象' }))
    if (!ctx.bluetoothState && !await manager.initBluetooth())
      throw new BleError(BleErrorCode.INITIALIZATION_FAIL, OPERATION)
    gatt.requireLink(OPERATION)
    const { profile } = ctx.connectionSession
    // An id missing from the options comes from the profile of the connection, and `||` makes an
    // empty string count as missing too.
    const { address } = gatt.locate(OPERATION, options.serviceId || profile.serviceId, options.characteristicId || profile.readCharacteristicId)
    if (options.deviceId && options.deviceId !== address.deviceId)
      throw manager.announce(new BleError(BleErrorCode.DEVICE_NOT_CONNECTED, OPERATION, { message: '读取设备不是当前连接设备' }))
    return gatt.onLink(BleErrorCode.READ_FAILED, OPERATION, () => phone.read(address), '读取蓝牙特征值失败')
  }
}
