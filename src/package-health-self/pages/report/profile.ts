import type { HealthAssessmentReport } from '@/domain/reports/healthAssessment'
import { bmiOf } from '@/domain/plans/body'
import { imgUrl } from '@/utils/envConfig'

/** The person of a report in words. */
export function profileOf({ name, avatarUrl, sex, age, height, weight }: HealthAssessmentReport) {
  const isWoman = Number(sex) === 2
  const bmi = bmiOf(height ?? '', weight ?? '')
  return {
    name: name || '--',
    avatar: avatarUrl || `${imgUrl}/WeChat/images/icon_${isWoman ? 'woman' : 'man'}.png`,
    sex: isWoman ? '女' : '男',
    age: age ?? '--',
    height: height ?? '--',
    weight: weight ?? '--',
    bmi: bmi ? bmi.toFixed(2) : '--',
  }
}

const GRADE_PICTURES: Record<number, string | undefined> = { 1: 'healthly', 2: 'sub_health', 3: 'illness' }

/** Ends the names of the pictures behind a report. Nobody looks healthy without a grade. */
export const pictureOfGrade = (status: number) => GRADE_PICTURES[status] ?? 'deficiency'
