import type { FoodCategory } from '@/domain/clockIn/meals'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { useAnswer } from '@/hooks/useAnswer'
import { usePagedList } from '@/hooks/usePagedList'

/** The foods of one category at a time. A search stays inside it. */
export function useFoodCatalogue() {
  const categories = ref<FoodCategory[]>([])
  const category = ref<FoodCategory>()
  const keyword = ref('')
  const foods = usePagedList(page => ApiModel.main.findFoodList({ ...page, foodName: keyword.value, typeId: category.value!.id }))

  function select(chosen: FoodCategory | undefined) {
    category.value = chosen
    return chosen ? foods.restart() : foods.clear()
  }

  function search(text: string) {
    keyword.value = text
    return select(category.value)
  }

  const categoryList = useAnswer(() => ApiModel.main.findFoodTypeList({ pageNum: 1, pageSize: 20 }), (page) => {
    categories.value = page?.records ?? []
    select(categories.value[0])
  })
  categoryList.load()

  return {
    categories,
    category,
    keyword,
    foods: foods.items,
    status: computed(() => category.value ? foods.status.value : categoryList.status.value),
    moreStatus: foods.moreStatus,
    choose: (id: number) => select(categories.value.find(category => category.id === id)),
    search,
    loadMore: foods.loadMore,
    retry: () => category.value ? foods.reload() : categoryList.load(),
  }
}
