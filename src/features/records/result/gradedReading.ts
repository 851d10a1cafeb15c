import type { BloodSugarTarget } from '@/domain/plans/plans'
import type { ReadingLevel } from '@/domain/records/readingLevels'
import type { PageQuery } from '@/utils/route'
import { glucoseLevelByTag, programmeGlucoseLevel, systolicLevel } from '@/domain/records/readingLevels'
import { RecordType } from '@/domain/vitals/metricCodes'
import { colors } from '@/theme'

export interface Grade {
  text: string
  /** Of its dot. It is too light for the text, which takes `ink`. */
  color: string
  ink: string
  /** The ground that it stands on. */
  tint: string
}

const GLUCOSE_NORMAL = { text: '正常', color: '#3ad9bd', ink: colors.good.deep, tint: '#e6fffb' }
const GLUCOSE_ABNORMAL = { color: '#e8833f', ink: colors.caution.deep, tint: '#fff6ec' }

export const NEUTRAL_TINT = GLUCOSE_NORMAL.tint

const glucoseGrades = (low: string, high: string) => ({ low: { ...GLUCOSE_ABNORMAL, text: low }, normal: GLUCOSE_NORMAL, high: { ...GLUCOSE_ABNORMAL, text: high } })

const PRESSURE_GRADES: Record<ReadingLevel, Grade> = {
  low: { text: '偏低', color: '#2faaff', ink: colors.low.deep, tint: '#e8f6ff' },
  normal: { text: '正常', color: '#21e770', ink: colors.good.deep, tint: '#e6fff0' },
  high: { text: '偏高', color: '#fe473d', ink: colors.danger.deep, tint: '#fee9e9' },
}

const GLUCOSE_GRADINGS = {
  health: {
    grades: glucoseGrades('偏低', '偏高'),
    levelOf: glucoseLevelByTag,
  },
  program: { grades: glucoseGrades('低血糖', '高血糖'), levelOf: programmeGlucoseLevel },
}

/** The glucose or blood pressure in a result page's query, graded as the page of that package does it: one of them by the user's targets. */
export function gradedReadingOf({ type, value = '', remark }: PageQuery, page: keyof typeof GLUCOSE_GRADINGS, targets: BloodSugarTarget[] = []) {
  const isGlucose = Number(type) === RecordType.Glucose
  const tags = remark?.split(',').filter(Boolean) ?? []
  const { grades, levelOf } = isGlucose ? GLUCOSE_GRADINGS[page] : { grades: PRESSURE_GRADES, levelOf: systolicLevel }
  const level = levelOf(Number.parseFloat(value), tags[0], targets)
  return { kind: isGlucose ? RecordType.Glucose : RecordType.BloodPressure, isGlucose, tags, grade: level && grades[level] } as const
}
