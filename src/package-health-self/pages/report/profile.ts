import type { HealthAssessmentReport } from '@/domain/reports/healthAssessment'
import { imgUrl } from '@/utils/envConfig'

/** In kg and cm; "--" unless both are known. */
export function bmiOf(weight: unknown, height: unknown) {
  const metres = Number(height) / 100
  const bmi = Number(weight) / metres ** 2
  return Number.isFinite(bmi) && bmi > 0 ? bmi.toFixed(2) : '--'
}

/** The person of a report in words. */
export function profileOf({ name, avatarUrl, sex, age, height, weight }: HealthAssessmentReport) {
  const isWoman = Number(sex) === 2
  return {
    name: name || '--',
    avatar: avatarUrl || `${imgUrl}/WeChat/images/icon_${isWoman ? 'woman' : 'man'}.png`,
    sex: isWoman ? '女' : '男',
    age: age ?? '--',
    height: height ?? '--',
    weight: weight ?? '--',
    bmi: bmiOf(weight, height),
  }
}
