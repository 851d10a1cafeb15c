// Reference readings, by which the back end corrects a watch's estimates.
import type { BloodFatKey } from './vitalSigns'
import type { RecordSource } from '@/domain/records/records'

type Figures<Key extends string> = Partial<Record<Key, number | string | null>>

export interface WatchReadingQuery {
  userId: number | string
  /** "YYYY-MM-DD HH:mm:00" */
  bpTime: string
}

/** What the watch measured near a time. Blood pressure and glucose tell their time as `monitorTime`, the others as `time`. */
export interface WatchEstimate extends Figures<'gdbp' | 'ddbp' | 'bloodsugar' | 'uaValue' | BloodFatKey> {
  monitorTime?: string
  time?: string
}

/** The values travel as they were typed, the times as "YYYY-MM-DD HH:mm:00". */
export type CalibrationSubmission<List extends string, Field extends string> = { targetUserId: number | string } & Record<List, Record<Field, string>[]>

export interface CalibrationQuery {
  userId: number | string
  pageNum: number
  pageSize: number
}

export type CalibrationFigure = 'highDbp' | 'lowDbp' | 'bloodsugar' | 'uaValue' | BloodFatKey

export interface CalibrationRecord extends Figures<CalibrationFigure> {
  id: number
  createTime: string
  upType: RecordSource
  /** The uploader's name, or a device's number. */
  upName?: string | null
  /** When the reference was measured. A glucose record may have only `time`. */
  bpTime?: string | null
  time?: string | null
  /** Of a glucose reading, such as "空腹". */
  tag?: string | null
}
