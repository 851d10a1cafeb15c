/*
 * Loads the sleep and heart rate data of one day, for the user and date in the page's query, or
 * for today without a date.
 */
import { onLoad } from '@dcloudio/uni-app'
import { ApiModel } from '@/api/model'
import { useLoaded } from '@/hooks/useLoaded'
import { formatDateTime, formatNow } from '@/utils/DateUtils'
import { readQuery } from '@/utils/route'

export function useSleepRisk() {
  // Read when a load runs, so the query must be stored before `load` is called.
  let night = { userId: '', date: '' }
  const { data: vitals, status, load } = useLoaded(() => ApiModel.program.getSleepHrDataByDay(night), {})

  onLoad((rawQuery) => {
    const { userId = '', date } = readQuery(rawQuery)
    night = { userId, date: formatDateTime(date) || formatNow('YYYY-MM-DD') }
    load()
  })

  return { vitals, status, load }
}
