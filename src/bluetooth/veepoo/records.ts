// The settings as the pages pass and get them. Times of day are "HH:mm".

export interface VeepooSwitchSetting {
  enabled: boolean
}

export interface VeepooReminder extends VeepooSwitchSetting {
  startTime: string
  endTime: string
  /** In minutes. */
  intervalTime: number
}

export interface VeepooHeartRateWarning extends VeepooSwitchSetting {
  high: number
  low: number
}

export interface VeepooRaiseWristScreen extends VeepooSwitchSetting {
  startTime: string
  endTime: string
  /** The sensitivity. */
  deviceLevel: number
}

export interface VeepooScreenOffDuration {
  /** Whole seconds, from 3 to 60. */
  duration: number
}

export interface VeepooAlarmClock {
  alarmId: number
  /** Whether it rings, in an alarm that is written. */
  switch?: boolean
  /** The same in one that was read. */
  alarmSwitch?: boolean
  time: string
  alarmRepeat: Partial<Record<'Sunday' | 'Monday' | 'Tuesday' | 'Wednesday' | 'Thursday' | 'Friday' | 'Saturday', boolean>>
  /** The kind of alarm. A deletion needs none. */
  name?: string
}
