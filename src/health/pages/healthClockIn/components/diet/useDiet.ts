import type { MealRecord } from '@/domain/clockIn/meals'
import type { ClockInViewProps } from '@/health/pages/healthClockIn/useClockInDay'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { foodsOf, MEALS } from '@/domain/clockIn/meals'
import { FOOD_FORM_PAGE, PHOTO_FORM_PAGE, photoFormQuery } from '@/features/clockIn/meals'
import { useClockInDay } from '@/health/pages/healthClockIn/useClockInDay'
import { useAppEvent } from '@/hooks/useAppEvent'
import { usePagedList, withoutRepeats } from '@/hooks/usePagedList'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'

export function useDiet(view: ClockInViewProps) {
  const { userId } = view
  let dates = ''
  const list = usePagedList(page => ApiModel.main.findHealthFoodList({ userId, dates, ...page }))
  const flags = usePeriodAnswer(async (checkDate: string) => (await ApiModel.main.getDietStatus({ userId, checkDate })).data ?? {})

  function load(chosen: string) {
    dates = chosen
    return Promise.all([list.restart(), flags.choose(chosen)])
  }

  const reload = () => Promise.all([list.reload(), flags.reload()])
  const { day, calendar, refresh } = useClockInDay(view, { load, reload, reloadOn: ['addDataRefresh-diet'] })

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
    records: computed(() => withoutRepeats(list.items.value)),
    status: list.status,
    moreStatus: list.moreStatus,
    loadMore: list.loadMore,
    refresh,
    edit,
  }
}
