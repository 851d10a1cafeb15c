import { RecordSource } from '@/domain/records/records'

/** The `fileType` of a body-shape photo. The photos of a day's clock-in all count as front photos. */
export enum BodyPhotoType { Front = 10, Side = 11 }

export interface BodyShapePhoto {
  id: number
  imageUrl: string
}

export interface BodyPhotoUpload {
  fileType: BodyPhotoType
  time: string
  userId: number
  files: { imageUrl: string }[]
}

export interface BodyIndexItem {
  label: string
  labelValue: string | number
  labelUnit?: string | null
  labelLevelName?: string | null
  color?: string | null
}

export interface BmiInfo {
  bmi?: number | null
  levelName?: string | null
  color?: string | null
  /** The advice. */
  info?: string | null
  list?: { levelIntervalName: string, endValue?: number | string | null }[] | null
}

export interface LatestWeightDetail {
  /** Of the latest weight's record. */
  id?: number | null
  /** In kg. */
  dataValue?: string | null
  previousValue?: string | null
  time?: string | null
  upType?: RecordSource | null
  bmiInfo?: BmiInfo | null
  attentionList?: BodyIndexItem[] | null
  goodList?: BodyIndexItem[] | null
  frontUrl?: string | null
  frontId?: number | null
  /** The side photo. */
  backUrl?: string | null
  backId?: number | null
}

/** In kg. A gain keeps both its decimals, a loss drops the zeros at its end. */
export function weightChangeOf({ dataValue, previousValue }: LatestWeightDetail) {
  const change = Number((Number.parseFloat(dataValue ?? '') - Number.parseFloat(previousValue ?? '')).toFixed(2))
  const isGain = change > 0
  return { isGain, text: Number.isNaN(change) ? '--' : isGain ? change.toFixed(2) : String(Math.abs(change)) }
}

const SOURCE_TEXTS: Record<number, string | undefined> = {
  [RecordSource.Own]: '手动上传',
  [RecordSource.Butler]: '管家上传',
  [RecordSource.Device]: '体脂秤上传',
  [RecordSource.Administrator]: '管理员上传',
  [RecordSource.Family]: '家人上传',
  [RecordSource.AssignedByButler]: '管家分配',
}

const LATEST_SOURCE_TEXTS: typeof SOURCE_TEXTS = { ...SOURCE_TEXTS, [RecordSource.Watch]: '手表上传', [RecordSource.ContinuousMonitor]: '动态血糖仪上传' }

export const latestSourceText = ({ upType }: LatestWeightDetail) => LATEST_SOURCE_TEXTS[upType ?? 0] ?? '--'
export const weightCardSourceText = (source: RecordSource) => SOURCE_TEXTS[source] ?? '体脂秤上传'
