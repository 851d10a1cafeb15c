import type { Food } from '../foods'
import type { Life } from './lives'
import type { MealName } from '@/domain/clockIn/meals'
import { MEALS } from '@/domain/clockIn/meals'
import { picture } from '../../pictures/address'
import { table } from '../../state'
import { foodsNamed } from '../foods'
import { randomFor } from '../random'
import { isSunday, timeOn } from './calendar'

export interface Meal {
  id: number
  kind: MealName
  time: number
  foods: (Food & { quantity: number })[]
  kcal: number
  photos: string[]
  /** From 1 to 5. */
  score: number
  remark: string
}

/** A meal's id tells whose it is. Above the person's first id come those written down now, and far above them those of his past. */
const IDS_PER_PERSON = 1_000_000
export const eaterOf = (mealId: number) => Math.floor(mealId / IDS_PER_PERSON)

export const kcalOf = (foods: Meal['foods']) => foods.reduce((sum, { kcal, quantity }) => sum + kcal * quantity, 0)

const [rice, egg] = foodsNamed('米饭', '水煮蛋')
const porridges = foodsNamed('小米粥', '燕麦粥', '豆浆', '牛奶')
const breads = foodsNamed('菜包', '馒头', '全麦面包', '蒸红薯')
const mains = foodsNamed('清蒸鲈鱼', '番茄炒蛋', '香菇炖鸡', '芹菜炒牛肉', '家常豆腐')
const greens = foodsNamed('清炒青菜', '蒜蓉西兰花', '凉拌黄瓜', '冬瓜汤')
const snacks = foodsNamed('苹果', '橙子', '酸奶', '核桃')
/** It shows in that evening's glucose and in Monday's uric acid. */
const sundayDinner = foodsNamed('米饭', '红烧肉', '油爆虾', '桂花糖藕')
const sundayNotes = { score: 2, remark: '女儿回来吃饭，菜多了些，有点油。', photos: [picture('cover', 'meat-on-bone')] }

export function mealsOn(life: Life, day: number): Meal[] {
  const { around, chance, pick } = randomFor(life.home, 'meals', day)
  function meal(kind: MealName, hour: number, eaten: Food[], notes?: Partial<Meal>): Meal {
    const foods = eaten.map(food => ({ ...food, quantity: 1 }))
    const id = life.id * IDS_PER_PERSON + day * 10 + MEALS.findIndex(({ name }) => name === kind)
    return { id, kind, time: timeOn(day, around(hour, 0.3)), foods, kcal: kcalOf(foods), photos: [], score: 4, remark: '', ...notes }
  }

  return [
    meal('breakfast', 7.8, [pick(porridges), pick(breads), egg], { score: 5 }),
    meal('lunch', 11.9, [rice, pick(mains), pick(greens)], { remark: '少油少盐，吃了七分饱。' }),
    ...chance(0.6) ? [meal('snack', 15.3, [pick(snacks)])] : [],
    isSunday(day) ? meal('dinner', 17.9, sundayDinner, sundayNotes) : meal('dinner', 17.9, [rice, pick(mains), pick(greens)]),
  ]
}

/** What was written down, corrected or deleted since the start, oldest first. A deleted meal has only its id. */
const changes = table<{ id: number, meal?: Meal }>()

export const newMealId = (personId: number) => personId * IDS_PER_PERSON + changes.length + 1
export const writeMeal = (meal: Meal) => void changes.push({ id: meal.id, meal })
export const deleteMeal = (id: number) => void changes.push({ id })

export function withMealChanges(personId: number, past: Meal[]) {
  const byId = new Map<number, Meal | undefined>(past.map(meal => [meal.id, meal]))
  changes.filter(({ id }) => eaterOf(id) === personId).forEach(({ id, meal }) => byId.set(id, meal))
  return [...byId.values()].flatMap(meal => meal ?? []).sort((a, b) => a.time - b.time)
}
