import type { PageQuery } from '@/utils/route'
import { BloodFatType, RecordType, VitalSignType } from '@/domain/vitals/metricCodes'
import { getValueStatusText } from '@/domain/vitals/valueStatus'
import { getBloodOxygenStatus, getBloodPressureStatus, getBloodSugarStatus, getHeartRateStatus, getRespirationStatus, getTemperatureStatus, getUricAcidStatus } from '@/domain/vitals/vitalSigns'
import { isOwn } from '@/features/account/personOf'

const isNormalFat = (figure: string | undefined, fat: BloodFatType) => !figure || getValueStatusText(VitalSignType.BloodFat, Number(figure), undefined, fat) === '正常'

/** Whether a result page's query may hold a figure for which nobody should be praised. A clock-in holds none. */
export function holdsAbnormalFigure(kind: number, { userId, value, low, uricAcid, tc, tg, hdl, ldl }: PageQuery) {
  // Both depend on who was measured. A member's are graded in the list that is one tap away.
  if (!isOwn(userId) && [RecordType.Glucose, RecordType.UricAcid].includes(kind))
    return true
  switch (kind) {
    case RecordType.Glucose: return getBloodSugarStatus(value) !== 0
    case RecordType.BloodPressure: return getBloodPressureStatus(value, low) !== 0
    case RecordType.HeartRate: return getHeartRateStatus(value) !== 0
    case RecordType.Temperature: return getTemperatureStatus(value) !== 0
    case RecordType.BloodOxygen: return getBloodOxygenStatus(value) !== 0
    case RecordType.Respiration: return getRespirationStatus(value) !== 0
    case RecordType.UricAcid: return getUricAcidStatus(uricAcid) !== 1
    case RecordType.BloodFat: return !(isNormalFat(tc, BloodFatType.Tc) && isNormalFat(tg, BloodFatType.Tg) && isNormalFat(hdl, BloodFatType.Hdl) && isNormalFat(ldl, BloodFatType.Ldl))
    default: return false
  }
}
