import type { SimulatedDevice } from './central'

/** What the blood-pressure test page looks for. It always reads 128/82, and has the same id on every system. */
export const testPeripheral: SimulatedDevice = {
  mac: import.meta.env.VITE_TEST_PERIPHERAL_ID,
  isBoundBySystemId: true,
  advertisement: { name: 'BP-TEST', RSSI: -71 },
  services: { FFE0: { FFE1: ['read', 'write'] } },
  onRead: () => [128, 0, 82, 0],
}
