import type { WeekDays } from '@/domain/watch/timesOfDay'

export interface T1ReadParams {
  /** 2 goes on with a transfer that the watch has paused. */
  flag?: number
  /** From when, in seconds or milliseconds. Without it, all that the watch holds. */
  time?: number
}

export interface T1UserInfo {
  gender: number
  age: number
  height: number
  weight: number
}

export interface T1WatchBasicSettings {
  /** 1: raising the wrist lights the screen. */
  WRSFlag?: number | string | boolean
  /** Brightness, from 1 to 6. */
  SBLevel?: number
  /** 1: the 12-hour clock. */
  timeFlag?: number | string | boolean
  /** The watch face. */
  dialPlate?: number
}

export interface T1WatchBasicInfo {
  distanceUnit: 'MILE' | 'KM'
  timeFormat: number
  raiseHandCheck: boolean
  tempUnit: string
  nightMode: string
  ANCS: string
  heartRateSetting: number
  brightnessLevel: number
  dialInterface: number
  socialDistance: string
  language: string
}

export interface T1StepTarget {
  targetSteps: number
  targetTime: number
  targetDistance: number
  targetCalories: number
  targetSleep: number
}

export interface T1SedentaryReminder {
  startHour: number
  startMinute: number
  endHour: number
  endMinute: number
  weekDays: WeekDays
  /** In minutes. */
  reminderInterval: number
  minSteps: number
  /** 1 is on. */
  sportSwitch: number
}

/** A list that was read can be changed and written back as it is. */
export interface T1AlarmClock {
  id: number
  /** 1 is on, and the default. */
  enable?: number
  /** 1 alarm, 2 medicine, 3 drinking water, 4 food. */
  type: number
  /** Read as texts without a leading zero. */
  hour: number | string
  minute: number | string
  weekEnable: WeekDays
  /** Only written. */
  text?: string
  /** Only read. */
  count?: number
  number?: number
}

export interface T1WeatherInfo {
  weather?: string
  temperature?: number | string
  maxTemperature?: number | string
  minTemperature?: number | string
  aqi?: number | string
  address?: string
}

/** The watch's monitoring of sleep apnoea. */
export interface T1OsaStatus {
  type: number
  status: boolean
}

export interface T1SetResult {
  success: boolean
  desc: string
}
