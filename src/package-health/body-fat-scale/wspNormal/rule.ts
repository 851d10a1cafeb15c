import type { ScaleDeviceRule } from '../api/device'
import { bitOf } from '../protocol/deviceInfo'
import { isCommonScaleAdvertisement, slotScaleFieldsOf } from '../vocabulary/advertisement'
import { ScaleAction, ScaleDeviceType, ScaleTransferType } from '../vocabulary/codes'

export const wspNormalScaleRule: ScaleDeviceRule = {
  defaultAction: ScaleAction.MEASURE_WEIGHT,
  order: 98,
  type: ScaleDeviceType.WSP_NORMAL_SCALE,
  transferType: ScaleTransferType.BLE,
  isTargetDevice: device => isCommonScaleAdvertisement(device) && [0x61, 0x62].includes(device.manufacturer[13]),
  buildTargetDevice: ({ manufacturer }) => ({
    ...slotScaleFieldsOf(manufacturer),
    isScreenOn: manufacturer[5] !== 1,
    supportReadUserList: bitOf(manufacturer[17], 6),
  }),
}
