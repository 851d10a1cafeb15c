import type { BluetoothFeatures } from '../useBluetoothFeatures'
import { SYNC, UPGRADE } from '../useBluetoothFeatures'

/** The Q3's, too. */
export const Q2DeviceFeatures: BluetoothFeatures = {
  device: '戒指',
  cards: [[SYNC, UPGRADE]],
}
