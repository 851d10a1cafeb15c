import { formatDateTime } from '@/utils/DateUtils'

/** What is saved of a measurement. A watch that only draws the wave leaves all but the heart rate null. */
export interface EcgMeasurement {
  /** The result in words: the watch's own, or the grade of the heart rate. */
  state: string
  /** The picture of the whole wave: a whole address, a path on the API host, or a file of the phone. */
  fileUrl?: string
  /** The heart rate. */
  hrData: number | null
  hrvData?: number | null
  dbpData?: string
  respiratoryRate?: number | null
  qtc?: number | null
  diseaseRisk?: number | null
  pressureIndex?: number | null
  fatigueIndex?: number | null
  myocarditisRisk?: number | null
  coronaryHeartDisease?: number | null
  angiosclerosisRisk?: number | null
  riskParam32?: unknown
}

export interface EcgRecord extends EcgMeasurement {
  /** Milliseconds or a date text. */
  time: number | string
}

/** A record as the history shows it and hands it to the report. */
export type DatedEcgRecord = EcgRecord & { timeString: string }

export const withTimeString = (record: EcgRecord): DatedEcgRecord => ({ ...record, timeString: formatDateTime(record.time, 'YYYY-MM-DD HH:mm') })

/** The result in words when the watch gives none. */
export function rhythmText(heartRate: number | null) {
  if (heartRate === null)
    return ''
  if (heartRate > 140)
    return '心律偏高'
  if (heartRate > 100)
    return '窦性心律过速'
  return heartRate >= 60 ? '未见异常' : '窦性心律过缓'
}

/** A watch words its own results, so only one that says nothing else than "normal" counts as that. */
export const isNormalEcg = (state: string) => /^(?:窦性|心律|心电图|正常|[未无]见?(?:明显)?异常|[，,。\s])+$/.test(state)

/** The back end explains each under its position, counted from 1. */
export const ECG_FINDINGS = ['窦性心动过缓', '窦性心动过速', '窦性心律不齐', '房颤', '房性早搏', '室性早搏', 'ST段抬高', 'ST段压低', 'T波倒置', '房室传导阻滞'] as const
