// The grades of the elderly-care charts, which hold one value for each point. They are not those of `vitalSigns` everywhere:
// blood pressure goes by the systolic value alone, blood fat by fixed limits, and some grades have other names.
import type { ExceptionPoint } from './abnormalReadings'
import type { Figure } from './vitalSigns'
import { isMale } from '@/domain/account/user'
import { getStorageOr } from '@/utils/storage'
import { BloodFatType, VitalSignType } from './metricCodes'
import { bloodPressureStep, getBloodOxygenStatus, getBloodSugarStatus, getBloodSugarStatusText, getHeartRateStatus, getHeartRateStatusText, getTemperatureStatus, getTemperatureStatusText, respirationRange, SYSTOLIC_STEPS, uricAcidRange } from './vitalSigns'

/** `time` is in seconds. */
interface BloodPressurePoint {
  high: number
  low: number
  time: number
}

/** 0 is normal and 1 low; 2 to 4 are the three degrees of high. */
export function getBloodPressureLevel(systolic: number) {
  return [1, 0, 2, 3, 4][bloodPressureStep(systolic, SYSTOLIC_STEPS)]
}

export function getSugarStatusText(value: number) {
  const [min, max] = [getStorageOr('sugarMin', 4), getStorageOr('sugarMax', 11.1)].map(bound => Number.parseFloat(String(bound)))
  return getBloodSugarStatusText(getBloodSugarStatus(value, { min, max }))
}

function isNormalBloodFat(value: number, fat?: BloodFatType) {
  switch (fat) {
    case BloodFatType.Tc: return value <= 5.2
    case BloodFatType.Tg: return value <= 1.69
    case BloodFatType.Hdl: return value >= 0.93
    default: return value <= 3.12
  }
}

/** Steps have no grade. Any `sex` but 1 is a woman's. */
export function getValueStatusText(dataType: VitalSignType | string, value: number, sex?: Figure, bloodFatType?: BloodFatType) {
  switch (Number(dataType)) {
    case VitalSignType.HeartRate: return getHeartRateStatusText(getHeartRateStatus(value))
    case VitalSignType.BloodOxygen: return ['正常', '低血氧症', '供氧不足'][getBloodOxygenStatus(value)]
    case VitalSignType.Respiration: return value < respirationRange.min ? '呼吸过缓' : value > respirationRange.max ? '呼吸过速' : '正常'
    case VitalSignType.Temperature: return value > 41 ? '超高热' : getTemperatureStatusText(getTemperatureStatus(value))
    case VitalSignType.BloodPressure: return ['正常', '低血压', '一级高血压', '二级高血压', '三级高血压'][getBloodPressureLevel(value)]
    case VitalSignType.Glucose: return getSugarStatusText(value)
    case VitalSignType.UricAcid: return value > uricAcidRange(isMale(sex)).max ? '高尿酸' : '正常'
    case VitalSignType.BloodFat: return isNormalBloodFat(value, bloodFatType) ? '正常' : '异常'
  }
}

export const toBpAbnormalPoint = ({ high, low, time }: BloodPressurePoint): ExceptionPoint => ({ values: `${high}/${low}`, time })

/** Of readings with the same time and values, the first stays. */
export function dedupeAbnormalPoints(points: ExceptionPoint[]) {
  const seen = new Set<string>()
  return points.filter(({ time, values }) => !seen.has(`${time}_${values}`) && seen.add(`${time}_${values}`))
}
