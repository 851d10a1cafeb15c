import type { HealthDataRecord, RecordSource } from '@/domain/records/records'
import { isRecordKind, recordKinds, RecordOrder, sourceLabelOf, uploadTimeOf } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { formatDateTime } from '@/utils/DateUtils'

export type RowKind = 'graded' | 'weight' | 'bloodFat' | 'general'

const rowKinds: Partial<Record<RecordType, RowKind>> = {
  [RecordType.Glucose]: 'graded',
  [RecordType.BloodPressure]: 'graded',
  [RecordType.Weight]: 'weight',
  [RecordType.BloodFat]: 'bloodFat',
}

export const rowKindOf = (type: RecordType) => rowKinds[type] ?? 'general'

const SHOWN_AS_STORED = [RecordType.UricAcid, RecordType.HeartRate, RecordType.BloodOxygen, RecordType.Respiration]

function resultOf({ dataType, dataValue }: HealthDataRecord) {
  const text = String(dataValue ?? '')
  if (text.includes(','))
    return text.replace(/,/g, '/')
  const value = Number.parseFloat(text)
  return SHOWN_AS_STORED.includes(dataType) || Number.isNaN(value) ? text : value.toFixed(2)
}

const withDecimals = (value: number | null | undefined, decimals: number) => value ? Number(value).toFixed(decimals) : ''

/** A record with the texts that a list shows of it. */
export function rowOf(answered: HealthDataRecord) {
  // The back end may send its codes as texts.
  const record = { ...answered, dataType: Number(answered.dataType) as RecordType, upType: Number(answered.upType) as RecordSource }
  const { name, unit } = recordKinds[isRecordKind(record.dataType) ? record.dataType : RecordType.Glucose]
  const source = sourceLabelOf(record.upType)
  return {
    ...record,
    dataName: `${name}：`,
    unit,
    result: resultOf(record),
    uploadTime: uploadTimeOf(record),
    dataTypeStr: source.text,
    dateTypeColor: source.color,
    bodyFat: withDecimals(record.bodyFat, 2),
    bmivalue: withDecimals(record.bmiInfo?.bmi, 1),
  }
}

export type RecordListRow = ReturnType<typeof rowOf>

/** The row as the entry form and the body-fat report take it. A general row holds the upload time in `time`. */
export function beanOf(row: RecordListRow) {
  if (rowKindOf(row.dataType) !== 'general')
    return row
  const { id, dataName, unit, result, dataTypeStr, dateTypeColor, upType } = row
  return { id, dataName, unit, result, dataTypeStr, dateTypeColor, upType, time: row.uploadTime, testTime: row.time }
}

export const remarkTagsOf = ({ remark }: RecordListRow) => remark?.split(',').filter(Boolean) ?? []

interface RowFigure { label: string, value: string | number, unit: string }

const figure = (label: string, value: string | number | null | undefined, unit: string): RowFigure => ({ label, value: value ?? '--', unit })

const figuresByKind: Record<RowKind, (row: RecordListRow) => RowFigure[]> = {
  graded: row => [
    figure('', row.result, row.unit),
    ...row.dataType === RecordType.BloodPressure && row.pulse ? [figure('', row.pulse, '次/分')] : [],
  ],
  general: row => [figure(row.dataName, row.result, row.unit)],
  weight: row => [
    ...row.bodyFat ? [figure('体脂率：', row.bodyFat, '%')] : [],
    figure('体重：', row.result, 'kg'),
    figure('身高：', row.height, 'cm'),
    ...row.waist ? [figure('腰围：', row.waist, 'cm')] : [],
    figure('BMI：', row.bmivalue, ''),
  ],
  bloodFat: row => [
    figure('总胆固醇: ', row.tc, row.unit),
    figure('甘油三酯: ', row.tg, row.unit),
    figure('高密度脂蛋白: ', row.hdl, row.unit),
    figure('低密度脂蛋白: ', row.ldl, row.unit),
  ],
}

export const figuresOf = (row: RecordListRow) => figuresByKind[rowKindOf(row.dataType)](row)

/** Each run of rows of one month, by the time that they are sorted on. */
export function splitByMonth(rows: RecordListRow[], order: RecordOrder) {
  const months: { monthTitle: string, rows: RecordListRow[] }[] = []
  for (const row of rows) {
    const monthTitle = formatDateTime(order === RecordOrder.ByUpload ? row.uploadTime : row.time, 'YYYY年MM月')
    if (months[months.length - 1]?.monthTitle !== monthTitle)
      months.push({ monthTitle, rows: [] })
    months[months.length - 1].rows.push(row)
  }
  return months
}
