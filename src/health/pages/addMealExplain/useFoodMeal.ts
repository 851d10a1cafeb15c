import type { MealFood } from '@/domain/clockIn/meals'
import { ref } from 'vue'
import { foodsOf, MealType } from '@/domain/clockIn/meals'
import { RESULT_PAGE } from '@/health/components/clockIn/clockInLinks'
import { useWayOut } from '@/hooks/useWayOut'
import { buildUrl, readJsonQuery, replacePage } from '@/utils/route'
import { useMealForm } from './useMealForm'

const PAGES_CLOSED_MS = 200

/** Closes the form and the food picker under it. The delay is no page timer, since it must outlive both. */
function showResultInPlaceOfPicker(query: object) {
  const replaceTopPage = () => replacePage(RESULT_PAGE, query)
  if (getCurrentPages().length < 3)
    return replaceTopPage()
  uni.navigateBack({ delta: 2, complete: () => setTimeout(() => uni.navigateTo({ url: buildUrl(RESULT_PAGE, query), fail: replaceTopPage }), PAGES_CLOSED_MS) })
}

export function useFoodMeal() {
  const foods = ref<MealFood[]>([])
  const goOn = useWayOut()

  const { form, dialog, goBackWith } = useMealForm({
    open(query, record) {
      foods.value = foodsOf(record ?? { list: readJsonQuery<MealFood[]>(query.list) })
      return {
        mealType: Number.parseInt(String((record ?? query).mealType)) || MealType.Breakfast,
        time: (record ? record.createTime || record.time : query.time) ?? '',
      }
    },
    firstComplaint: () => !foods.value.length && '请添加食物',
    content: () => ({ list: foods.value.map(({ foodId, quantity }) => ({ foodId, quantity })) }),
    leave({ isEdit, result }) {
      if (isEdit)
        goBackWith('修改成功')
      else
        goOn(() => showResultInPlaceOfPicker({ ...result, list: foods.value }), 0, '打卡成功')
    },
  })

  return { form, dialog, foods }
}
