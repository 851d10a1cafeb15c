// The phone as a Bluetooth LE peripheral, which only WeChat offers. It needs the open adapter of `ble.ts`.
import { isIOS } from '@/utils/tools/system'

interface Callbacks {
  success: (result: any) => void
  fail: (failure: { errCode?: number, errMsg: string }) => void
}

interface PeripheralServer {
  startAdvertising: (options: { advertiseRequest: { connectable: boolean, serviceUuids: string[] }, powerLevel: 'low' | 'medium' | 'high' } & Callbacks) => void
  stopAdvertising: (callbacks: Callbacks) => void
  close: (callbacks: Callbacks) => void
}

export interface BleAdvertiser {
  /** Nobody can connect it: the UUID is all that there is to hear. */
  start: (serviceUuid: string) => Promise<void>
  stop: () => Promise<void>
  close: () => Promise<void>
}

const done = (call: (callbacks: Callbacks) => void) => new Promise<void>((resolve, fail) => call({ success: () => resolve(), fail }))

/** Nothing where the system can't advertise. */
export async function createBleAdvertiser(): Promise<BleAdvertiser | null> {
  const system = uni as unknown as { createBLEPeripheralServer?: (callbacks: Callbacks) => void, openBluetoothAdapter: (options: { mode: string } & Callbacks) => void }
  if (!system.createBLEPeripheralServer)
    return null
  // An iPhone tells its two parts in Bluetooth apart, and has only the other one open.
  if (isIOS())
    await done(callbacks => system.openBluetoothAdapter({ mode: 'peripheral', ...callbacks }))
  const server = await new Promise<PeripheralServer>((resolve, fail) => system.createBLEPeripheralServer!({ success: result => resolve(result.server), fail }))
  return {
    start: serviceUuid => done(callbacks => server.startAdvertising({ advertiseRequest: { connectable: false, serviceUuids: [serviceUuid] }, powerLevel: 'high', ...callbacks })),
    stop: () => done(callbacks => server.stopAdvertising(callbacks)),
    close: () => done(callbacks => server.close(callbacks)),
  }
}
