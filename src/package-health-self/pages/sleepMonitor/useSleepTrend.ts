/*
 * Loads a user's sleep trend by week or month and hands it on as ready sections. The page's query
 * sets the user and the date, on which the bounds of the period depend, before the first load.
 * Later loads reuse both.
 */
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { formatDateByIndex, formatDateTime, formatNow, getWeekBounds, toDateText } from '@/utils/DateUtils'
import { readQuery } from '@/utils/route'
import { trendSectionsOf } from './trendBlocks'

/** As the words of a comparison name the period. */
export const trendTabs = [{ name: '周', dateType: PeriodType.Week }, { name: '月', dateType: PeriodType.Month }]

export function useSleepTrend() {
  const tab = ref(0)
  let userId = ''
  let date = ''

  function boundsOf(dateType: PeriodType) {
    if (dateType === PeriodType.Month)
      return { startTime: formatDateByIndex(date, 6), endTime: '' }
    const { startOfWeek, endOfWeek } = getWeekBounds(date)
    return { startTime: toDateText(startOfWeek), endTime: toDateText(endOfWeek) }
  }

  // Without data the answer is marked empty, yet it still has sections, built from `{}` with
  // charts that hold no nights.
  const { answer, status, choose, reload } = usePeriodAnswer(async (dateType: PeriodType) => {
    const { data } = await ApiModel.program.getSleepTrendData({ userId, ...boundsOf(dateType), dateType })
    return { isEmpty: !data, sections: trendSectionsOf(data ?? {}) }
  })
  // Takes the period from the chosen tab, so `tab` must be set before this is called.
  const load = () => choose(trendTabs[tab.value].dateType)

  onLoad((rawQuery) => {
    const query = readQuery(rawQuery)
    userId = query.userId ?? ''
    date = formatDateTime(query.date) || formatNow('YYYY-MM-DD')
    load()
  })

  return { tab, load, answer, status, reload }
}
