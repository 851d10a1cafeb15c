import type { BluetoothFeatures } from '../useBluetoothFeatures'
import { T1DeviceFeatures } from './T1DeviceFeatures'

/** By the model code of the user's watch. */
export const bluetoothLists: Record<string, BluetoothFeatures | undefined> = {
  T1: T1DeviceFeatures,
  J2203: T1DeviceFeatures,
  2203: T1DeviceFeatures,
}
