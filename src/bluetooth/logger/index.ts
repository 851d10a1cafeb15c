import { BluetoothLogger } from './BluetoothLogger'

export type { BluetoothLogBatch, BluetoothLogRecord } from './types'

export const bluetoothLogger = new BluetoothLogger()
