// A reading between the entry form and the back end.
import type { FieldName } from './entryFields'
import type { HealthDataRecord } from './records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { finishNumber, holdsNumber } from '@/utils/cleanNumber'
import { isRecordKind, recordKinds, RecordSource } from './records'

/** The texts of the fields. Those that a kind doesn't have are empty. */
export type Figures = Record<FieldName, string>

export interface EntryDraft {
  /** A `RecordType`, or another code that a programme's task asks for. */
  kind: number
  figures: Figures
  time: string
  remark: string
}

/** The row that is being corrected. The general list has its value in `result` and its measuring time in `testTime`. */
export type EditedRow = Partial<HealthDataRecord> & { id: number, result?: string, testTime?: string }

/** What the back end is sent. A figure that the kind doesn't have is an empty text. */
export interface HealthDataEntry extends Omit<Figures, 'value' | 'low' | 'weight' | 'uricAcid'> {
  dataType: number
  dataValue: string
  time: string
  remark: string
  userId?: number
  upType?: RecordSource
}

const NO_FIGURES: Figures = { value: '', low: '', pulse: '', weight: '', height: '', waist: '', hipSize: '', uricAcid: '', tc: '', tg: '', hdl: '', ldl: '' }
const LARGE_WEIGHT_CHANGE = 10

export function entryTitleOf(kind: number, isEdit: boolean) {
  return isRecordKind(kind) ? `${isEdit ? '修改' : '添加'}${recordKinds[kind].name}` : '添加数值'
}

/** A stored height may read "170.00", but the form takes whole centimetres only. */
export const heightText = (height: unknown) => Number(height) > 0 ? String(Math.round(Number(height))) : ''

function figuresBy(textOf: (name: FieldName) => string) {
  return Object.fromEntries(Object.keys(NO_FIGURES).map(name => [name, textOf(name as FieldName)])) as Figures
}

function storedFiguresOf(kind: number, row: EditedRow): Partial<Record<FieldName, unknown>> {
  const { dataValue, result, pulse, height, waist, hipSize, tc, tg, hdl, ldl } = row
  switch (kind) {
    case RecordType.Glucose:
      return { value: dataValue }
    case RecordType.BloodPressure: {
      const [value, low] = String(dataValue ?? '').split(',')
      // A meter that counts no pulse stores 0.
      return { value, low, pulse: Number(pulse) ? pulse : '' }
    }
    case RecordType.Weight:
      return { weight: dataValue, height: heightText(height), waist, hipSize }
    case RecordType.BloodFat:
      return { tc, tg, hdl, ldl }
    case RecordType.UricAcid:
      return { uricAcid: result }
    default:
      return { value: result }
  }
}

/** What the fields hold when the form opens. */
export function startingFigures(kind: number, edited?: EditedRow) {
  const stored = edited ? storedFiguresOf(kind, edited) : {}
  return figuresBy(name => String(stored[name] ?? ''))
}

const hasListOfItsOwn = (kind: number) => [RecordType.Glucose, RecordType.BloodPressure, RecordType.Weight, RecordType.BloodFat].includes(kind)

export const measuringTimeOf = (kind: number, row: EditedRow) => (hasListOfItsOwn(kind) ? row.time : row.testTime) ?? ''

/** A corrected blood pressure, weight or blood fat counts as entered by whoever corrected it. The other kinds keep their source. */
export function sourceOfEntry(kind: number, isOwn: boolean, edited?: EditedRow) {
  const keepsSource = ![RecordType.BloodPressure, RecordType.Weight, RecordType.BloodFat].includes(kind)
  return (keepsSource && edited?.upType) || (isOwn ? RecordSource.Own : RecordSource.Family)
}

/** As they are checked and sent: a tap on the button may come before the last field is left. */
export const finishedFigures = (figures: Figures) => figuresBy(name => holdsNumber(figures[name]) ? finishNumber(figures[name]) : '')

export function entryOf({ kind, figures, time, remark }: EntryDraft): HealthDataEntry {
  const { value, low, weight, uricAcid, ...others } = figures
  const dataValue = kind === RecordType.BloodPressure ? `${value},${low}` : value || weight || uricAcid
  return { time, dataType: kind, dataValue, remark, ...others }
}

/** What to ask about a weight that is far from the last one; empty when there is no reason to. */
export function weightChangeQuestion(weight: string, lastWeight?: string) {
  // In binary 64.4 - 54.4 is a little more than 10.
  const change = Number((Number(weight) - Number.parseFloat(lastWeight ?? '')).toFixed(3))
  return Math.abs(change) > LARGE_WEIGHT_CHANGE ? `您本次体重记录较上次${change > 0 ? '增加' : '下降'}了超过10公斤。请确认数据是否准确？` : ''
}
