/*
 * Loads a meter's measurements page by page, narrows them to a month and lets the user delete
 * those that are ticked. The rows are the loaded items without repeats, and `useManageMode` works
 * on these same rows. Loading starts on mounting; a deletion or a new month restarts the list,
 * while `reload` and the refresh event reload it.
 */
import type { Ref } from 'vue'
import type { Measured } from '../measurements'
import type { Modal } from '@/hooks/useModalPromise'
import { computed, onMounted, ref } from 'vue'
import { MeterKind } from '@/domain/devices/meters'
import { RecordType } from '@/domain/vitals/metricCodes'
import { emitAppEvent } from '@/events'
import { followWeight } from '@/features/records/announceNewRecord'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useManageMode } from '@/hooks/useManageMode'
import { usePagedList, withoutRepeats } from '@/hooks/usePagedList'
import { usePageTimer } from '@/hooks/usePageTimer'
import { deleteMeasurements, fetchMeasurements, RELOAD_DELAY_MS } from '../measurements'

export function useMeasureList(props: Measured & { isPlain?: boolean }, dialog: Ref<Modal | undefined>) {
  const { after } = usePageTimer()
  /** "2026-03"; empty for all months. */
  const chosenMonth = ref('')

  const list = usePagedList((page) => {
    // "2026-03" gives the year "2026" and the month "03". An empty choice splits into one empty
    // text, so the year is empty and the month takes its default.
    const [year, month = ''] = chosenMonth.value.split('-')
    return fetchMeasurements(props.deviceType, { userId: props.userId, year, month, ...page })
  }, props.deviceType === MeterKind.Scale ? 20 : 10)

  const rows = computed(() => withoutRepeats(list.items.value))

  const manage = useManageMode(rows, {
    dialog,
    question: '删除后列表信息将被移除,\n请确认是否删除?',
    remove: doomed => deleteMeasurements(props.deviceType, doomed),
    onRemoved() {
      // Removing weights can change which one is the latest, so the weight is followed up for a
      // scale only.
      if (props.deviceType === MeterKind.Scale)
        followWeight(RecordType.Weight)
      // The event that this list itself listens for, unless it is plain.
      emitAppEvent('refresh-history', 'refresh-history')
      return list.restart()
    },
  })

  onMounted(list.restart)
  if (!props.isPlain)
    useAppEvent('refresh-history', () => after(RELOAD_DELAY_MS, list.reload))

  return {
    ...manage,
    rows,
    total: list.total,
    status: list.status,
    moreStatus: list.moreStatus,
    loadMore: list.loadMore,
    chosenMonth,
    // Ticks are dropped first, as the rows they belong to may not come back.
    reload() {
      manage.untickAll()
      return list.reload()
    },
    // The month must be set before the restart, because the request reads it when it runs.
    chooseMonth(month: string) {
      chosenMonth.value = month
      manage.untickAll()
      return list.restart()
    },
  }
}
