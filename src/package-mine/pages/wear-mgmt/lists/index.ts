import type { BluetoothFeatures } from '../useBluetoothFeatures'
import { ET620DeviceFeatures } from './ET620DeviceFeatures'
import { HuaweiDeviceFeatures } from './HuaweiDeviceFeatures'
import { Q2DeviceFeatures } from './Q2DeviceFeatures'
import { Q5DeviceFeatures } from './Q5DeviceFeatures'
import { T1DeviceFeatures } from './T1DeviceFeatures'
import { X3DeviceFeatures } from './X3DeviceFeatures'
import { X5DeviceFeatures } from './X5DeviceFeatures'

/** By the model code of the user's watch. */
export const bluetoothLists: Record<string, BluetoothFeatures | undefined> = {
  'T1': T1DeviceFeatures,
  'J2203': T1DeviceFeatures,
  '2203': T1DeviceFeatures,
  'Q2': Q2DeviceFeatures,
  'Q3': Q2DeviceFeatures,
  'Q5': Q5DeviceFeatures,
  'X3': X3DeviceFeatures,
  'HUAWEI_10': HuaweiDeviceFeatures,
  'HUAWEI-H9D20': HuaweiDeviceFeatures,
  'X5': X5DeviceFeatures,
  'ET620': ET620DeviceFeatures,
}
