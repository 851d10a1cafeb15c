/*
 * Recognises one family of scale from its advertisement and turns the manufacturer bytes into the
 * fields of a target device. Both tests rest on the same mark byte: one pairs it with an exact
 * name, the other with the common advertisement test. Building a device adds screen and scrambling
 * flags to the slot fields.
 */
import type { ScaleDeviceRule, ScaleNativeDevice } from '../api/device'
import { bitOf } from '../protocol/deviceInfo'
import { isCommonScaleAdvertisement, slotScaleFieldsOf } from '../vocabulary/advertisement'
import { ScaleAction, ScaleDeviceType, ScaleTransferType } from '../vocabulary/codes'
import { writeScaleLog } from '../vocabulary/ScaleSdkComponent'

/**
 * In a list of fewer than 14 bytes this index reads undefined, which matches neither value, so a
 * short advertisement is refused without a length check.
 */
const hasMark = ({ manufacturer }: ScaleNativeDevice) => [0x51, 0x52].includes(manufacturer[13])

export const singleBleUserEightScaleRule: ScaleDeviceRule = {
  defaultAction: ScaleAction.MEASURE_WEIGHT,
  order: 0,
  type: ScaleDeviceType.SINGLE_BLE_USER_EIGHT_SCALE,
  transferType: ScaleTransferType.BLE,
  isTargetDevice(device) {
    writeScaleLog({}, 'nativeDevice', device)
    return device.bluetoothName === 'VE-Vadiz' && hasMark(device)
  },
  isCommonRuleTargetDevice: device => isCommonScaleAdvertisement(device) && hasMark(device),
  buildTargetDevice({ manufacturer }) {
    const isScrambled = bitOf(manufacturer[17], 2)
    return {
      ...slotScaleFieldsOf(manufacturer),
      isScreenOn: manufacturer[5] === 1,
      resistanceEncrypt: Number(isScrambled),
      isSupportImpedanceEncryption: isScrambled,
    }
  },
}
