/*
 * Feature table of the Huawei watches: a sync row and two warnings whose states are asked from the
 * watch.
 */
import type { BluetoothFeatures } from '../useBluetoothFeatures'
import type { HuaweiWatchManager } from '@/bluetooth/huawei/HuaweiWatchManager'
import { watchInvoker } from '@/bluetooth/runtime'
import { bradycardia, readAlarm, tachycardia } from '../huawei/heartRateAlarms'
import { subjects } from '../subjects'
import { SYNC } from '../useBluetoothFeatures'

const ask = watchInvoker<HuaweiWatchManager>()

export const HuaweiDeviceFeatures: BluetoothFeatures = {
  device: '手表',
  cards: [
    [SYNC],
    [
      {
        ...subjects.heartRate,
        page: 'huawei/hr-warning',
        // A refused read becomes undefined, so it can't fail the other one. [undefined, on] gives
        // on; two refusals give undefined, which the list counts as a failure.
        async read() {
          // One of the two is enough to tell.
          const alarms = await Promise.all([tachycardia, bradycardia].map(kind => readAlarm(kind).catch(() => undefined)))
          return alarms.some(Boolean) ? { isOn: alarms.some(alarm => alarm?.isOn) } : undefined
        },
      },
      {
        ...subjects.bloodOxygen,
        page: 'huawei/so-warning',
        // `Number` lets 1 and '1' both count as on; a reply without a message gives NaN, hence
        // off.
        read: async () => ({ isOn: Number((await ask({ method: 'getBloodOxygenAlarm' })).message?.bloodOxygenAlarm) === 1 }),
      },
    ],
  ],
}
