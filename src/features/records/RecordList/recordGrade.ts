import type { HealthDataRecord } from '@/domain/records/records'
import { ownBloodPressureGrade, programmeGlucoseLevel } from '@/domain/records/readingLevels'
import { RecordType } from '@/domain/vitals/metricCodes'
import { colors } from '@/theme'

type Graded = Pick<HealthDataRecord, 'dataType' | 'dataValue' | 'statusName' | 'color'>

const COLORS = { low: colors.low.DEFAULT, normal: colors.good.DEFAULT, high: colors.danger.DEFAULT }
const GLUCOSE_NAMES = { low: '低血糖', normal: '正常', high: '高血糖' }

/** The back end's grade, in a plan's lists as in all others. What it left ungraded is graded here: a glucose only in a plan, by the programmes' bounds. */
export function gradeOf({ dataType, dataValue, statusName, color }: Graded, isOfPlan: boolean) {
  const pressure = dataType === RecordType.BloodPressure && ownBloodPressureGrade({ dataValue, statusName })
  if (pressure)
    return { statusName: pressure.text, color: COLORS[pressure.level] }
  const level = !statusName?.trim() && isOfPlan && dataType === RecordType.Glucose && programmeGlucoseLevel(Number.parseFloat(dataValue))
  return level ? { statusName: GLUCOSE_NAMES[level], color: COLORS[level] } : { statusName, color }
}
