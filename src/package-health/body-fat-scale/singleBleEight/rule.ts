/*
 * Recognises the advertisement of the eight-electrode scale that knows no users, and reads its
 * screen state, model and MAC from the manufacturer's bytes.
 */
import type { ScaleDeviceRule, ScaleNativeDevice } from '../api/device'
import { isCommonScaleAdvertisement, macBackwardsFrom, modelIdOf } from '../vocabulary/advertisement'
import { ScaleAction, ScaleDeviceType, ScaleTransferType } from '../vocabulary/codes'

/**
 * The same number as the scale type in that protocol's commands. Data too short to have this byte
 * gives undefined, and so no match.
 */
const hasMark = ({ manufacturer }: ScaleNativeDevice) => manufacturer[13] === 0x50

export const singleBleEightScaleRule: ScaleDeviceRule = {
  defaultAction: ScaleAction.MEASURE_WEIGHT,
  order: 0,
  type: ScaleDeviceType.SINGLE_BLE_EIGHT_SCALE,
  transferType: ScaleTransferType.BLE,
  isTargetDevice: device => device.bluetoothName === 'VE-Vadiz' && hasMark(device),
  isCommonRuleTargetDevice: device => isCommonScaleAdvertisement(device) && hasMark(device),
  buildTargetDevice: ({ manufacturer }) => ({ isScreenOn: manufacturer[5] === 1, modelId: modelIdOf(manufacturer), mac: macBackwardsFrom(manufacturer, 7) }),
}
