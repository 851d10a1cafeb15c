/*
 * Tells whether an advertising device is a dual-mode scale that speaks the vendor's service, and
 * builds its description. The same test serves both match hooks: the common rule must hold, and
 * the service list must contain the full id.
 */
import type { ScaleDeviceRule, ScaleNativeDevice } from '../api/device'
import { bitOf } from '../protocol/deviceInfo'
import { dualModeFieldsOf, isWspCommonRuleTargetDevice } from '../vocabulary/advertisement'
import { ScaleAction, ScaleDeviceType, ScaleTransferType } from '../vocabulary/codes'
import { fullUuid } from '../vocabulary/uuids'

/** These scales advertise their service in full; others write "FFA0". */
const isNonWspDualScale = (device: ScaleNativeDevice) => isWspCommonRuleTargetDevice(device) && device.services.includes(fullUuid('FFA0'))

export const nonWspDualModeScaleRule: ScaleDeviceRule = {
  defaultAction: ScaleAction.MEASURE_WEIGHT,
  order: 98,
  type: ScaleDeviceType.NON_WSP_DUAL_MODE_SCALE,
  transferType: ScaleTransferType.BLE,
  isTargetDevice: isNonWspDualScale,
  isCommonRuleTargetDevice: isNonWspDualScale,
  // A manufacturer byte of 0x80 or more has bit 7 set.
  buildTargetDevice: device => ({ ...dualModeFieldsOf(device), isSupportWifi: bitOf(device.manufacturer[10], 7) }),
}
