import { hasFragment } from '@/domain/devices/scan'
import { huaweiModelIn } from '@/domain/devices/watchEntry'
import { WATCH_MODELS } from '@/domain/watch/watchModels'
import { hasBluetooth } from '#phone/ble'
import { hasWearKit } from '#phone/huaweiWear'
import { hasVeepooSdk } from '#phone/veepoo'
import { BleErrorCode, BleErrorText } from '../ble/errors'

/** Why no one can use such a watch on this phone, whatever he tries; empty when he can. Takes a model code or the name that a watch advertises. */
export function objectionTo(watch: string) {
  if (huaweiModelIn(watch))
    return hasWearKit() ? '' : '当前平台不支持华为手环设备'
  if (!hasBluetooth())
    return BleErrorText[BleErrorCode.SYS_BLE_MISSING]
  return hasFragment(watch, WATCH_MODELS.veepoo) && !hasVeepooSdk() ? '当前平台不支持该型号的手表' : ''
}
