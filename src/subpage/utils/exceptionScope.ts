import type { BloodFatType } from '@/domain/vitals/metricCodes'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { storage } from '@/utils/storage'
import { getNormalRangeText } from './normalRangeText'

/** The caption over a chart of abnormal readings; glucose has none there. Without the `sex` of the person measured the user's counts. */
export function exceptionScopeOf(sign: VitalSignType, bloodFatType?: BloodFatType, sex?: string) {
  return sign === VitalSignType.Glucose ? '' : getNormalRangeText(sign, sex || storage.get('sex'), bloodFatType)
}
