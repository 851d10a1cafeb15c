/*
 * Feature table of a ring: sync, upgrade, and one switch that is read and written over the same
 * invoker.
 */
import type { BluetoothFeatures } from '../useBluetoothFeatures'
import type { T1WatchManager } from '@/bluetooth/t1/T1WatchManager'
import { watchInvoker } from '@/bluetooth/runtime'
import { subjects } from '../subjects'
import { SYNC, UPGRADE } from '../useBluetoothFeatures'

const ask = watchInvoker<T1WatchManager>()

export const Q5DeviceFeatures: BluetoothFeatures = {
  device: '戒指',
  coversFirstRead: true,
  cards: [
    [SYNC, UPGRADE],
    [{
      ...subjects.apnoea,
      // Giving undefined leaves the switch without a state, and a tap on such a row reads again
      // instead of writing.
      async read() {
        const { type, status } = await ask({ method: 'getOsaStatus' })
        // Any other type is not about the switch.
        return type === 0 ? { isOn: status } : undefined
      },
      write: enabled => ask({ method: 'setOsaStatus', params: { enabled } }),
    }],
  ],
}
