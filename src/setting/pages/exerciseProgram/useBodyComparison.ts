import type { SomaticDataComparisonAnswer } from '@/domain/archive/bodyData'
import { onShow } from '@dcloudio/uni-app'
import { computed, reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { compareBodyData, newestBodyData } from '@/domain/archive/bodyComparison'
import { keepCurrent } from '@/hooks/keepCurrent'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { getDateBefore, today } from '@/utils/DateUtils'
import { openPage } from '@/utils/route'

/** A person's newest body data, and those of two days. The compared day lies before the chosen one. */
export function useBodyComparison() {
  const query = usePageQuery()
  const userId = () => query.value?.userId ?? ''
  const latestDays = () => ({ date: getDateBefore(today.value, 1), compareDate: getDateBefore(today.value, 2) })
  const days = reactive(latestDays())

  const { data: answer, status, load } = useLoaded(async () => {
    const asked = { ...days }
    const { data } = await ApiModel.setting.findComparData({ id: userId(), ...asked })
    return { data: { ...data, ...asked } as SomaticDataComparisonAnswer & typeof days }
  })
  // Each show loads, and so does an entry that was saved or deleted on a page above this one.
  onShow(load)
  useAppEvent('refresExaminationList', load)

  /** Nothing while the answer is one for other days. */
  const comparison = computed(() => {
    const { value } = answer
    return value && value.date === days.date && value.compareDate === days.compareDate ? compareBodyData(value) : undefined
  })

  function choose(change: Partial<typeof days>) {
    Object.assign(days, change)
    if (change.date && days.date <= days.compareDate)
      days.compareDate = getDateBefore(days.date, 1)
    status.value = 'loading'
    return load()
  }

  keepCurrent(ref(days), latestDays, choose)

  return {
    days,
    newest: computed(() => newestBodyData(answer.value)),
    comparison,
    status,
    load,
    choose,
    openHistory: () => openPage('/setting/pages/bodyData/bodyData', { userId: userId() }),
    addEntry: () => openPage('/setting/pages/editBodyData/editBodyData', { userId: userId() }),
  }
}
