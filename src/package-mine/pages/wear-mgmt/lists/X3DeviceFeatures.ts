/*
 * Feature table whose reads bring two things at once: the state for the row and the `query` its
 * page is opened with. A row marked `handsOver` doesn't open its page until it has such a query.
 * The temperature row has no read and opens at once.
 */
import type { BluetoothFeatures } from '../useBluetoothFeatures'
import type { X3WatchManager } from '@/bluetooth/x3/X3WatchManager'
import { watchInvoker } from '@/bluetooth/runtime'
import { subjects } from '../subjects'
import { SYNC, UPGRADE } from '../useBluetoothFeatures'

const ask = watchInvoker<X3WatchManager>()

/** Its pages don't read the watch: the list hands them what it has read. */
export const X3DeviceFeatures: BluetoothFeatures = {
  device: '手表',
  coversFirstRead: true,
  cards: [
    [SYNC, UPGRADE],
    [
      {
        ...subjects.sedentary,
        page: 'X3/sedentary-reminder',
        handsOver: true,
        async read() {
          const reminder = await ask({ method: 'getSedentaryReminder' })
          // An empty reply is passed on as it is, which the list counts as a failed read.
          return reminder && { isOn: !!reminder.enable, query: { data: { switchFlag: reminder.enable ? 1 : 0 } } }
        },
      },
      {
        ...subjects.medication,
        page: 'X3/medication-reminder',
        handsOver: true,
        async read() {
          const reminders = await ask({ method: 'getMedicineReminder' })
          // An empty array is truthy: no reminders means off with `data: []`, and the page still
          // opens.
          return reminders && { isOn: reminders.length > 0, query: { data: reminders } }
        },
      },
      {
        ...subjects.heartRate,
        page: 'X3/heart-rate-warn',
        handsOver: true,
        async read() {
          const warning = await ask({ method: 'getHeartRateWarning' })
          // Picks the two fields, so nothing else of the reply travels in the page's address.
          return warning && { isOn: !!warning.warningSwitch, query: { data: { warningSwitch: warning.warningSwitch, threshold: warning.threshold } } }
        },
      },
      { ...subjects.temperature, page: 'X3/body-temp-warn' },
    ],
  ],
}
