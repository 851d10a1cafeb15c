import type { Ref } from 'vue'
import type { ListedRecords } from './links'
import type { Modal } from '@/hooks/useModalPromise'
import { computed, onMounted, ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { isRecordKind, recordKinds, RecordOrder, RecordSource } from '@/domain/records/records'
import { emitAppEvent } from '@/events'
import { useManageMode } from '@/hooks/useManageMode'
import { usePagedList, withoutRepeats } from '@/hooks/usePagedList'
import { toast } from '@/utils/toast'
import { followWeight } from '../announceNewRecord'
import { useRecordChanges } from '../useRecordChanges'
import { openCorrection } from './links'
import { gradeOf } from './recordGrade'
import { rowKindOf, rowOf, splitByMonth } from './rows'

const UNALTERABLE = [RecordSource.Device, RecordSource.ContinuousMonitor]

export function useRecordList(props: ListedRecords & { pageSize: number }, dialog: Ref<Modal | undefined>) {
  const rowKind = computed(() => rowKindOf(props.pageType))
  const orderSort = ref(RecordOrder.ByUpload)
  /** "2026-03"; empty for all months. */
  const chosenMonth = ref('')

  const list = usePagedList((page) => {
    const [year, month = ''] = chosenMonth.value.split('-')
    return ApiModel.main.getHealthDataList({ userId: props.userId, dataType: props.pageType, orderSort: orderSort.value, year, month, ...page, ...props.plan })
  }, props.pageSize)

  const rows = computed(() => {
    const records = withoutRepeats(list.items.value)
    return records.map(record => rowOf({ ...record, ...gradeOf(record, !!props.plan) }))
  })

  const manage = useManageMode(rows, {
    dialog,
    remove: doomed => ApiModel.main.deleteHealthData({ ids: doomed.map(row => row.id).join(',') }),
    onRemoved() {
      followWeight(props.pageType)
      // Every list hears the first of these, this one too.
      emitAppEvent('deletData', 'deletData')
      if (rowKind.value === 'bloodFat' && !props.plan)
        emitAppEvent('deleteDataRefresh-detail')
    },
  })

  /** For the same records, which may have been deleted or corrected. */
  function reload() {
    manage.untickAll()
    return list.renew()
  }

  /** For other records: the rows go at once. */
  function fetchData() {
    manage.untickAll()
    return list.restart()
  }

  onMounted(fetchData)
  useRecordChanges(reload)
  watch([() => props.pageType, () => props.userId], () => {
    manage.leave()
    fetchData()
  })
  // In a plan's list a further page unticks all.
  watch(list.items, () => props.plan && manage.untickAll())

  const isEditLocked = computed(() => {
    const [row, another] = manage.selection.value
    return !!another || (rowKind.value !== 'weight' && UNALTERABLE.includes(row?.upType))
  })

  function editTicked() {
    const [row] = manage.selection.value
    if (!row)
      toast('未勾选修改数据')
    else if (!isEditLocked.value)
      openCorrection(props, row)
  }

  return {
    ...manage,
    rows,
    sections: computed(() => rowKind.value === 'graded' ? splitByMonth(rows.value, orderSort.value) : [{ monthTitle: '', rows: rows.value }]),
    title: computed(() => `${props.plan && isRecordKind(props.pageType) ? recordKinds[props.pageType].name : ''}数据详情`),
    manageText: computed(() => rowKind.value === 'weight' && !props.plan ? '操作管理' : '管理'),
    total: list.total,
    status: list.status,
    moreStatus: list.moreStatus,
    orderSort,
    chosenMonth,
    isEditLocked,
    editTicked,
    reload,
    fetchData,
    loadMore: list.loadMore,
    sortBy(order: RecordOrder) {
      orderSort.value = order
      return fetchData()
    },
    chooseMonth(month: string) {
      chosenMonth.value = month
      return fetchData()
    },
  }
}
