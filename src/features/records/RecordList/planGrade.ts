import { RecordType } from '@/domain/vitals/metricCodes'
import { colors } from '@/theme'

const NORMAL = { statusName: '正常', color: colors.good.DEFAULT }
const low = (statusName: string) => ({ statusName, color: colors.low.DEFAULT })
const high = (statusName: string) => ({ statusName, color: colors.danger.DEFAULT })

/** A plan's lists grade by fixed bounds in place of the back end, and a blood pressure by its systolic value alone. */
export function planGradeOf(type: RecordType, dataValue: string) {
  const value = Number(Number.parseFloat(dataValue).toFixed(2))
  if (Number.isNaN(value))
    return { statusName: null, color: null }
  if (type === RecordType.Glucose)
    return value >= 11.2 ? high('高血糖') : value <= 3.9 ? low('低血糖') : NORMAL
  return value > 139 ? high('高血压') : value < 90 ? low('低血压') : NORMAL
}
