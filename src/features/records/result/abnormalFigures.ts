import type { BloodFatKey, Figure } from '@/domain/vitals/vitalSigns'
import type { PageQuery } from '@/utils/route'
import { BloodFatType, RecordType, VitalSignType } from '@/domain/vitals/metricCodes'
import { getValueStatusText } from '@/domain/vitals/valueStatus'
import { getBloodFatStatus, getBloodOxygenStatus, getBloodPressureStatus, getBloodSugarStatus, getHeartRateStatus, getRespirationStatus, getTemperatureStatus, getUricAcidStatus, hasBloodFatBounds, isLowTemperature } from '@/domain/vitals/vitalSigns'
import { isOwn } from '@/features/account/personOf'

const FAT_TYPES = { tc: BloodFatType.Tc, tg: BloodFatType.Tg, hdl: BloodFatType.Hdl, ldl: BloodFatType.Ldl }

/** By the bounds in storage, as on the monitor, or without any by the limits that hold for everyone. One that is missing or 0 was not measured. */
function isNormalFat(figure: Figure, fat: BloodFatKey) {
  if (!Number(figure))
    return true
  return hasBloodFatBounds(fat) ? getBloodFatStatus(figure, fat) === 0 : getValueStatusText(VitalSignType.BloodFat, Number(figure), undefined, FAT_TYPES[fat]) === '正常'
}

/** By the names of a result page's query, where each fat and the uric acid have their own. */
type Figures = Partial<Record<'value' | 'low' | 'uricAcid' | 'tc' | 'tg' | 'hdl' | 'ldl', Figure>>

/** Whether nobody should be praised for it. A clock-in is no figure. The bounds in storage are to be those of the person measured, whose `sex` it is. */
export function isAbnormalFigure(kind: number, { value, low, uricAcid, tc, tg, hdl, ldl }: Figures, sex?: Figure) {
  switch (kind) {
    case RecordType.Glucose: return getBloodSugarStatus(value) !== 0
    case RecordType.BloodPressure: return getBloodPressureStatus(value, low) !== 0
    case RecordType.HeartRate: return getHeartRateStatus(value) !== 0
    case RecordType.Temperature: return getTemperatureStatus(value) !== 0 || isLowTemperature(value)
    case RecordType.BloodOxygen: return getBloodOxygenStatus(value) !== 0
    case RecordType.Respiration: return getRespirationStatus(value) !== 0
    case RecordType.UricAcid: return getUricAcidStatus(uricAcid, sex) !== 1
    case RecordType.BloodFat: return !(isNormalFat(tc, 'tc') && isNormalFat(tg, 'tg') && isNormalFat(hdl, 'hdl') && isNormalFat(ldl, 'ldl'))
    default: return false
  }
}

/** Whether a result page's query may hold such a figure. */
export function holdsAbnormalFigure(kind: number, query: PageQuery) {
  // These depend on who was measured. A member's are graded in the list that is one tap away.
  return (!isOwn(query.userId) && [RecordType.Glucose, RecordType.UricAcid, RecordType.BloodFat].includes(kind)) || isAbnormalFigure(kind, query)
}
