import type { MealRecord } from '@/domain/clockIn/meals'
import type { ClockInViewProps } from '@/health/pages/healthClockIn/useClockInDay'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { foodsOf, MEALS } from '@/domain/clockIn/meals'
import { FOOD_FORM_PAGE, PHOTO_FORM_PAGE, photoFormQuery } from '@/features/clockIn/meals'
import { useDayRecords } from '@/health/pages/healthClockIn/useDayRecords'
import { useAppEvent } from '@/hooks/useAppEvent'
import { withoutRepeats } from '@/hooks/usePagedList'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'

export function useDiet(view: ClockInViewProps) {
  const { userId } = view
  const flags = usePeriodAnswer(async (checkDate: string) => (await ApiModel.main.getDietStatus({ userId, checkDate })).data ?? {})
  const { day, calendar, records, refresh } = useDayRecords(view, {
    request: query => ApiModel.main.findHealthFoodList({ userId, ...query }),
    beside: flags,
    reloadOn: ['addDataRefresh-diet'],
  })

  useAppEvent('chooseImg', ({ imgUrl }) => {
    if (imgUrl)
      openPage(PHOTO_FORM_PAGE, photoFormQuery({ userId, date: day.value }, [imgUrl]))
  })

  function edit(bean: MealRecord) {
    const foods = foodsOf(bean)
    if (foods.length)
      openPage(FOOD_FORM_PAGE, { userId, mealType: bean.mealType, time: bean.createTime || bean.time || day.value, list: foods, bean })
    else if (bean.imageList?.length)
      openPage(PHOTO_FORM_PAGE, { userId, bean })
    else
      toast('暂无可修改内容')
  }

  return {
    day,
    calendar,
    recorded: computed(() => MEALS.map(({ name }) => name).filter(name => Number(flags.answer.value?.[`${name}Checked`]) === 1)),
    records,
    meals: computed(() => withoutRepeats(records.items)),
    refresh,
    edit,
  }
}
