import type { RecordKind } from '@/domain/records/records'
import type { DisplayRecord } from '@/health/components/clockIn/displayRecord'
import { ownBloodPressureGrade } from '@/domain/records/readingLevels'
import { RecordType } from '@/domain/vitals/metricCodes'
import { figure, weightFigures } from '@/health/components/clockIn/displayRecord'
import { hasValue } from '@/utils/numbers'

export const summaryHeads: Record<RecordKind, { label: string, picture: string }> = {
  [RecordType.Glucose]: { label: '最新血糖', picture: 'sugar' },
  [RecordType.BloodPressure]: { label: '最新血压', picture: 'dbp' },
  [RecordType.Weight]: { label: '最新数据', picture: 'weight' },
  [RecordType.UricAcid]: { label: '最新尿酸', picture: 'uric' },
  [RecordType.BloodFat]: { label: '最新数据', picture: 'fat' },
  [RecordType.HeartRate]: { label: '最新心率', picture: 'hr' },
  [RecordType.Temperature]: { label: '最新体温', picture: 'temp' },
  [RecordType.BloodOxygen]: { label: '最新血氧', picture: 'so' },
  [RecordType.Respiration]: { label: '最新呼吸率', picture: 'resp' },
}

const BLOOD_FATS = [['tc', '总胆固醇'], ['tg', '甘油三酯'], ['hdl', '高密度脂蛋白'], ['ldl', '低密度脂蛋白']] as const

/** Nothing for a kind that has a single value. */
export function figuresOf(kind: RecordType, record: DisplayRecord | undefined, bmiUnit = '') {
  if (kind === RecordType.Weight)
    return weightFigures(record, { bmiUnit })
  if (kind === RecordType.BloodFat)
    return BLOOD_FATS.map(([fat, name]) => figure(name, record?.[fat], 'mmol/L'))
}

/** The summary shows a value as it was stored, without the decimals that the list adds. */
export function summaryValueOf(record: DisplayRecord | undefined) {
  return (record?.dataType === RecordType.BloodPressure ? record.result : record?.dataValue) || '--'
}

/** Glucose and blood pressure come with a word for their grade. A record that nobody has judged has none. */
export function statusOf(record: DisplayRecord) {
  const pressure = record.dataType === RecordType.BloodPressure && ownBloodPressureGrade(record)
  if (pressure)
    return { isNormal: pressure.level === 'normal', text: pressure.text }
  const isNormal = Number(record.dataStatus) === 1
  const text = record.statusName?.trim() || (hasValue(record.dataStatus) ? isNormal ? '正常' : '异常' : '')
  return text ? { isNormal, text } : undefined
}
