// What the app needs of the closed SDK of the X5 and ET620 watches.
import type { FoundDevice, ValueChange } from './ble'
import { findPlugin } from '#phone/plugin'

/** Every answer of the watch arrives as one of these. Nothing in it says which call it answers. */
export interface VeepooNotification<Content = any> {
  type?: number | string
  name?: string
  /** The kind of an ECG notification. */
  dataType?: number | string
  content?: Content
  deviceAck?: string
  settingStatus?: unknown
  /** Of a read of daily or sleep data: 100 or "100%". */
  Progress?: number | string
  /** Of an ECG. */
  progress?: number | string
  /** These three are set when the notify channel has failed. */
  errMsg?: string
  errCode?: number
  code?: number
}

export interface VeepooHandover {
  /** The system's id. */
  deviceId: string
  mac?: string
  name?: string
}

/** A scan tells of these, with more fields of the vendor's. */
export type VeepooDevice = Partial<FoundDevice> & Pick<FoundDevice, 'deviceId'>

/** What a connect tells of, step by step. Some steps say neither that it is connected nor that it has failed. */
export interface VeepooConnectState {
  connection?: boolean
  failure?: unknown
  error?: unknown
  message?: string
  errMsg?: string
  errCode?: number
}

interface VeepooBridge {
  /** For a link that the SDK makes itself, as the firmware upgrade needs it. */
  startScan: (listener: (devices: VeepooDevice[]) => void) => void
  stopScan: (listener: (answer: unknown) => void) => void
  connectDevice: (device: VeepooDevice, listener: (state: VeepooConnectState) => void) => void
  /** What a characteristic notifies comes second. The listener can't be taken back. */
  addBleNotificationListener: (characteristicId: string, listener: (source: unknown, change: ValueChange) => void) => void
  /** The SDK takes over a link that the app has made. */
  handoverService: (device: VeepooHandover, done: (outcome: unknown) => void) => void
  notifyMonitor: (listener: (notification?: VeepooNotification) => void) => void
  notifyECG: (listener: (notification?: VeepooNotification) => void) => void
}

/** The calls that go to the watch. They return at once. */
export type VeepooDeviceCall
  = | 'veepooBlePasswordCheckManager'
    | 'veepooReadElectricQuantityManager'
    | 'veepooReadStepCalorieDistanceManager'
    | 'veepooSendReadPreciseSleepManager'
    | 'veepooSendReadDailyDataManager'
    | 'veepooSendResettingTheDeviceDataManager'
    | 'veepooSendSyncTimeManager'
    | 'veepooSynchronizingPersonalInformationManager'
    | 'veepooSendSettingWeatherForecastInfoManager'
    | 'veepooSendWeatherForecastDataManager'
    | 'veepooSendHealthToastFeatureDataManager'
    | 'veepooSendSetupSedentaryToastTimeDataManager'
    | 'veepooSendHeartRateAlarmIntervalDataManager'
    | 'veepooSendReadDeviceUnitSettingDataManager'
    | 'veepooSendAutoTestSwitchDataManager'
    | 'veepooSendReadAlarmClockDataManager'
    | 'veepooSendSetAlarmClockDataManager'
    | 'veepooSendDeleteAlarmClockDataManager'
    | 'veepooSendTurnWristBrightScreenDataManger'
    | 'veepooSendLightUpTimeDataManager'
    | 'veepooSendECGmeasureStartDataManager'
    | 'veepooSendECGmeasureStopDataManager'

/** These need no watch. The last three take the intervals between heartbeats. */
export interface VeepooComputations {
  veepooGetDiseaseTextManager: (findings: { heartRate?: number, diseaseResult?: unknown }) => string | { text: string }
  veepooGetLorentzScatterPlotData: (intervals: number[]) => { content?: unknown } | undefined
  veepooGetLorentzScatterPlotStarIndex: (intervals: number[]) => { content?: unknown } | undefined
  VeepooGetHrvHeartHealthScore: (intervals: number[]) => { content?: { code?: unknown } } | undefined
}

type VeepooFeature = Record<VeepooDeviceCall, (record?: object) => void> & VeepooComputations

const plugin = () => findPlugin<Record<string, (...args: unknown[]) => unknown>>('Veepoo')

export const hasVeepooSdk = () => !!plugin()

/** Each call goes to the SDK's function of the same name, and throws in an app that was packed without it. */
function forwarded<Calls extends object>() {
  return new Proxy({} as Calls, {
    get: (_, name: string) => (...args: unknown[]) => {
      const sdk = plugin()
      if (!sdk)
        throw new Error('当前版本不支持连接该型号的手表')
      return sdk[name](...args)
    },
  })
}

export const veepooSdkBridge = forwarded<VeepooBridge>()
export const veepooFeature = forwarded<VeepooFeature>()

export function silenceVeepooLogger() {
  plugin()?.setLevel('NONE')
}
