/*
 * Recognises the dual-mode scale with eight electrodes by its advertisement and builds the device
 * that the driver works with.
 */
import type { ScaleDeviceRule } from '../api/device'
import { dualModeFieldsOf, isWspCommonRuleTargetDevice } from '../vocabulary/advertisement'
import { ScaleAction, ScaleDeviceType, ScaleTransferType } from '../vocabulary/codes'
import { hasEightElectrodes, isNamedDualScale } from '../wspDual/rule'

export const wspEightDualModeScaleRule: ScaleDeviceRule = {
  defaultAction: ScaleAction.MEASURE_WEIGHT,
  order: 0,
  type: ScaleDeviceType.WSP_EIGHT_DUAL_MODE_SCALE,
  transferType: ScaleTransferType.BLE,
  isTargetDevice: device => isNamedDualScale(device) && hasEightElectrodes(device),
  isCommonRuleTargetDevice: device => isWspCommonRuleTargetDevice(device) && hasEightElectrodes(device),
  // Bit 4 of `funDivision` later decides whether `EightElectrodeScale` sends a visitor's result
  // back to the scale.
  buildTargetDevice: device => ({ ...dualModeFieldsOf(device), funDivision: device.manufacturer[18], isSupportWifi: true }),
}
