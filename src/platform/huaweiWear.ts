import { findPlugin } from '#phone/plugin'

export interface HuaweiKitResult<Message = unknown> {
  /** 0 is success. */
  resultCode: number
  /** "NO_DATA", "null" or "无数据" when there is nothing. */
  message?: Message
}

/** Its code may stand in any of the three fields, also inside `message` or `cause`. */
export interface HuaweiKitFailure {
  resultCode?: number
  errCode?: number
  code?: number
  message?: string | HuaweiKitFailure
  cause?: unknown
}

export interface HuaweiBoundDevice {
  DeviceName: string
  DeviceSn: string
  DeviceMac: string
}

interface OfWatch { identify: string }
interface Switch { status: 0 | 1 }
interface Toggle { enabled: boolean }
/** In milliseconds. */
interface Span { startTime: number, endTime: number }
interface Wearer { age?: number, gender?: number }

/** The kit's methods, and the fields that each takes. */
export interface WearKitFields {
  /** `identify` is the watch's address on Android, the system's id on iOS. The link is reported by "bleConnectState". */
  connectDevice: OfWatch & { deviceName?: string }
  disconnectDevice: OfWatch
  unbindDevice: OfWatch
  getDeviceList: object
  getBatteryInfo: object
  /** `birthday` is "YYYYMMDD". */
  setDeviceUserInfo: { gender?: number, height?: number | null, weight?: number | null, birthday: string }

  setCoreSleepEnable: Switch
  setPulseWaveSwitch: OfWatch & Switch & { switchType?: 1 }
  setStressAutoMeasureEnable: OfWatch & Switch
  setEmotionalHealthSwitch: OfWatch & Switch
  setSleepBreathePauseActivate: OfWatch
  setSleepBreathePauseSwitch: OfWatch & Switch
  setAutoSpo2MeasureEnable: Toggle
  setContinueMeasureHeartRateEnable: Switch
  setEnableHwhealth: Toggle

  getAutoLightScreenSwitch: OfWatch
  setAutoLightScreenEnable: Toggle
  getSedentaryReminderSwitch: OfWatch
  setActivityReminderEnable: Toggle
  getBloodOxygenAlarm: OfWatch
  setBloodOxygenDownRemind: { downLimit: number, remindEnable: 0 | 1 }
  getRestingHeartRateHighAlarm: OfWatch
  getRestingHeartRateLowAlarm: OfWatch
  setHeartRateRemind: { type: 'raise' | 'down', enable: boolean, number: number }

  /** Calls `success` once for each frame. */
  getHistoryRoutineHealthData: Span & Wearer
  getHistoryCoreSleepData: Span & Wearer
  getHistoryNibpData: Span
  getHistoryTempData: Span
  getHistorySleepBreathePauseData: Span & OfWatch
  getHistoryPulseWaveArrhythmiaAnalysisData: Span & OfWatch
  getHistoryEmotionalHealthData: Span & OfWatch
}

export type WearKitMethod = keyof WearKitFields

export interface WearKitCallbacks {
  success: (result: HuaweiKitResult) => void
  error: (failure: HuaweiKitFailure) => void
}

export type WearKitEvent = 'bleConnectState' | 'bleState' | 'error'

export type HuaweiWearKitByJs = { [Method in WearKitMethod]: (options: WearKitFields[Method] & WearKitCallbacks) => void } & {
  /** Gives the listener's id; 0 or nothing when the kit refuses it. */
  on: (event: WearKitEvent, listener: (payload: any) => void) => number | undefined
  off: (event: WearKitEvent, listenerId: number) => void
}

const plugin = () => findPlugin<{ HuaweiWearKitByJs: new () => HuaweiWearKitByJs }>('td-watch')

export const hasWearKit = () => !!plugin()

/** Nothing in an app that was packed without it. */
export function createWearKit() {
  const { HuaweiWearKitByJs } = plugin() ?? {}
  return HuaweiWearKitByJs && new HuaweiWearKitByJs()
}
