import type { ScaleDeviceRule, ScaleNativeDevice } from '../api/device'
import { singleBleEightScaleRule } from '../singleBleEight/rule'
import { isCommonScaleAdvertisement, macBackwardsFrom, macOf, modelIdOf, offersService } from '../vocabulary/advertisement'
import { ScaleAction, ScaleDeviceType, ScaleTransferType } from '../vocabulary/codes'
import { fullUuid } from '../vocabulary/uuids'

const OWN_NAMES = ['VE-Vadiz', 'RE-Darov1', 'RI-Dovuz1']

/** Sold under other makers' names. */
const OEM_NAMES = [
  'Deviror-CS20E1',
  'Deviror-CS20F1',
  'Deviror-CS20G1',
  'Beryl-CS40A',
  'Deviror-CS10C1',
  'Deviror-CS20E2',
  'Deviror-CS20F2',
  'Deviror-CS20G2',
  'Deviror-CS11',
  'Deviror-CS20H',
  'Deviror-CS20I',
  'Sunnyway-CS50A',
  'Deviror-CS20B',
  'Wbird-CS50A',
  'Dretec-CS50A',
  'JiaHua-CS50A',
  'JiaBao-CS50A',
  'Beryl-CS50A',
  'Hyundai-CS50A',
]
const OEM_SERVICES = ['FFE0', 'FFF0', 'FEB3'].map(fullUuid)

const MODEL_UNKNOWN = '0000'

function isListedOemScale({ bluetoothName, services, manufacturer }: ScaleNativeDevice) {
  return OEM_NAMES.includes(bluetoothName) && services.some(uuid => OEM_SERVICES.includes(uuid)) && manufacturer.length >= 10
}

const knowsItsUsers = (device: ScaleNativeDevice) => device.manufacturer.length >= 17 && offersService(device, '181D', 'FFA0')

export const normalBleScaleRule: ScaleDeviceRule = {
  defaultAction: ScaleAction.MEASURE_WEIGHT,
  order: 99,
  type: ScaleDeviceType.NORMAL_BLE_SCALE,
  transferType: ScaleTransferType.BLE,
  isCommonRuleTargetDevice: isCommonScaleAdvertisement,
  isTargetDevice(device) {
    const { bluetoothName: name } = device
    const isOwn = OWN_NAMES.includes(name) || name.startsWith('Hi-')
    return (isOwn && !singleBleEightScaleRule.isTargetDevice(device) && !knowsItsUsers(device)) || isListedOemScale(device)
  },
  buildTargetDevice(device) {
    const { manufacturer } = device
    if (manufacturer[0] === 0xA8 && manufacturer[1] === 0x01)
      return { modelId: MODEL_UNKNOWN, mac: macOf(manufacturer.slice(5, 11)) }
    if (isListedOemScale(device))
      return { modelId: MODEL_UNKNOWN, mac: macBackwardsFrom(manufacturer, manufacturer.length - 6) }
    if (manufacturer.length < 13)
      return {}
    return {
      isSupportWifi: [0x30, 0x31].includes(manufacturer[13]),
      isScreenOn: manufacturer[5] !== 1,
      offlineDataCount: manufacturer[6],
      modelId: modelIdOf(manufacturer),
      mac: macBackwardsFrom(manufacturer, 7),
      supportWeightG: !!(manufacturer[14] & 4),
    }
  },
}
