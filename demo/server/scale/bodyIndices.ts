// How the back end grades a BMI and the values of a body-fat scale.
import type { Person } from '../data/people'
import type { StoredRecord } from '../records/records'
import type { BodyComposition } from './bodyComposition'
import dayjs from 'dayjs'
import { colors } from '@/theme'

/**
 * Must stay in ascending order, since bmiLevelOf takes the first level that fits. The null marks
 * the last one as open-ended.
 */
export const BMI_LEVELS = [
  { levelName: '偏瘦', endValue: 18.5, color: colors.low.DEFAULT, info: '体重偏轻。三餐之外可以加一杯牛奶或一把坚果，再做些力量练习，让肌肉长起来。' },
  { levelName: '正常', endValue: 24, color: colors.good.DEFAULT, info: '体重在理想范围内。保持现在的饮食和运动习惯，每周称一两次就好。' },
  { levelName: '偏重', endValue: 28, color: colors.caution.DEFAULT, info: '体重略高。晚餐少吃两口主食，每天快走30分钟，一个月减1到2公斤最稳妥。' },
  { levelName: '肥胖', endValue: null, color: colors.danger.DEFAULT, info: '体重明显超标，会加重心脏和关节的负担。建议请健康管家为您制定减重计划。' },
]

/**
 * An end belongs to the next level: 23.9 is 正常, 24 is already 偏重. The open last level counts as
 * Infinity, so any real BMI finds a level, which the exclamation mark relies on.
 */
export const bmiLevelOf = (bmi: number) => BMI_LEVELS.find(({ endValue }) => bmi < (endValue ?? Infinity))!

/** The ends of an index's levels: the first one opens the good level, each of the others closes a level. */
type Ends = number[]

/**
 * Used for an index that names no levels of its own, and fits exactly two ends.
 */
const LEVELS = '偏低 标准 偏高'

/**
 * Each name in a levels text needs a key here, or its colour is undefined. 标准 and 理想 share a
 * colour, by which bodyIndicesOf recognises a good value.
 */
const COLOURS: Record<string, string> = {
  偏低: colors.low.DEFAULT,
  标准: colors.good.DEFAULT,
  理想: colors.good.DEFAULT,
  偏高: colors.caution.DEFAULT,
  超高: colors.danger.DEFAULT,
}

/**
 * Each row needs one more level name than it has ends: three ends for 体脂率 go with four names, the
 * single end of 骨量 with two.
 */
function indicesFor(isMan: boolean, weight: number, age: number): [label: string, key: keyof BodyComposition, unit: string, ends: Ends, meaning: string, levels?: string][] {
  // Turns shares of the body weight into ends in whole units: at 60 kg, 0.6 and 0.85 give 36 and
  // 51.
  const ofWeight = (...shares: Ends) => shares.map(share => Math.round(share * weight))
  // Some levels cannot occur with values from bodyCompositionOf: visceralFat is at least 1 there,
  // so it is never 偏低, and score is at most 96, so it is never 偏高.
  return [
    ['体脂率', 'bodyFat', '%', isMan ? [11, 22, 27] : [21, 33, 39], '脂肪占体重的比例，比体重更能说明胖瘦。', '偏低 理想 偏高 超高'],
    ['皮下脂肪率', 'subcutaneousFat', '%', isMan ? [8.6, 19] : [18.5, 28], '皮肤下面的脂肪占体重的比例。快走、游泳都能让它下降。'],
    ['内脏脂肪等级', 'visceralFat', '', [1, 9], '腹腔里脂肪的多少，与血压、血糖和脂肪肝关系密切。'],
    ['体水分', 'water', '%', isMan ? [53, 65] : [45, 60], '水占体重的比例。少量多次喝水，不要等口渴了再喝。'],
    ['骨骼肌率', 'skeletalMuscleRate', '%', isMan ? [42, 59] : [36, 50], '带动身体活动的肌肉占体重的比例。它充足，走路才稳。', '偏低 标准 理想'],
    ['肌肉量', 'muscleMass', 'kg', ofWeight(0.6, 0.85), '全身肌肉的重量。每周做两次力量练习，可以减缓它的流失。'],
    ['蛋白质', 'protein', '%', [14, 20], '蛋白质占体重的比例。鱼、蛋、奶和豆制品是很好的来源。'],
    ['骨量', 'bone', 'kg', [isMan ? 2.4 : 1.8], '骨骼中矿物质的重量。多晒太阳、常喝牛奶有助于保持。', '偏低 理想'],
    ['基础代谢率', 'bmr', '大卡', ofWeight(19, 26), '安静不动时，身体一天消耗的热量。'],
    ['去脂体重', 'fatFreeWeight', 'kg', ofWeight(0.65, 0.9), '除去脂肪以后的体重。减重时，它应当基本不变。'],
    ['体年龄', 'bodyAge', '岁', [18, age + 3], '由身体成分推算出的年龄，越接近或低于实际年龄越好。'],
    ['健康分数', 'score', '等级', [70, 100], '各项身体成分的综合得分，满分100。'],
  ]
}

/** None for a weight that was entered by hand, or taken with shoes on. */
export function bodyIndicesOf(person: Person, { body, value: weight, time }: StoredRecord<'weight'>) {
  if (!body)
    return []
  // Takes the age in full years at the time of weighing, not today's, so an old record keeps its
  // grades as the person grows older.
  return indicesFor(person.sex === '1', weight, dayjs(time).diff(person.birthday, 'year')).map(([label, key, labelUnit, ends, meaning, levels = LEVELS]) => {
    const value = body[key]
    // The number of ends passed is the position of the level's name. The first end counts once
    // reached, the others only once exceeded. For a man's body fat with ends 11, 22 and 27, a
    // value of 22 passes one end and is 理想, 22.1 passes two and is 偏高, and 10.9 passes none and is
    // 偏低.
    const labelLevelName = levels.split(' ')[ends.filter((end, index) => index ? value > end : value >= end).length]
    const color = COLOURS[labelLevelName]
    // Judges by colour and not by name, so 标准 and 理想 both count as good. The value goes out twice:
    // as text for the label and as a number beside its ends.
    return { item: { label, labelValue: String(value), labelUnit, labelLevelName, color }, value, isGood: color === colors.good.DEFAULT, ends, meaning }
  })
}
