// What butlers advise. The tasks of a plan's day and the programmes are made of the same blocks.
import type { MealName } from '@/domain/clockIn/meals'
import type { ProgrammeDimension } from '@/domain/plans/programme'
import { DimensionType, RECOMMENDS } from '@/domain/plans/programme'
import { MONEY_SHOP } from '@/domain/shop/goods'
import { picture } from '../pictures/address'
import { goods } from '../shop/goods'
import { videoAddress } from '../videos'

const recommendedGoods = () => goods.filter(({ prodType }) => prodType === MONEY_SHOP).slice(0, 4).map(({ prodId, prodName, pic, price }) => ({ id: prodId, name: prodName, imageUrl: pic, price: Number(price) }))

export const MEAL_TITLES: Record<MealName, string> = { breakfast: '早餐', lunch: '午餐', snack: '加餐', dinner: '晚餐' }

export function dietAdvice(caloricIntake = 1500, heatGap: number | null = 300): ProgrammeDimension {
  return {
    dimensionType: DimensionType.Diet,
    title: '吃好三餐',
    precautions: '每天吃盐不超过5克，先吃菜，再吃肉，最后吃主食。晚上七点以后不再进食。',
    caloricIntake,
    heatGap,
    dimensionItems: [
      { mealType: MEAL_TITLES.breakfast, mealTime: '07:30', foodContent: '燕麦粥一碗、水煮蛋一个、凉拌黄瓜', alternative: '全麦面包两片配牛奶' },
      { mealType: MEAL_TITLES.lunch, mealTime: '12:00', foodContent: '杂粮饭半碗、清蒸鲈鱼、炒青菜', alternative: '荞麦面配鸡胸肉' },
      { mealType: MEAL_TITLES.snack, mealTime: '', foodContent: '原味酸奶一杯', alternative: '' },
      { mealType: MEAL_TITLES.dinner, mealTime: '18:00', foodContent: '蔬菜豆腐汤、蒸南瓜', alternative: '小米粥配凉拌木耳' },
    ],
    recType: RECOMMENDS.GOODS,
    recList: recommendedGoods(),
  }
}

export function exerciseAdvice(origin: string): ProgrammeDimension {
  return {
    dimensionType: DimensionType.Exercise,
    title: '动一动',
    precautions: '饭后一小时再运动。出现胸闷、头晕，请马上停下。',
    dimensionItems: [
      { start: 1, end: 4, duration: '每周五次，每次三十分钟', sportType: '快走', sportTarget: '微微出汗，还能说话' },
      { start: 5, end: 12, duration: '每周五次，每次四十分钟', sportType: '快走和弹力带', sportTarget: '走完不觉得累' },
    ],
    recType: RECOMMENDS.VIDEO,
    recValue: videoAddress(origin),
  }
}

export function sleepAdvice(): ProgrammeDimension {
  return {
    dimensionType: DimensionType.Sleep,
    title: '睡个好觉',
    precautions: '下午四点以后不喝浓茶，睡前一小时放下手机。',
    dimensionItems: [{ start: '21:30', end: '22:30', measure: '温水泡脚十五分钟，听一段舒缓的音乐' }],
  }
}

export function nutrientAdvice(): ProgrammeDimension {
  return {
    dimensionType: DimensionType.Nutrients,
    title: '补充营养',
    precautions: '正在服药时，添加新的营养素前请先咨询医生。',
    dimensionItems: [{ supplements: '钙维生素D片', usages: '每日一片，早餐后服用', mechanism: '减缓骨量流失，降低跌倒后的骨折风险' }],
    recType: RECOMMENDS.PICTURE,
    recValue: picture('banner', 'glass-of-milk', { title: '每天一杯奶', subtitle: '300毫升，补钙又助眠' }),
  }
}

export const custom = (title: string, precautions: string): ProgrammeDimension => ({ dimensionType: DimensionType.Custom, title, precautions, dimensionItems: [] })

export const risk = (title: string, precautions: string, anomalyIndex = '', healthAdvice = ''): ProgrammeDimension => ({ dimensionType: DimensionType.Risk, title, precautions, anomalyIndex, healthAdvice, dimensionItems: [] })
