import type { ScaleDeviceRule, ScaleNativeDevice } from '../api/device'
import { bitOf } from '../protocol/deviceInfo'
import { dualModeFieldsOf, isWspCommonRuleTargetDevice } from '../vocabulary/advertisement'
import { ScaleAction, ScaleDeviceType, ScaleTransferType } from '../vocabulary/codes'

/** Eight electrodes instead of four. */
export const hasEightElectrodes = ({ manufacturer }: ScaleNativeDevice) => bitOf(manufacturer[10], 4)

export function isNamedDualScale({ bluetoothName, manufacturer }: ScaleNativeDevice) {
  return (bluetoothName === 'VE-Vadiz' || bluetoothName.startsWith('Hi-')) && manufacturer.length >= 19
}

export const wspDualModeScaleRule: ScaleDeviceRule = {
  defaultAction: ScaleAction.MEASURE_WEIGHT,
  order: 99,
  type: ScaleDeviceType.WSP_DUAL_MODE_SCALE,
  transferType: ScaleTransferType.BLE,
  isTargetDevice: device => isNamedDualScale(device) && !hasEightElectrodes(device),
  isCommonRuleTargetDevice: isWspCommonRuleTargetDevice,
  buildTargetDevice: device => ({ ...dualModeFieldsOf(device), isSupportWifi: true }),
}
