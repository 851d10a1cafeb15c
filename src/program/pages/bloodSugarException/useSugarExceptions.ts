/*
 * Lists the abnormal glucose readings of a period on one side, low or high. The query stored in
 * onLoad drives the title, the request and the choice of list, so it must be in place before the
 * title is set and load is called.
 */
import type { PageQuery } from '@/utils/route'
import { onLoad } from '@dcloudio/uni-app'
import { computed, shallowRef } from 'vue'
import { ApiModel } from '@/api/model'
import { SugarSide } from '@/domain/records/glucoseReports'
import { abnormalListsOf } from '@/domain/vitals/abnormalAnswer'
import { useLoaded } from '@/hooks/useLoaded'
import { readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'

export function useSugarExceptions() {
  const query = shallowRef<PageQuery>({})
  const isLow = computed(() => !query.value.type || Number.parseInt(query.value.type) === SugarSide.Low)
  const title = computed(() => isLow.value ? '血糖偏低' : '血糖偏高')

  const { data: points, status, load } = useLoaded(async () => {
    const { userId, timeType, date, endDate, exceptionType } = query.value
    // The query's userId comes first, so the page can be opened for someone other than the stored
    // user.
    const { data } = await ApiModel.main.getStaticDataException({ id: userId || storage.get('userId'), type: timeType, date, endDate, dataType: exceptionType })
    const [low, high] = abnormalListsOf(data, ['low', 'high'])
    return { data: isLow.value ? low : high }
  })

  onLoad((rawQuery) => {
    query.value = readQuery(rawQuery)
    uni.setNavigationBarTitle({ title: title.value })
    load()
  })

  return { title, points, status, load }
}
