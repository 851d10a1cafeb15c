// What the back end makes of a weight for the body-fat report.
import type { Person } from '../data/people'
import type { StoredRecord } from '../records/records'
import type { PbfInterpretation, PbfLabel } from '@/domain/scale/bodyFatReport'
import { bmiOf } from './bodyComposition'
import { BMI_LEVELS, bmiLevelOf, bodyIndicesOf } from './bodyIndices'

/** The report names the levels of a BMI in its own way. */
const BMI_LEVEL_NAMES = ['偏瘦', '理想', '偏胖', '肥胖']

const UNITS: Record<string, string> = { 大卡: 'kcal', 等级: '分' }

const BMI_MEANING = '体重（公斤）除以身高（米）的平方，用来判断体重与身高是否相称。'

/** What to eat and how to move. An index that follows from others has no advice. */
const ADVICE: Record<string, [diet: string, sports: string]> = {
  BMI: ['三餐定时，先吃蔬菜再吃主食，晚餐七分饱，少喝含糖饮料。', '每周快走五天，每天30分钟，以微微出汗、还能说话为宜。'],
  体脂率: ['少吃油炸食品和肥肉，烹调用油每天不超过25克，用粗粮代替一部分白米饭。', '快走、骑车或游泳，每次40分钟，每周三到五次。'],
  肌肉量: ['每餐都有鱼、蛋、奶或豆制品，把蛋白质分到三餐里吃。', '每周做两次力量练习：扶椅背深蹲、举小水瓶，每组10次。'],
  骨量: ['每天一杯牛奶，常吃豆腐和深绿色蔬菜，少喝浓茶和浓咖啡。', '天气好时到户外走一走，晒20分钟太阳。'],
  基础代谢率: ['不要节食，早餐要吃好，蛋白质要吃够。', '增加肌肉能提高代谢，久坐一小时就起来活动几分钟。'],
  体水分: ['每天喝水1500到1700毫升，少量多次。', '运动前后各喝一小杯水，不要等口渴。'],
  蛋白质: ['每天一个鸡蛋、一杯牛奶、一两瘦肉或鱼。', '力量练习后半小时内补充一些蛋白质。'],
  内脏脂肪等级: ['少吃甜食和加工肉类，戒烟限酒。', '坚持有氧运动，饭后散步20分钟。'],
  皮下脂肪率: ['控制零食，用水果代替糕点。', '快走、游泳、广场舞都有帮助，贵在坚持。'],
}

export function bmiInfoOf(weight: number, height: number) {
  const bmi = bmiOf(weight, height)
  const level = bmiLevelOf(bmi)
  return { bmi, color: level.color, levelName: BMI_LEVEL_NAMES[BMI_LEVELS.indexOf(level)], levelIntervalList: BMI_LEVELS.map(({ endValue }) => ({ endValue })) }
}

function withAdvice(label: PbfLabel, meaning: string): PbfLabel {
  const advice = ADVICE[label.label]
  return advice ? { ...label, labelContent: meaning, labelDietaryAdvice: advice[0], labelSportsAdvice: advice[1] } : label
}

/** Of a weight from a scale, which always has a height. */
export function interpretationOf(person: Person, record: StoredRecord<'weight'>): PbfInterpretation {
  const { bmi, color, levelName, levelIntervalList } = bmiInfoOf(record.value, record.height!)
  const indices = bodyIndicesOf(person, record)
    // The report's 肌肉量 is the rate of skeletal muscle, not the mass that goes by this name elsewhere.
    .filter(({ item }) => item.label !== '肌肉量')
    .map(({ item, value, ends, meaning }) => withAdvice({
      ...item,
      label: item.label === '骨骼肌率' ? '肌肉量' : item.label,
      labelUnit: UNITS[item.labelUnit] ?? item.labelUnit,
      labelValue: value,
      levelIntervalList: [...ends, null].map(endValue => ({ endValue })),
    }, meaning))
  return {
    bodyStyleText: `您的体型${levelName}。`,
    bodyAdviceText: bmiLevelOf(bmi).info,
    labelList: [withAdvice({ label: 'BMI', labelValue: bmi, labelUnit: '', labelLevelName: levelName, color, levelIntervalList }, BMI_MEANING), ...indices],
  }
}
