import type { BmiInfo, BodyIndexItem, LatestWeightDetail } from '@/domain/scale/latestWeight'
import { imgUrl } from '@/utils/envConfig'

export const pictureOf = (name: string) => `${imgUrl}/WeChat/newImage/ic_${name}_icon.png`

const BMI_LEVELS: Record<string, { icon: string, color: string } | undefined> = {
  偏瘦: { icon: pictureOf('weight_check_in_a_little_thin'), color: '#38ADFE' },
  正常: { icon: pictureOf('weight_check_in_standard'), color: '#26D69F' },
  偏重: { icon: pictureOf('weight_check_in_a_little_fat'), color: '#FED714' },
  肥胖: { icon: pictureOf('weight_check_in_obesity_red'), color: '#FC7867' },
}

export function bmiLevelsOf({ list, levelName }: BmiInfo) {
  return (list ?? []).map(({ levelIntervalName: name, endValue }) => ({ name, endValue, isSelected: name === levelName, ...BMI_LEVELS[name] }))
}

const SCORE = '健康分数'

const INDEX_ICONS: Record<string, string | undefined> = {
  体水分: 'body_water_content',
  皮下脂肪率: 'subcutaneous_fat',
  骨骼肌率: 'skeletal_muscle',
  体脂率: 'body_fat_rate',
  基础代谢率: 'metabolic_rate',
  体型: 'contour_of_body',
  肌肉量: 'muscle',
  体年龄: 'age',
  内脏脂肪等级: 'visceral_fat',
  蛋白质: 'protein',
  骨量: 'bone_mass',
  去脂体重: 'fat_free_mass',
  [SCORE]: 'health_score',
}

function indexRowOf({ label, labelValue, labelUnit, labelLevelName, color }: BodyIndexItem) {
  const icon = INDEX_ICONS[label]
  return {
    name: label,
    icon: icon && pictureOf(`${icon}_data`),
    value: labelValue,
    unit: labelUnit === '大卡' ? 'kcal' : labelUnit === '等级' && label === SCORE ? '' : labelUnit,
    grade: label === SCORE ? '' : labelLevelName,
    color,
  }
}

/** Both groups, or none. */
export function indexGroupsOf({ attentionList, goodList }: LatestWeightDetail) {
  if (!attentionList || !goodList)
    return []
  return [
    { title: `${attentionList.length}项特别注意指标`, icon: pictureOf('body_attention_index_new'), rows: attentionList.map(indexRowOf) },
    { title: `${goodList.length}项放心指标`, icon: pictureOf('body_assured_index_new'), rows: goodList.map(indexRowOf) },
  ]
}
