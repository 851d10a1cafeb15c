import { onLoad, onPullDownRefresh, onReachBottom } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { mixedRowsOf } from '@/domain/devices/measurements'
import { MeterKind } from '@/domain/devices/meters'
import { usePagedList, withoutRepeats } from '@/hooks/usePagedList'
import { readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'

const YEARS_AROUND = 10

export function useMixedHistory() {
  let deviceType = `${MeterKind.FourInOne}`
  /** "2026-03"; empty for all months. */
  const chosenMonth = ref('')

  const list = usePagedList((page) => {
    const [year, month = ''] = chosenMonth.value.split('-')
    return ApiModel.main.getDeviceMeasureData({ userId: storage.get('userId'), deviceType, year, month, ...page })
  })

  onLoad((query) => {
    deviceType = readQuery(query).type || deviceType
    list.restart()
  })
  onReachBottom(list.loadMore)
  onPullDownRefresh(async () => {
    await list.restart()
    uni.stopPullDownRefresh()
  })

  const thisYear = new Date().getFullYear()
  return {
    ...list,
    rows: computed(() => mixedRowsOf(withoutRepeats(list.items.value))),
    firstMonth: `${thisYear - YEARS_AROUND}-01-01`,
    lastMonth: `${thisYear + YEARS_AROUND}-01-01`,
    chosenMonth,
    chooseMonth(month: string) {
      chosenMonth.value = month
      return list.restart()
    },
  }
}
