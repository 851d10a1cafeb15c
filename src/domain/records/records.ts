import type { PbfInfo } from '@/domain/scale/bodyFatReport'
import { RecordType } from '@/domain/vitals/metricCodes'

/** The `upType` of a record: how it came. */
export enum RecordSource {
  Own = 1,
  Butler = 2,
  Device = 3,
  Administrator = 4,
  Family = 5,
  Watch = 6,
  ContinuousMonitor = 7,
  AssignedByButler = 8,
}

export enum RecordOrder { ByUpload = 1, ByMeasuring = 2 }

/** One reading of one person. Its times are local "YYYY-MM-DD HH:mm:ss". */
export interface HealthDataRecord {
  id: number
  userId: number
  dataType: RecordType
  /** "120,80" for a blood pressure; empty for a blood fat. */
  dataValue: string
  /** When it was measured. */
  time: string
  createTime: string
  updateTime: string | null
  upType: RecordSource
  /** Glucose: its one tag. Blood pressure: its tags, then the free remark, joined by ",". */
  remark?: string | null
  pulse?: string | null
  /** The back end's grade of a glucose or a blood pressure. */
  statusName?: string | null
  color?: string | null
  /** 1 when the reading is normal. */
  dataStatus?: number | null

  // Of a weight
  height?: string | number | null
  waist?: string | number | null
  hipSize?: string | number | null
  bodyFat?: number | null
  bmiInfo?: PbfInfo['bmiInfo']
  /** The scale's report. */
  pbfId?: number | null

  /** The photos of a clock-in. */
  checkList?: { imageUrl: string, foodName?: string | null }[] | null

  // Of a blood fat
  tc?: string | number | null
  tg?: string | number | null
  hdl?: string | number | null
  ldl?: string | number | null
}

export interface HealthDataQuery {
  userId?: number | string
  dataType: RecordType | string
  orderSort?: RecordOrder
  /** Four digits and two; empty for all months. */
  year?: string
  month?: string
  /** One day. */
  dates?: string
  /** A plan's period. */
  startTime?: string
  endTime?: string
  pageNum: number
  pageSize: number
}

/** The nine kinds that can be entered by hand. */
export const recordKinds = {
  [RecordType.Glucose]: { name: '血糖', unit: 'mmol/L' },
  [RecordType.BloodPressure]: { name: '血压', unit: 'mmHg' },
  [RecordType.Weight]: { name: '体重', unit: 'kg' },
  [RecordType.UricAcid]: { name: '尿酸', unit: 'μmol/L' },
  [RecordType.BloodFat]: { name: '血脂', unit: 'mmol/L' },
  [RecordType.HeartRate]: { name: '心率', unit: '次/分' },
  [RecordType.Temperature]: { name: '体温', unit: '°C' },
  [RecordType.BloodOxygen]: { name: '血氧', unit: '%' },
  [RecordType.Respiration]: { name: '呼吸率', unit: '次/分' },
}

export type RecordKind = keyof typeof recordKinds

export const isRecordKind = (code: number): code is RecordKind => code in recordKinds

interface SourceLabel {
  text: string
  color: string
}

const [ORANGE, TEAL, SALMON, SKY] = ['#FCB96D', '#3AD9BD', '#FDA481', '#3FCBF9']

const sourceLabels: Partial<Record<RecordSource, SourceLabel>> = {
  [RecordSource.Own]: { text: '用户上传', color: ORANGE },
  [RecordSource.Butler]: { text: '管家上传', color: TEAL },
  [RecordSource.Device]: { text: '物联网上传', color: SALMON },
  [RecordSource.Administrator]: { text: '管理员上传', color: SALMON },
  [RecordSource.Family]: { text: '家人上传', color: TEAL },
  [RecordSource.AssignedByButler]: { text: '管家分配', color: SKY },
}

/** A source without a label of its own reads as `otherwise`. */
export function sourceLabelOf(source: RecordSource, otherwise = RecordSource.Device) {
  return sourceLabels[source] ?? sourceLabels[otherwise]!
}

export const uploadTimeOf = ({ updateTime, createTime }: Pick<HealthDataRecord, 'updateTime' | 'createTime'>) => updateTime || createTime
