/*
 * Feature table of one watch model, made of its own rows and two taken over whole from the X5's
 * table. Raise-wrist, sedentary and heart rate bring a read; the other rows show no state. Since
 * it reads only on show, a change of the link alone leaves the states standing.
 */
import type { BluetoothFeatures } from '../useBluetoothFeatures'
import type { VeepooWatchManager } from '@/bluetooth/veepoo/VeepooWatchManager'
import { watchInvoker } from '@/bluetooth/runtime'
import { subjects } from '../subjects'
import { SYNC, UPGRADE } from '../useBluetoothFeatures'
import { heartRate, sedentary, stateOf } from './X5DeviceFeatures'

const ask = watchInvoker<VeepooWatchManager>()

/** What it has in common with the X5 opens the X5's pages. */
export const ET620DeviceFeatures: BluetoothFeatures = {
  device: '手表',
  readsOnlyOnShow: true,
  cards: [
    [
      { ...subjects.raiseWrist, page: 'ET620/wrist-raise-display', read: () => stateOf(ask({ method: 'getRaiseWristScreen' })) },
      { ...subjects.goal, label: '目标设置', page: 'ET620/goal-setting' },
      SYNC,
      { ...UPGRADE, worksAlone: false },
    ],
    [sedentary, heartRate, { ...subjects.alarm, page: 'X5/smart-alarm-clock' }],
  ],
}
