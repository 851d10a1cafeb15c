// What the back end guards for a wearer of a ZE12: his safe area, and his falls.

/** Who can be told of an alarm. */
export const ALERT_TARGETS = [
  { code: 'EMERGENCY', label: '紧急联系人' },
  { code: 'BUTLER', label: '管家' },
  { code: 'SELF', label: '本人' },
] as const

export type AlertTarget = typeof ALERT_TARGETS[number]['code']

export const alertTargetsIn = (text: string | null | undefined) => ALERT_TARGETS.map(({ code }) => code).filter(code => text?.includes(code))

/** Someone whom the user may guard; he himself is one of them. */
export interface GuardedMember {
  targetUserId: number
  name: string
  /** "本人" for the user himself. */
  relation?: string
}

export interface GuardActivationInfo {
  /** 1 when the watch may report where it is. */
  isLocation: number
  hasButler: boolean
  hasEmergencyContact: boolean
}

/** A circle around a place. The app shows a member's first one only. */
export interface AreaConfig {
  /** Missing while the area is new. */
  id?: number
  targetUserId: number
  /** The address of its centre. */
  name: string
  centerLng: number
  centerLat: number
  /** In metres, from 50 to 5000. */
  radius: number
  /** `AlertTarget`s, joined by ",". */
  alertTargets: string
  /** Every how many minutes the watch reports where it is. */
  reportInterval?: number
  /** 1 while leaving the area raises an alarm. */
  exitNotify: number
}

export interface FallWarningSettings {
  targetUserId: number
  /** 0 is on, and 1 off. */
  fallSwitch: number | string
  /** From 1, the most sensitive, to 8. */
  fallGrade: number
  /** `AlertTarget`s, joined by ",". */
  alertTargets: string
}

export enum AlarmType { FenceExit = 2, Fall = 3 }

export interface WarningRecord {
  id: number
  alarmTypeDesc?: string
  alarmTime: string
  /** Where the watch was. */
  alarmAddress?: string | null
  alarmLat?: number | null
  alarmLng?: number | null
  /** The safe area that was left. */
  centerLat?: number | null
  centerLng?: number | null
  radius?: number | null
  fenceName?: string | null
}

export interface AlarmQuery {
  targetUserId?: number
  alarmType: AlarmType
  /** "YYYY-MM-DD"; empty or null for every day. */
  date: string | null
  pageNum: number
  pageSize: number
}

/** Where a 4G watch last was. All fields are missing until it has said so. */
export interface WatchLastLocation {
  /** "longitude,latitude" */
  wifiLocation?: string | null
  position?: string | null
  createTime?: string | null
  /** In percent; missing while the watch is not online. */
  power?: number | string | null
}
