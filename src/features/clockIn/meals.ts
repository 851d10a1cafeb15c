/*
 * Opens the food picker and the meal camera, and builds the picture addresses and the query that
 * meal clock-ins use. The openers and `photoFormQuery` take their user and date from `queryOf`, so
 * the defaults are the same for all three.
 */
import type { DietRating, MealName } from '@/domain/clockIn/meals'
import { MOST_MEAL_PHOTOS } from '@/domain/clockIn/meals'
import { today } from '@/utils/DateUtils'
import { imgUrl } from '@/utils/envConfig'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { isMiniProgram } from '@/utils/tools/system'

export const FOOD_FORM_PAGE = '/health/pages/addMealExplain/addMealExplain'
export const PHOTO_FORM_PAGE = '/health/pages/addMealPhotoClockin/addMealPhotoClockin'

export const mealPicture = (name: MealName) => `${imgUrl}/WeChat/newImage/icon_clock_in_${name}.png`
/**
 * A chosen face has its own file, with "_checked" before the extension.
 */
export const ratingPicture = ({ face }: DietRating, isChosen: boolean) => `${imgUrl}/WeChat/newImage/${face}${isChosen ? '_checked' : ''}.png`

/** The signed-in user and today, unless others are named. */
interface MealDay { userId?: number, date?: string }

/**
 * The defaults are read at each call, so a page left open past a change of `today` uses the new
 * date. They replace only undefined, not null.
 */
const queryOf = ({ userId = storage.get('userId'), date = today.value }: MealDay) => ({ userId, date })

export function openFoodPicker(mealType: number, day: MealDay) {
  openPage('/health/pages/chooseMealFood/chooseMealFood', { ...queryOf(day), mealType })
}

export function openMealCamera(day: MealDay) {
  // The camera page differs between the mini program and the app; the query is the same.
  openPage(`/health/pages/takeCustomPhotos/${isMiniProgram() ? 'takeCustomPhotos' : 'takeCustomAppPhotos'}`, { ...queryOf(day), maxCount: MOST_MEAL_PHOTOS })
}

/**
 * Each path is wrapped: "a.jpg" becomes `{ tempFilePath: 'a.jpg' }`.
 */
export const photoFormQuery = (day: MealDay, paths: string[]) => ({ ...queryOf(day), tempFiles: paths.map(tempFilePath => ({ tempFilePath })) })
