import type { TongueOrder } from '@/domain/tongue/order'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref, shallowRef } from 'vue'
import { compareTongueReports } from '@/domain/tongue/comparison'
import { useAppEvent } from '@/hooks/useAppEvent'
import { openPage, readJsonQuery, readQuery } from '@/utils/route'

export function useTongueComparison() {
  /** Null when the page was handed none that can be read. */
  const first = shallowRef<TongueOrder | null>()
  const second = shallowRef<TongueOrder>()
  const showsDifferencesOnly = ref(false)

  const tables = computed(() => {
    const all = first.value ? compareTongueReports(first.value, second.value) : []
    return showsDifferencesOnly.value ? all.map(table => ({ ...table, rows: table.rows.filter(row => row.isDifferent) })) : all
  })

  function compareWith(order?: TongueOrder) {
    second.value = order
    showsDifferencesOnly.value = false
  }

  onLoad(raw => first.value = readJsonQuery<TongueOrder>(readQuery(raw).data) ?? null)
  useAppEvent('addReport', compareWith)

  return {
    first,
    second,
    tables,
    showsDifferencesOnly,
    choose: () => openPage('/health/pages/selectionTongueComparisonReport/selectionTongueComparisonReportPage', { tongueId: first.value?.id }),
    cancel: () => compareWith(undefined),
  }
}
