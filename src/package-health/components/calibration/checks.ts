import { readingLimits } from '@/domain/records/entryChecks'
import { bloodFatCaps } from '@/domain/records/entryFields'
import { holdsNumber } from '@/utils/cleanNumber'

export type CalibrationKindName = 'dbp' | 'sugar' | 'uric' | 'bloodFat'

/** A card fills only those of its kind. */
export const NO_VALUES = { higthDbp: '', lowDbp: '', bloodsugar: '', uaValue: '', tc: '', tg: '', hdl: '', ldl: '' }
export type ValueKey = keyof typeof NO_VALUES

/** What one card holds, as it was typed. */
export interface ReferenceReading extends Record<ValueKey, string> {
  /** The card's label, such as "第一次". */
  frequency: string
  /** "YYYY-MM-DD HH:mm"; empty until it is picked. */
  mearsureTime: string
  /** Of a glucose reading. */
  tag: string
}

interface Check {
  fails: (reading: ReferenceReading) => boolean
  message: string
  /** The message does not name its card. */
  isBare?: true
}

const needsTime = (message: string): Check => ({ message, fails: reading => !reading.mearsureTime })
const needs = (key: ValueKey, message: string): Check => ({ message, fails: reading => !holdsNumber(reading[key]) })

function within(key: ValueKey, [min, max]: readonly [number, number], wording: (min: number, max: number) => string): Check {
  return { message: wording(min, max), fails: ({ [key]: text }) => Number.parseFloat(text) < min || Number.parseFloat(text) > max }
}

const BLOOD_FATS = [['tc', '总胆固醇'], ['tg', '甘油三酯'], ['hdl', '高密度脂蛋白'], ['ldl', '低密度脂蛋白']] as const

const checks: Record<CalibrationKindName, Check[]> = {
  dbp: [
    needsTime('请选择测量时间'),
    needs('higthDbp', '请输入收缩压'),
    needs('lowDbp', '请输入舒张压'),
    within('higthDbp', readingLimits.systolic, (min, max) => `如高压值>${max}则填写${max}，小于${min}则填写${min}`),
    within('lowDbp', readingLimits.diastolic, (min, max) => `如低压值>${max}则填写${max}，小于${min}则填写${min}`),
    { message: '收缩压不能低于或者等于舒张压，请核对数值', fails: ({ higthDbp, lowDbp }) => Number.parseFloat(higthDbp) <= Number.parseFloat(lowDbp) },
  ],
  sugar: [
    needsTime('测量时间未填写'),
    needs('bloodsugar', '测量数据未填写'),
    within('bloodsugar', readingLimits.glucose, (min, max) => `请确认测量数据是否正确，如血糖值>${max}请填写${max}或<${min}请填写${min}`),
  ],
  uric: [
    { ...needs('uaValue', '请填写测量值'), isBare: true },
    within('uaValue', readingLimits.uricAcid, (min, max) => `尿酸数值范围为${min}-${max}，请核对数值`),
    { ...needsTime('请选择测量时间'), isBare: true },
  ],
  bloodFat: [
    needsTime('请选择测量时间'),
    ...BLOOD_FATS.map(([key, name]) => needs(key, `请填写${name}数值`)),
    ...BLOOD_FATS.map(([key, name]) => within(key, [0, bloodFatCaps[key]], (_, max) => `${name}数值不超过${max}mmol/L`)),
  ],
}

function isBegun(reading: ReferenceReading) {
  return !!reading.mearsureTime || Object.keys(NO_VALUES).some(key => holdsNumber(reading[key as ValueKey]))
}

/**
 * The readings that may be sent, and what to tell the user. One faulty card holds all of them back,
 * except with uric acid: there it is left out, and the last such card is complained of.
 */
export function checkReadings(kind: CalibrationKindName, readings: ReferenceReading[]) {
  const accepted: ReferenceReading[] = []
  let complaint = ''
  let faultyCard: string | undefined
  for (const reading of readings.filter(isBegun)) {
    const failed = checks[kind].find(check => check.fails(reading))
    if (!failed) {
      accepted.push(reading)
      continue
    }
    faultyCard = reading.frequency
    complaint = failed.isBare ? failed.message : `${reading.frequency}：${failed.message}`
    if (kind !== 'uric')
      return { accepted: [], complaint, faultyCard }
  }
  return { accepted, complaint: accepted.length ? complaint : '数据不完整，请检查后再提交', faultyCard }
}
