import { imgUrl } from '@/utils/envConfig'

export interface TestCard {
  id: number
  name: string
  description?: string
  picture?: string
}

const pictureOf = (name: string) => `${imgUrl}/WeChat/newImage/ic_${name}_background_bg.png`

/** The organisation decides which of these it offers, by `id`. */
export const assessments: (TestCard & { page: string, isForPerson?: true })[] = [
  { id: 13, name: '健康评估', description: '让健康  有迹可循', picture: pictureOf('health_self_inspection'), page: '/package-health-self/pages/healthSelfInspectionMain/healthSelfInspectionMain' },
  { id: 14, name: '健康风险评估', description: '预见风险  评估健康', picture: pictureOf('health_risk_assessment'), page: '/package-health-self/pages/healthRiskAssessment/healthRiskAssessment', isForPerson: true },
  { id: 16, name: '体质测评', description: '问卷辨体  察质施养', picture: pictureOf('physique_assessment'), page: '/program/pages/physicalfitnessMain/physicalfitnessMain', isForPerson: true },
  { id: 19, name: '高血脂测评', description: '评估您的血脂风险', picture: pictureOf('blood_fat_assessment'), page: '/program/pages/zhiHuiProgramDetail/zhiHuiProgramDetail' },
]

/** By `type`, which counts from 1. */
const psychCards = [
  ['失眠、情绪波动', 'climacteric'],
  ['持久的情绪低落', 'depression'],
  ['强迫观念和强迫动作', 'compel'],
  ['人际关系相处不好', 'interpersonal_sensitivity'],
  ['过度担忧和恐惧', 'anxiety'],
  ['自卑、敏感', 'paranoid_thinking'],
  ['总觉得不舒服', 'out_of_health'],
  ['恐惧与紧张不安', 'terror'],
  ['不能控制发怒', 'impulsion'],
  ['思维不受控', 'abnormal_thinking'],
  ['难以享受生活', 'uncomfortabnle_life'],
  ['对性的理解和把握', 'sexual_quotient'],
]

export function psychCard({ type, typeName }: { type: number, typeName: string }): TestCard {
  const [description, picture] = psychCards[type - 1] ?? []
  return { id: type, name: typeName, description, picture: picture && pictureOf(picture) }
}
