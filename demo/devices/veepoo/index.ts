// The X5 and the ET620. Their bytes are the vendor's secret, so they are simulated at the level of the SDK's calls.
import type { DeviceLink, SimulatedDevice } from '../central'
import type { Watch } from '../watches'
import type { VeepooDeviceCall, VeepooNotification } from '@/platform/veepoo'
import { watchNameOf } from '../../server/data/cast'
import { clearHistory } from '../sensors'
import { ecgAnswers } from './ecg'
import { dailyItems, sleepRecords } from './history'
import { settingAnswers } from './settings'
import { firmwareSlotOf } from './upgrade'

/**
 * Where a Bluetooth link carries bytes, this carries the finished objects that the SDK would hand
 * to the app.
 */
export interface SdkLine extends Pick<DeviceLink, 'after'> {
  notify: (notification: VeepooNotification) => void
}

/**
 * A record type, so leaving out one of the calls is a type error.
 */
export type Answers = Record<VeepooDeviceCall, (record: any, line: SdkLine) => void>

/** A test changes how it answers by replacing an entry of `answers`. */
export interface SimulatedVeepoo extends SimulatedDevice {
  answers: Answers
}

/**
 * Works on two levels: SDK calls are met by `answers`, while raw writes, connections and the
 * address belong to the firmware slot.
 */
export function simulateVeepoo(watch: Watch): SimulatedVeepoo {
  const slot = firmwareSlotOf(watch)
  // Makes an answer that stores the whole record in the watch's memory under a name, replacing the
  // one before. Without a notification to give, the call stays silent.
  const keep = (name: string, answer?: VeepooNotification) => (record: object, { notify }: SdkLine) => {
    watch.memory[name] = record
    if (answer)
      notify(answer)
  }

  return {
    // It changes while the watch takes a new firmware.
    get mac() {
      return slot.mac
    },
    advertisement: {
      name: watchNameOf(watch),
      RSSI: -58,
      // A getter too, since the bytes contain the address and a mark that come and go with it.
      get manufacturerData() {
        return slot.manufacturerData
      },
    },
    services: slot.services,
    onConnect: slot.onConnect,
    onWrite: slot.onWrite,
    onDisconnect: slot.onDisconnect,
    answers: {
      ...settingAnswers(watch),
      ...ecgAnswers(watch),
      veepooBlePasswordCheckManager: (_, { notify }) => notify({ type: 1, content: { VPDeviceAck: 'successfulVerification', VPDeviceVersion: watch.version } }),
      // A battery level set on the watch wins, even 0.
      veepooReadElectricQuantityManager: (_, { notify }) => notify({ type: 2, content: { VPDeviceElectricPercent: watch.battery ?? 76 } }),
      veepooReadStepCalorieDistanceManager: () => {},
      veepooSendSyncTimeManager: keep('time', { type: 47, content: { message: '设置成功' } }),
      veepooSynchronizingPersonalInformationManager: keep('wearer', { type: 3, content: { settingState: true } }),
      veepooSendSettingWeatherForecastInfoManager: keep('weatherSwitch', { type: 10 }),
      veepooSendWeatherForecastDataManager: keep('weather'),
      // `day` counts back from today, which is 0.
      veepooSendReadPreciseSleepManager: ({ day }, { notify }) => notify({ type: 4, name: '精准睡眠数据', content: sleepRecords(watch, day) }),

      // Comes in two parts, and only the one at 100 has the items.
      veepooSendReadDailyDataManager({ day }, { notify }) {
        notify({ type: 5, name: '读取日常数据', Progress: 50, content: [] })
        notify({ type: 5, name: '读取日常数据', Progress: 100, content: dailyItems(watch, day) })
      },

      veepooSendResettingTheDeviceDataManager(_, { notify }) {
        clearHistory(watch)
        // Drops the settings along with all kept records. The setting answers look into
        // `watch.memory` anew each time, so the next one starts from factory values.
        watch.memory = {}
        notify({ type: 90, deviceAck: 'success' })
      },
    },
  }
}
