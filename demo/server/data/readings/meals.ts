import type { Life } from './lives'
import { randomFor } from '../random'
import { isSunday, timeOn } from './calendar'

export interface Food {
  name: string
  grams: number
  kcal: number
}

export interface Meal {
  kind: 'breakfast' | 'lunch' | 'snack' | 'dinner'
  time: number
  foods: Food[]
  kcal: number
}

const food = (name: string, grams: number, kcal: number): Food => ({ name, grams, kcal })

const rice = food('米饭', 200, 232)
const porridges = [food('小米粥', 300, 138), food('燕麦粥', 250, 165), food('豆浆', 300, 93), food('牛奶', 250, 135)]
const breads = [food('菜包', 120, 240), food('馒头', 100, 223), food('全麦面包', 80, 197), food('蒸红薯', 200, 172)]
const egg = food('水煮蛋', 50, 72)
const mains = [food('清蒸鲈鱼', 180, 198), food('番茄炒蛋', 200, 172), food('香菇炖鸡', 180, 245), food('芹菜炒牛肉', 180, 216), food('家常豆腐', 200, 230)]
const greens = [food('清炒青菜', 200, 86), food('蒜蓉西兰花', 180, 104), food('凉拌黄瓜', 150, 66), food('冬瓜汤', 300, 54)]
const snacks = [food('苹果', 200, 106), food('橙子', 200, 96), food('酸奶', 150, 108), food('核桃', 20, 129)]
/** It shows in that evening's glucose and in Monday's uric acid. */
const sundayDinner = [rice, food('红烧肉', 100, 395), food('油爆虾', 120, 168), food('桂花糖藕', 100, 150)]

export function mealsOn(life: Life, day: number): Meal[] {
  const { around, chance, pick } = randomFor(life.home, 'meals', day)
  const meal = (kind: Meal['kind'], hour: number, foods: Food[]): Meal =>
    ({ kind, time: timeOn(day, around(hour, 0.3)), foods, kcal: foods.reduce((sum, { kcal }) => sum + kcal, 0) })

  return [
    meal('breakfast', 7.8, [pick(porridges), pick(breads), egg]),
    meal('lunch', 11.9, [rice, pick(mains), pick(greens)]),
    ...chance(0.6) ? [meal('snack', 15.3, [pick(snacks)])] : [],
    meal('dinner', 17.9, isSunday(day) ? sundayDinner : [rice, pick(mains), pick(greens)]),
  ]
}
