/*
 * Creates one logger at import, which its importers then share.
 */
import { BluetoothLogger } from './BluetoothLogger'

export const bluetoothLogger = new BluetoothLogger()
