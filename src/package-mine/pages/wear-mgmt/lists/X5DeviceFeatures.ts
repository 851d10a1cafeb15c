/*
 * Feature table of the X5, and the source of two rows that the ET620's table shares. Most states
 * go through `stateOf`, which reduces a switch setting to what a row needs; the alarm row works
 * out its own from a list.
 */
import type { BluetoothFeatures } from '../useBluetoothFeatures'
import type { VeepooSwitchSetting } from '@/bluetooth/veepoo/records'
import type { VeepooWatchManager } from '@/bluetooth/veepoo/VeepooWatchManager'
import { watchInvoker } from '@/bluetooth/runtime'
import { subjects } from '../subjects'
import { SYNC, UPGRADE } from '../useBluetoothFeatures'

const ask = watchInvoker<VeepooWatchManager>()

/**
 * Takes the promise, not its value, so a rejected read passes through to the list, which reports
 * it.
 */
export const stateOf = async (reading: Promise<VeepooSwitchSetting>) => ({ isOn: (await reading).enabled })

/**
 * Also a row of the ET620's list: a change to its page or method changes both.
 */
export const sedentary = { ...subjects.sedentary, page: 'X5/sedentary-reminder', read: () => stateOf(ask({ method: 'getSedentaryReminder' })) }
export const heartRate = { ...subjects.heartRate, page: 'X5/heart-rate-warning', read: () => stateOf(ask({ method: 'getHeartRateWarning' })) }

export const X5DeviceFeatures: BluetoothFeatures = {
  device: '手表',
  coversFirstRead: true,
  cards: [
    [{ ...subjects.screen, page: 'X5/screen-display' }, SYNC, { ...UPGRADE, worksAlone: false }],
    [
      {
        ...subjects.alarm,
        page: 'X5/smart-alarm-clock',
        // On if any alarm is: one off and one on gives on, no alarms gives off.
        read: async () => ({ isOn: (await ask({ method: 'getAlarmClock' })).some(({ alarmSwitch }) => alarmSwitch) }),
      },
      sedentary,
      { ...subjects.drinking, page: 'X5/drinking-reminder', read: () => stateOf(ask({ method: 'getDrinkingReminder' })) },
      heartRate,
      { ...subjects.temperature, page: 'X5/temperature-warning', read: () => stateOf(ask({ method: 'getTemperatureWarning' })) },
      { ...subjects.bloodOxygen, page: 'X5/blood-oxygen-warning', read: () => stateOf(ask({ method: 'getBloodOxygenWarning' })) },
    ],
  ],
}
