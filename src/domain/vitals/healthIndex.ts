import type { BloodFatStandard } from './vitalSigns'
import type { UserProfile, WatchType } from '@/domain/account/user'
import { WATCH_TYPE } from '@/domain/account/user'
import { knownNumber, numberOrZero } from '@/utils/numbers'

/** A figure may arrive as a number or as its text. */
type Figure = number | string
/** Seconds, milliseconds or a date text. */
type Time = number | string

/** The newest record of each measured metric. A message that holds "正常" means normal, "无" means not graded. */
export interface MonitorRecords {
  hrData?: { hr: Figure, hrTime: Time, hrMessage?: string }
  soData?: { so: Figure, soTime: Time, soMessage?: string }
  tempData?: { esTemp: Figure, tempTime: Time, tempMessage?: string }
  /** `sleep` is in minutes. */
  sleepData?: { sleep: Figure, sleepTime: Time }
  stepData?: { step: Figure, stepTime: Time }
  respiratoryData?: { respiratory: Figure, respiratoryTime: Time, respiratoryMessage?: string }
  /** The last ECG; `hrData` is its heart rate. */
  heartData?: { hrData: Figure, heartTime: Time }
  /** The pulse wave; a result above 1 is suspect. */
  arrhythmiaData?: { measureCount: Figure, measureResult: Figure, time: Time }
  /** Sleep apnoea, from level 0 (none) to 3, with that level's range of pauses in an hour. */
  osaData?: { osaRiskLevel: Figure, osaRiskRangeMin: Figure, osaRiskRangeMax: Figure, time: Time }
  /** Stress, from level 1 (relaxed) to 4 (high). */
  pressureData?: { pressure: Figure, level: number, time: Time }
  hrvData?: { hrvValue: Figure, hrvTime: Time }
}

/** The newest of the watch's estimates. `model` and `status` are 1 while an estimate is still being modelled. */
export interface EstimateRecords {
  /** `GDbp` is the systolic pressure, `DDbp` the diastolic. */
  dbpData?: { GDbp: Figure, DDbp: Figure, DbpTime: Time, DbpMessage?: string }
  bloodSugarData?: { bloodsugar: Figure, time: Time, model?: number }
  uricAcidData?: { value: Figure, time: Time, status?: number }
  /** `value` is the total cholesterol. */
  bloodFatData?: { value: Figure, time: Time, status?: number }
}

/** One person at a glance: the watch, how it is worn, and the newest readings. */
export interface HealthMainInfo extends MonitorRecords, EstimateRecords {
  user?: UserProfile
  /** Anything but 0 hides the vital signs. */
  demonstrate?: number
  watchType?: WatchType
  deviceType?: string | null
  /** The battery of a 4G watch, in percent. */
  power?: number
  /** Days worn, actively worn and dormant. */
  adorn?: { wearCount: number, activeWear: number, dormancy: number }
}

export function monitorRecordsOf(info: HealthMainInfo): MonitorRecords {
  const { hrData, soData, tempData, sleepData, stepData, respiratoryData, heartData, arrhythmiaData, osaData, pressureData, hrvData } = info
  return { hrData, soData, tempData, sleepData, stepData, respiratoryData, heartData, arrhythmiaData, osaData, pressureData, hrvData }
}

export function estimateRecordsOf({ dbpData, bloodFatData, bloodSugarData, uricAcidData }: HealthMainInfo): EstimateRecords {
  return { dbpData, bloodFatData, bloodSugarData, uricAcidData }
}

/** The watch and how it is worn. */
export function watchSummaryOf({ demonstrate, deviceType, watchType, adorn }: HealthMainInfo) {
  return {
    demonstrate: numberOrZero(demonstrate),
    deviceType: deviceType ?? '',
    watchType: (knownNumber(watchType) ?? WATCH_TYPE.NONE) as WatchType,
    wearingDays: adorn?.wearCount ?? 0,
    activeDays: adorn?.activeWear ?? 0,
    dormantDays: adorn?.dormancy ?? 0,
  }
}

export type WatchSummary = ReturnType<typeof watchSummaryOf>

/** One thing that a person's device measures. `type` is such as "hr" or "bloodFat". */
export interface HealthFunctionItem {
  type: string
  name?: string
}

/** Each 1 to show its block on the health tab. */
export interface HealthManageConfig {
  showMonitorReport?: number
  showRisk?: number
}

export interface HealthFunctionList {
  /** What is measured. */
  healthMonitoringList?: HealthFunctionItem[] | null
  /** What is estimated. */
  algoSimulationList?: HealthFunctionItem[] | null
  healthManageConfig?: HealthManageConfig | null
}

/** A person's normal glucose, in mmol/L. */
export interface GlucoseStandard {
  min?: Figure | null
  max?: Figure | null
}

export interface NormalRanges {
  glucose?: GlucoseStandard
  bloodFat?: BloodFatStandard
}

export interface RankSetting {
  /** 1 when the clock-in ranking is offered. */
  rankStatus: number
  /** A text or a record. */
  ruleIntro?: unknown
}
