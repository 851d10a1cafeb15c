/*
 * Recognises the scale with a height rod by its advertisement, and reads from the same bytes or
 * the Bluetooth name what identifies it.
 */
import type { ScaleDeviceRule } from '../api/device'
import { heightWeightAdvertVariant, macBackwardsFrom, modelIdOf } from '../vocabulary/advertisement'
import { codesToText } from '../vocabulary/bytes'
import { ScaleAction, ScaleDeviceType, ScaleTransferType } from '../vocabulary/codes'

/** From this size on, an advertisement holds the whole serial number. */
const FULL_SIZE = 26

export const cp30bHeightWeightScaleRule: ScaleDeviceRule = {
  defaultAction: ScaleAction.MEASURE_WEIGHT,
  order: 0,
  type: ScaleDeviceType.CP30B_HEIGHT_WEIGHT_SCALE,
  transferType: ScaleTransferType.BLE,
  isTargetDevice: device => heightWeightAdvertVariant(device) > 0,
  buildTargetDevice(device) {
    const { manufacturer, bluetoothName } = device
    if (manufacturer.length < 4)
      return {}
    const common = { modelId: modelIdOf(manufacturer), isSupportWifi: true, isScreenOn: true }
    if (heightWeightAdvertVariant(device) === 2)
      return { ...common, mac: '', sn: bluetoothName.slice(-6) }
    // Below 26 bytes, the serial number is bytes 4 to 6 and the MAC starts at 7. From 26 on, the
    // serial number is bytes 4 to 18 and the MAC starts at 19.
    const macAt = manufacturer.length < FULL_SIZE ? 7 : 19
    return { ...common, mac: macBackwardsFrom(manufacturer, macAt), sn: codesToText(manufacturer.slice(4, macAt)) }
  },
}
