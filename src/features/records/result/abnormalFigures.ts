import type { BloodFatKey } from '@/domain/vitals/vitalSigns'
import type { PageQuery } from '@/utils/route'
import { BloodFatType, RecordType, VitalSignType } from '@/domain/vitals/metricCodes'
import { getValueStatusText } from '@/domain/vitals/valueStatus'
import { getBloodFatStatus, getBloodOxygenStatus, getBloodPressureStatus, getBloodSugarStatus, getHeartRateStatus, getRespirationStatus, getTemperatureStatus, getUricAcidStatus, temperatureRange } from '@/domain/vitals/vitalSigns'
import { isOwn } from '@/features/account/personOf'

/** Both by the limits that hold for everyone and by those in storage, by which the monitor grades. */
function isNormalFat(figure: string | undefined, fat: BloodFatType, key: BloodFatKey) {
  return !figure || (getValueStatusText(VitalSignType.BloodFat, Number(figure), undefined, fat) === '正常' && getBloodFatStatus(figure, key) === 0)
}

/** Whether a result page's query may hold a figure for which nobody should be praised. A clock-in holds none. */
export function holdsAbnormalFigure(kind: number, { userId, value, low, uricAcid, tc, tg, hdl, ldl }: PageQuery) {
  // Both depend on who was measured. A member's are graded in the list that is one tap away.
  if (!isOwn(userId) && [RecordType.Glucose, RecordType.UricAcid].includes(kind))
    return true
  switch (kind) {
    case RecordType.Glucose: return getBloodSugarStatus(value) !== 0
    case RecordType.BloodPressure: return getBloodPressureStatus(value, low) !== 0
    case RecordType.HeartRate: return getHeartRateStatus(value) !== 0
    case RecordType.Temperature: return getTemperatureStatus(value) !== 0 || Number(value) < temperatureRange.min
    case RecordType.BloodOxygen: return getBloodOxygenStatus(value) !== 0
    case RecordType.Respiration: return getRespirationStatus(value) !== 0
    case RecordType.UricAcid: return getUricAcidStatus(uricAcid) !== 1
    case RecordType.BloodFat: return !(isNormalFat(tc, BloodFatType.Tc, 'tc') && isNormalFat(tg, BloodFatType.Tg, 'tg') && isNormalFat(hdl, BloodFatType.Hdl, 'hdl') && isNormalFat(ldl, BloodFatType.Ldl, 'ldl'))
    default: return false
  }
}
