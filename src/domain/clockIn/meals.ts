import type { RecordSource } from '@/domain/records/records'
import { numberOrZero } from '@/utils/numbers'

export enum MealType {
  Breakfast = 1,
  Lunch = 2,
  Dinner = 3,
  Snack = 7,
}

/** `label` stands on buttons, `title` over a record. `name` begins the back end's flags and ends the picture's name. */
export const MEALS = [
  { type: MealType.Breakfast, name: 'breakfast', label: '早餐', title: '早餐' },
  { type: MealType.Lunch, name: 'lunch', label: '午餐', title: '中餐' },
  { type: MealType.Dinner, name: 'dinner', label: '晚餐', title: '晚餐' },
  { type: MealType.Snack, name: 'snack', label: '加餐', title: '加餐' },
] as const

export type MealName = typeof MEALS[number]['name']

export const findMeal = (code: unknown) => MEALS.find(({ type }) => type === Number(code))
/** Any other code is shown as a snack. */
export const mealShownFor = (code: unknown) => findMeal(code) ?? MEALS[3]

export const DIET_RATINGS = [
  { value: 1, name: '非常差', face: 'icon_nose' },
  { value: 2, name: '不满意', face: 'icon_slightly_frowning_face' },
  { value: 3, name: '一般般', face: 'icon_expressionless_face' },
  { value: 4, name: '满意', face: 'icon_smiling_face_with_hearts' },
  { value: 5, name: '非常好', face: 'icon_grinning_squinting_face' },
] as const

export type DietRating = typeof DIET_RATINGS[number]

export const findRating = (score: unknown) => DIET_RATINGS.find(({ value }) => value === Number(score))

export const MOST_MEAL_PHOTOS = 5

/** 1 for a meal that has a record on the day. */
export type DietStatus = Partial<Record<`${MealName}Checked`, number>>

export interface FoodCategory {
  id: number
  name: string
}

/** `kcal` and `grams` are those of one portion. */
export interface FoodItem {
  id: number
  foodName: string
  imageUrl: string
  kcal: number
  grams: number
}

/** A food of a meal. Some records name its id `id`, and its picture `image` or `imgUrl`. */
export interface MealFood extends Partial<FoodItem> {
  foodId?: number
  image?: string
  imgUrl?: string
  quantity: number
  totalGrams?: number | string
  totalKcal?: number | string
}

export interface MealRecord {
  id: number
  mealType?: number
  mealExplain?: string | null
  score?: number | string | null
  healthEvaluateScore?: number | string | null
  /** When the meal was eaten, whenever it was written down. */
  createTime?: string
  time?: string
  list?: MealFood[] | null
  imageList?: string[] | null
}

/** What is saved of a meal: its foods, or its photos. */
export interface MealEntry {
  userId: number
  upType: RecordSource
  mealType: number
  mealExplain: string
  score: number
  time: string
  list?: Pick<MealFood, 'foodId' | 'quantity'>[]
  imageList?: string[]
}

const pictureOfFood = ({ imageUrl, image, imgUrl }: MealFood) => imageUrl || image || imgUrl || ''

/** A record's foods, each under the usual names. */
export function foodsOf({ list }: Pick<MealRecord, 'list'>): MealFood[] {
  return (Array.isArray(list) ? list : []).filter(Boolean).map((food) => {
    const { foodId, id, quantity, foodName, grams, kcal, totalKcal, totalGrams } = food
    return { foodId: foodId ?? id, quantity, foodName, imageUrl: pictureOfFood(food), grams, kcal, totalKcal, totalGrams }
  })
}

/** Without the noise of binary fractions: 0.1 and 0.2 give 0.3. What is no number counts as 0. */
export function totalOf(amounts: unknown[]) {
  return Number(amounts.reduce<number>((sum, amount) => sum + numberOrZero(amount), 0).toPrecision(12))
}

export function foodSummaryOf(foods: MealFood[]) {
  const grams = totalOf(foods.map(food => food.totalGrams))
  const kcal = totalOf(foods.map(food => food.totalKcal))
  if (foods.length > 1)
    return `共${foods.length}种食物・总克重 ${grams}g・总热量 ${kcal}千卡`
  return foods.length ? `${foods[0].foodName || '--'}・${grams}克·${kcal}千卡 ` : ''
}

/** 0 for a text that gives no whole number above 0. */
export const portionsIn = (text: string) => Math.max(0, Number.parseInt(text) || 0)
