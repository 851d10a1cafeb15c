import { afterEach, expect, it, vi } from 'vitest'
import { setSystem } from '~demo/phone/profile'
import { createBleAdvertiser } from './bleAdvertiser'

afterEach(() => void vi.unstubAllGlobals())

it('is nothing where the system can\'t advertise', async () => {
  expect(await createBleAdvertiser()).toBeNull()
})

it.each([['ios', ['peripheral']], ['android', []]] as const)('opens the other part of Bluetooth on %s, if that has one', async (system, modes) => {
  setSystem(system)
  const opened: string[] = []
  const startAdvertising = vi.fn(({ success }) => success())
  vi.stubGlobal('uni', {
    openBluetoothAdapter: ({ mode, success }: any) => success(opened.push(mode)),
    createBLEPeripheralServer: ({ success }: any) => success({ server: { startAdvertising } }),
  })
  await (await createBleAdvertiser())!.start('0000FFF0-0000-1000-8000-00805F9B34FB')
  expect(opened).toEqual(modes)
  expect(startAdvertising.mock.calls[0][0]).toMatchObject({ advertiseRequest: { connectable: false, serviceUuids: ['0000FFF0-0000-1000-8000-00805F9B34FB'] }, powerLevel: 'high' })
})
