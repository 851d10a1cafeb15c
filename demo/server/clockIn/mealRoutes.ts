/*
 * Searches foods, and lists, adds, changes and deletes meals. A form is turned into a stored meal
 * by `write`, which serves both new and changed meals, and mealAnswer turns a stored meal back
 * into what the client reads. Changing and deleting first go through storedMeal, which finds the
 * meal by its id and refuses an unknown one. Meals of a day are read through mealsOfDay, for the
 * list as well as for the status.
 */
import type { Food } from '../data/foods'
import type { Person } from '../data/people'
import type { Meal } from '../data/readings'
import type { Call, Routes } from '../endpoint'
import type { DietStatus, FoodItem, MealEntry, MealRecord } from '@/domain/clockIn/meals'
import dayjs from 'dayjs'
import { findMeal, MEALS } from '@/domain/clockIn/meals'
import { RecordType } from '@/domain/vitals/metricCodes'
import { foodCategories, foods } from '../data/foods'
import { mealsOf } from '../data/readings'
import { deleteMeal, eaterOf, kcalOf, newMealId, writeMeal } from '../data/readings/meals'
import { pageOf, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { picture } from '../pictures/address'
import { rewardClockIn } from '../points/clockInRewards'
import { timeText } from '../records/recordAnswer'

const foodAnswer = ({ id, name, icon, grams, kcal }: Food): FoodItem => ({ id, foodName: name, imageUrl: picture('avatar', icon), grams, kcal })

/**
 * `kind` holds a name from MEALS, which is turned back into its type here, so a kind outside MEALS
 * would fail. A food's grams and kcal are for a quantity of one: 150 g and 120 kcal taken twice
 * give totals of 300 g and 240 kcal.
 */
function mealAnswer({ id, kind, time, foods, photos, score, remark }: Meal): MealRecord {
  return {
    id,
    mealType: MEALS.find(({ name }) => name === kind)!.type,
    mealExplain: remark,
    score,
    createTime: timeText(time),
    list: foods.map(food => ({ ...foodAnswer(food), foodId: food.id, quantity: food.quantity, totalGrams: food.grams * food.quantity, totalKcal: food.kcal * food.quantity })),
    imageList: photos,
  }
}

const mealsOfDay = (person: Person, day: string) => mealsOf(person, +dayjs(day), +dayjs(day).endOf('day'))

/**
 * The request carries only the meal's id, so the eater is taken from it and passed through
 * personShown before that person's meals are searched.
 */
function storedMeal({ user, params }: Call<Person>) {
  return mealsOf(personShown(user, eaterOf(params.id))).find(({ id }) => id === params.id) ?? refuse('饮食记录不存在')
}

/** A form sends either foods or photos: the others stay as they were. */
function write(former: Pick<Meal, 'id' | 'foods' | 'photos'>, { mealType, time, score, mealExplain, list, imageList }: MealEntry) {
  // A missing list keeps the former foods, while an empty one replaces them with none. Each food
  // is copied whole with its quantity, so the stored meal can be answered without another look at
  // `foods`.
  const eaten = list?.map(({ foodId, quantity }) => ({ ...foods.find(({ id }) => id === foodId) ?? refuse('食物不存在'), quantity })) ?? former.foods
  // The refusals are worked out before writeMeal is called, so a bad form leaves the stored meal
  // untouched. The calories are summed again from the foods just chosen, which keeps the two in
  // step.
  writeMeal({
    id: former.id,
    kind: findMeal(mealType)?.name ?? refuse('请选择餐次'),
    time: +dayjs(time) || refuse('打卡时间不正确'),
    foods: eaten,
    kcal: kcalOf(eaten),
    photos: imageList ?? former.photos,
    score,
    remark: mealExplain,
  })
}

export const meals: Routes = {
  'POST customer/healthFood/findfoodTypeList': ({ params }) => pageOf(foodCategories, params),

  'POST customer/healthFood/findFoodList': ({ params }) =>
    pageOf(foods.filter(({ categoryId, name }) => categoryId === params.typeId && name.includes(params.foodName.trim())).map(foodAnswer), params),

  'POST customer/healthFood/findHealthFoodList': ({ user, params }) =>
    pageOf(mealsOfDay(personShown(user, params.userId), params.dates).reverse().map(mealAnswer), params),

  'POST customer/healthFood/diet/status': ({ user, params }): DietStatus => {
    const eaten = mealsOfDay(personShown(user, params.userId), params.checkDate)
    // Yields 1 or 0 under a key for each meal name: two entries of the same kind still give 1.
    return Object.fromEntries(MEALS.map(({ name }) => [`${name}Checked`, Number(eaten.some(({ kind }) => kind === name))]))
  },

  'POST customer/healthFood/addHealthFood': ({ user, params }) => {
    // The empty lists are what `write` falls back on when the form leaves out foods or photos.
    write({ id: newMealId(personShown(user, params.userId).id), foods: [], photos: [] }, params as MealEntry)
    rewardClockIn(user, RecordType.Diet)
  },

  'POST customer/healthFood/updateFoodTakePhoto': call => write(storedMeal(call), call.params as MealEntry),

  'POST customer/healthFood/deleteFood': call => deleteMeal(storedMeal(call).id),
}
