import type { FoodItem } from '@/domain/clockIn/meals'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { presentTimeOn } from '@/domain/clockIn/entries'
import { mealShownFor, MealType, portionsIn, totalOf } from '@/domain/clockIn/meals'
import { FOOD_FORM_PAGE } from '@/features/clockIn/meals'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useBackToClose } from '@/hooks/useBackToClose'
import { useQueryDay } from '@/hooks/useQueryDay'
import { formatDateTime } from '@/utils/DateUtils'
import { openPage, readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

export interface ChosenFood extends FoodItem {
  quantity: number
  totalKcal: number
}

/** Which meal is being recorded, and how much of which foods. */
export function useMealChoice() {
  let userId: number | undefined
  const mealType = ref<number>(MealType.Breakfast)
  const day = useQueryDay()
  const chosen = ref<ChosenFood[]>([])
  const sheet = ref<'portions' | 'chosen'>()
  const offered = ref<FoodItem>()
  const portionsText = ref('')

  onLoad((rawQuery) => {
    const query = readQuery(rawQuery)
    userId = Number.parseInt(query.userId ?? '') || storage.get('userId')
    mealType.value = Number.parseInt(query.mealType ?? '') || MealType.Breakfast
  })

  /** What the form was given. The user may be back before that is saved: it must not stand ready again, unlike what he has chosen since. */
  let handedOn: ChosenFood[] = []
  useAppEvent('addDataRefresh-diet', () => chosen.value = chosen.value.filter(food => !handedOn.includes(food)))

  const closeSheet = () => void (sheet.value = undefined)
  useBackToClose(() => !!sheet.value, closeSheet)

  const meal = computed(() => mealShownFor(mealType.value))
  const current = computed((): ChosenFood | undefined => {
    const quantity = portionsIn(portionsText.value)
    return offered.value && { ...offered.value, quantity, totalKcal: totalOf([quantity * offered.value.kcal]) }
  })

  function askPortions(food: FoodItem) {
    offered.value = food
    portionsText.value = '1'
    sheet.value = 'portions'
  }

  function confirmPortions() {
    const food = current.value
    if (!food?.quantity)
      return toast('请输入份数')
    const place = chosen.value.findIndex(({ id }) => id === food.id)
    chosen.value[place < 0 ? chosen.value.length : place] = food
    closeSheet()
  }

  function showChosen() {
    if (chosen.value.length)
      sheet.value = 'chosen'
  }

  function goOn() {
    const list = chosen.value.map(({ id, quantity, foodName, imageUrl, grams, kcal }) => ({ foodId: id, quantity, foodName, imageUrl, grams, kcal }))
    handedOn = [...chosen.value]
    if (list.length)
      openPage(FOOD_FORM_PAGE, { userId, mealType: mealType.value, time: presentTimeOn(day.value), list })
  }

  return {
    mealType,
    meal,
    title: computed(() => `${formatDateTime(day.value, 'MM月DD日')} ${meal.value.label}`),
    chosen,
    totalKcal: computed(() => totalOf(chosen.value.map(food => food.totalKcal))),
    sheet,
    current,
    portionsText,
    askPortions,
    confirmPortions,
    showChosen,
    closeSheet,
    remove: (food: FoodItem) => void (chosen.value = chosen.value.filter(({ id }) => id !== food.id)),
    goOn,
  }
}
