// The number fields in which a reading is entered by hand.
import type { RecordKind } from './records'
import type { NumberRules } from '@/utils/cleanNumber'
import { RecordType } from '@/domain/vitals/metricCodes'
import { isRecordKind, recordKinds } from './records'

/** A result page takes each figure under the same name. A blood pressure is `value` over `low`. */
export type FieldName = 'value' | 'low' | 'pulse' | 'weight' | 'height' | 'waist' | 'hipSize' | 'uricAcid' | 'tc' | 'tg' | 'hdl' | 'ldl'

interface EntryField {
  name: FieldName
  label: string
  unit: string
  placeholder: string
  rules: NumberRules
  isStarred?: boolean
}

const WHOLE: NumberRules = { aboveZero: true }
const POSITIVE: NumberRules = { decimals: 2, aboveZero: true }

function onlyField(kind: RecordKind, rules: NumberRules): EntryField {
  const { name, unit } = recordKinds[kind]
  return { name: 'value', label: `${name}数值`, unit, placeholder: `请输入${name}值`, rules }
}

/** The most that each blood fat may be, in every form that takes one. */
export const bloodFatCaps = { tc: 30, tg: 100, hdl: 5, ldl: 30 }

function bloodFat(name: keyof typeof bloodFatCaps, label: string): EntryField {
  return { name, label, unit: 'mmol/L', placeholder: `请输入${label}`, rules: { decimals: 2, max: bloodFatCaps[name] } }
}

/** A weight or a waist that is typed above `bodyCap` becomes it. */
export function entryFieldsOf(kind: number, bodyCap?: number): EntryField[] {
  const fields: Record<RecordKind, EntryField[]> = {
    [RecordType.Glucose]: [onlyField(RecordType.Glucose, POSITIVE)],
    [RecordType.BloodPressure]: [
      { name: 'value', label: '收缩压', unit: 'mmHg', placeholder: '请输入高压值', rules: WHOLE },
      { name: 'low', label: '舒张压', unit: 'mmHg', placeholder: '请输入低压值', rules: WHOLE },
      { name: 'pulse', label: '脉搏', unit: '次/分', placeholder: '请输入脉搏值', rules: WHOLE },
    ],
    [RecordType.Weight]: [
      { name: 'weight', label: '体重数据', unit: 'kg', placeholder: '请输入体重', isStarred: true, rules: { decimals: 2, max: bodyCap } },
      { name: 'height', label: '身高数据', unit: 'cm', placeholder: '请输入身高', isStarred: true, rules: { ...WHOLE, digits: 3 } },
      { name: 'waist', label: '腰围数据', unit: 'cm', placeholder: '请输入腰围数值', rules: { decimals: 2, max: bodyCap } },
      { name: 'hipSize', label: '臀围数据', unit: 'cm', placeholder: '请输入臀围数值', rules: { decimals: 2 } },
    ],
    [RecordType.UricAcid]: [{ ...onlyField(RecordType.UricAcid, WHOLE), name: 'uricAcid' }],
    [RecordType.BloodFat]: [bloodFat('tc', '总胆固醇'), bloodFat('tg', '甘油三酯'), bloodFat('hdl', '高密度脂蛋白'), bloodFat('ldl', '低密度脂蛋白')],
    [RecordType.HeartRate]: [onlyField(RecordType.HeartRate, WHOLE)],
    [RecordType.Temperature]: [onlyField(RecordType.Temperature, POSITIVE)],
    [RecordType.BloodOxygen]: [onlyField(RecordType.BloodOxygen, WHOLE)],
    [RecordType.Respiration]: [{ ...onlyField(RecordType.Respiration, WHOLE), placeholder: '请输入呼吸率数值' }],
  }
  return isRecordKind(kind) ? fields[kind] : [onlyField(RecordType.Glucose, WHOLE)]
}
