import type { BloodFatType } from '@/domain/vitals/metricCodes'
import type { Figure } from '@/domain/vitals/vitalSigns'
import { isMale } from '@/domain/account/user'
import { normalRangeCaption } from '@/domain/vitals/abnormalReadings'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { normsOf } from '@/domain/vitals/vitalSigns'

/** Unlike the monitor's caption it words glucose, and takes any sex but 1, even a missing one, for a woman's. */
export function getNormalRangeText(type: VitalSignType, sex?: Figure, bloodFatType?: BloodFatType) {
  if (type !== VitalSignType.Glucose)
    return normalRangeCaption(type, isMale(sex) ? 1 : 2, bloodFatType)
  const { min, max } = normsOf().sugarBounds
  return `正常血糖：${min} - ${max}mmol/L`
}
