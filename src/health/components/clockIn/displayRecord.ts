/*
 * Prepares a health record for display: displayRecordOf adds formatted texts to the list's row,
 * and weightFigures turns the result into labelled figures. Missing values end as '--' at either
 * stage, so a card can be drawn without a record.
 */
import type { HealthDataRecord } from '@/domain/records/records'
import { rowOf } from '@/features/records/RecordList/rows'
import { formatDateTime } from '@/utils/DateUtils'

const shortTime = (time: string) => formatDateTime(time, 'MM-DD HH:mm:ss')
/**
 * Only null and undefined give '--'. A zero is a value: with two decimals it becomes '0.00'.
 */
const withDecimals = (value: number | null | undefined, decimals: number) => value === null || value === undefined ? '--' : Number(value).toFixed(decimals)

/** A record with the texts of its card. The body-fat report takes it whole, under these names. */
export function displayRecordOf(record: HealthDataRecord) {
  const row = rowOf(record)
  // The row is spread first, so that the texts below replace its fields of the same name.
  return {
    ...row,
    dataName: row.dataName.replace('：', ''),
    mearsureTime: shortTime(row.time),
    uploadTime: shortTime(row.uploadTime),
    bodyFat: withDecimals(record.bodyFat, 2),
    bmivalue: withDecimals(record.bmiInfo?.bmi, 1),
  }
}

export type DisplayRecord = ReturnType<typeof displayRecordOf>

export interface Figure { label: string, value: string, unit: string }

/**
 * The value becomes text before the test for emptiness, so 0 stays '0' while null, undefined and
 * '' become '--'.
 */
export const figure = (label: string, value: string | number | null | undefined, unit = ''): Figure => ({ label, value: String(value ?? '') || '--', unit })

export function weightFigures(record: DisplayRecord | undefined, { fatLabel = '体脂', bmiUnit = '' } = {}) {
  return [
    figure('体重', record?.result, 'kg'),
    figure(fatLabel, record?.bodyFat, '%'),
    figure('BMI', record?.bmivalue, bmiUnit),
    figure('身高', record?.height, 'cm'),
    figure('腰围', record?.waist, 'cm'),
    figure('臀围', record?.hipSize, 'cm'),
  ]
}
