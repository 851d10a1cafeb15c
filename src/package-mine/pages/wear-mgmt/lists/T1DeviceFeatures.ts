/*
 * Feature table of a watch whose alarm and sedentary rows ask it for their state. The other rows
 * open a page or run a task, and show none.
 */
import type { BluetoothFeatures } from '../useBluetoothFeatures'
import type { T1WatchManager } from '@/bluetooth/t1/T1WatchManager'
import { watchInvoker } from '@/bluetooth/runtime'
import { subjects } from '../subjects'
import { SYNC, UPGRADE } from '../useBluetoothFeatures'

const ask = watchInvoker<T1WatchManager>()

export const T1DeviceFeatures: BluetoothFeatures = {
  device: '手表',
  cards: [
    [{ ...subjects.screen, page: 'T1/screen-display' }, SYNC, UPGRADE],
    [
      {
        ...subjects.alarm,
        page: 'T1/smart-alarm-clock',
        // One enabled alarm is enough. Without any alarms `some` gives false, so the row reads as
        // off, not as failed.
        read: async () => ({ isOn: (await ask({ method: 'getAlarmClock' })).some(({ enable }) => enable === 1) }),
      },
      {
        ...subjects.sedentary,
        page: 'T1/sedentary-reminder',
        read: async () => ({ isOn: (await ask({ method: 'getSedentaryReminder' })).sportSwitch === 1 }),
      },
    ],
    [{ ...subjects.goal, page: 'T1/goal-setting' }],
  ],
}
