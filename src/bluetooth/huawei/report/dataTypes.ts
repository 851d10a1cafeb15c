/*
 * Lists the kinds of health data that a report reads, with the kit method, time limit, windows and
 * slicing of each. The planning and reading code takes its choices from these entries, and
 * dataTypesOf picks those that fit a model.
 */
import type { WearKitMethod } from '#phone/huaweiWear'

export interface HuaweiDataType {
  dataType: string
  /** Its name in the log. */
  desc: string
  /** The only model that has it. */
  model?: string
  method: WearKitMethod
  /**
   * Limits a single try, not all retries of a slice together.
   */
  fetchTimeoutMs: number
  /** The pause after each slice. */
  interval?: number
  extraFields?: ('age' | 'gender' | 'identify')[]
  /** What the first phase reads. */
  recent: 'sleep' | 'last-24h'
  /** What the second phase reads. */
  history: 'sleep-backfill' | 'offset-to-now' | 'offset-to-recent'
  slicing: 'none' | 'calendar-day' | 'day-long'
  /**
   * Counts today, so 7 reaches back to the midnight six days ago.
   */
  maxCalendarDays?: number
}

const usual = { fetchTimeoutMs: 60_000, recent: 'last-24h', history: 'offset-to-recent', slicing: 'day-long' } as const
const byCalendarDay = { ...usual, model: 'HUAWEI-H9D20', slicing: 'calendar-day', maxCalendarDays: 7 } as const

/**
 * The order is that of reading and uploading, so a lost link costs the types further down.
 */
const DATA_TYPES: HuaweiDataType[] = [
  { ...usual, dataType: 'SLEEP', desc: '睡眠', method: 'getHistoryCoreSleepData', interval: 1000, extraFields: ['age', 'gender'], recent: 'sleep', history: 'sleep-backfill' },
  { ...usual, dataType: 'HEALTH_VITALS', desc: '健康数据', method: 'getHistoryRoutineHealthData', fetchTimeoutMs: 90_000, extraFields: ['age', 'gender'], history: 'offset-to-now', slicing: 'none' },
  { ...byCalendarDay, dataType: 'BLOOD_PRESSURE', desc: '血压', method: 'getHistoryNibpData' },
  { ...byCalendarDay, dataType: 'TEMPERATURE', desc: '体温', method: 'getHistoryTempData' },
  { ...usual, dataType: 'OSA', desc: '睡眠呼吸暂停', method: 'getHistorySleepBreathePauseData', extraFields: ['identify'] },
  { ...usual, dataType: 'HEART_RATE_ABNORMALITY_ANALYSIS', desc: '脉搏波心率失常分析数据', method: 'getHistoryPulseWaveArrhythmiaAnalysisData', extraFields: ['identify'] },
  { ...usual, dataType: 'EMOTIONAL_HEALTH', desc: '情绪健康数据', model: 'HUAWEI_10', method: 'getHistoryEmotionalHealthData', extraFields: ['identify'] },
]

/**
 * Without a device type, only the entries that aren't bound to a model remain.
 */
export const dataTypesOf = (deviceType?: string) => DATA_TYPES.filter(({ model }) => !model || model === deviceType)
