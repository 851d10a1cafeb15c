// What the back end keeps for a 4G watch, and passes on to it.

/** 0 is on. The back end may send it as text, or not at all. */
export type Lite4GState = number | string | null | undefined

export const isOn4G = (state: Lite4GState) => state !== '' && state !== null && Number(state) === 0

/** What is sent. */
export const stateOf4G = (isOn: boolean) => isOn ? 0 : 1

/** What is only switched on and off. */
export enum Lite4GSettingType {
  QuietAllDay = 0,
  Drinking = 1,
  Sedentary = 2,
  BloodOxygen = 3,
  Temperature = 4,
  QuietNoon = 5,
  RaiseArm = 7,
}

interface Switched {
  state?: Lite4GState
}

export interface Lite4GMedicineReminder {
  state: number
  medicationName: string
  /** At most three times, such as "08:00". */
  medicationRemindTime: string[]
}

/** One limit, for the X2, A3, T2 and A2. */
export interface Lite4GHeartRateWarning {
  /** 0 tachycardia, 1 bradycardia, 2 while exercising. */
  hrState: number
  value: number
  state: number
  remindCount: number
  /** In minutes. */
  intervalTime: number
}

/** Both limits, for the H18, H19 and ZE12. */
export interface Lite4GRangeHeartRateWarning {
  high: number
  low: number
  /** In minutes. */
  interval: number
  state: number
  times: number
}

export interface Lite4GWarningInfo extends Switched {
  times?: number
  /** In minutes. */
  intervalTime?: number
}

export interface Lite4GSettings {
  disturb?: Lite4GState
  noonDisturb?: Lite4GState
  water?: Switched | null
  sit?: Switched | null
  raiseArm?: Switched | null
  medicine?: Partial<Lite4GMedicineReminder>[] | null
  /** `step` is the daily goal. */
  sport?: Switched & { step?: number } | null
  heartRate?: Partial<Lite4GHeartRateWarning>[] | Partial<Lite4GRangeHeartRateWarning>[] | Partial<Lite4GRangeHeartRateWarning> | null
  ooValue?: Lite4GWarningInfo | null
  temp?: Lite4GWarningInfo | null
  /** 1 to 3, from the darkest. */
  light?: number | null
  /** 1 to 4, from the shortest. */
  screen?: number | null
  /** These two are on at 1. */
  geofenceStatus?: number | string | null
  fallAlertStatus?: number | string | null
}
