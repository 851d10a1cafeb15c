import { programmeGlucoseLevel, systolicLevel } from '@/domain/records/readingLevels'
import { RecordType } from '@/domain/vitals/metricCodes'
import { colors } from '@/theme'

const COLORS = { low: colors.low.DEFAULT, normal: colors.good.DEFAULT, high: colors.danger.DEFAULT }
const GLUCOSE_NAMES = { low: '低血糖', normal: '正常', high: '高血糖' }
const PRESSURE_NAMES = { low: '低血压', normal: '正常', high: '高血压' }

/** A plan's lists grade by fixed bounds in place of the back end, and a blood pressure by its systolic value alone. */
export function planGradeOf(type: RecordType, dataValue: string) {
  const value = Number(Number.parseFloat(dataValue).toFixed(2))
  const [level, names] = type === RecordType.Glucose ? [programmeGlucoseLevel(value), GLUCOSE_NAMES] : [systolicLevel(value), PRESSURE_NAMES]
  return level ? { statusName: names[level], color: COLORS[level] } : { statusName: null, color: null }
}
