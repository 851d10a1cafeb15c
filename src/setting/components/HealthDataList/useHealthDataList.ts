/*
 * Holds the filters, pages and ticked rows of an archive list and offers the actions of its page.
 * The filters are refs that the query reads at the moment a page is requested, so an action first
 * sets its ref and then has the list load again. The loaded items become rows, which the manage
 * mode ticks and deletes, and a deletion or a saved record renews the list. Body data takes the
 * same path through other service calls.
 */
import type { Ref } from 'vue'
import type { ArchiveQuery } from '@/domain/archive/archiveQuery'
import type { StoredRecord } from '@/domain/archive/checkFileRecord'
import type { Modal } from '@/hooks/useModalPromise'
import { computed, ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { ArchiveOrder } from '@/domain/archive/archiveQuery'
import { toRecordView } from '@/domain/archive/checkFileRecord'
import { ArchiveKind, archiveLists } from '@/domain/archive/kinds'
import { RecordSource } from '@/domain/records/records'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useManageMode } from '@/hooks/useManageMode'
import { usePagedList, withoutRepeats } from '@/hooks/usePagedList'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'

const { setting } = ApiModel
/**
 * Typed to admit undefined, so that the upType of an empty selection can be looked up. It is not
 * in the list and so locks nothing.
 */
const UNALTERABLE: (number | undefined)[] = [RecordSource.Device, RecordSource.ContinuousMonitor]

/** Body data has a service of its own, which leaves the kind out. */
async function fetchBodyData(query: ArchiveQuery) {
  const { data } = await setting.getSomaticDataList(query)
  // The kind is put back on each record because the rows and the pages they are opened in rely on
  // it. An answer without data or records yields undefined records instead of throwing.
  return { data: { ...data, records: data?.records?.map(record => ({ ...record, dataType: ArchiveKind.BodyData })) } }
}

export interface ListedArchive {
  dataType: ArchiveKind
  userId: number | string
}

/** One person's records of one kind. */
export function useHealthDataList({ dataType: kind, userId }: ListedArchive, dialog: Ref<Modal | undefined>) {
  // Kind and person are taken once, when the function is called. A later change of either is not
  // followed.
  const look = archiveLists[kind]
  const isBodyData = kind === ArchiveKind.BodyData

  /** "2026-03"; empty for all months. */
  const month = ref('')
  const order = ref<number>(ArchiveOrder.byUpload)
  const keyword = ref('')
  /** Undefined for the checks of every finding. */
  const finding = ref<0 | 1>()

  // An empty keyword is left out unless the kind wants its field sent regardless. The result is
  // spread after the empty name of a plan, so a search by name replaces that empty string.
  const searchField = () => look.search && (keyword.value || look.search.isAlwaysSent) ? { [look.search.field]: keyword.value } : {}

  const list = usePagedList<StoredRecord>((page) => {
    // "2026-03" gives "2026" and "03". An empty month splits into one empty string, so the year is
    // empty and the month falls back to its default.
    const [chosenYear, chosenMonth = ''] = month.value.split('-')
    return (isBodyData ? fetchBodyData : setting.getHealthDataList)({
      ...page,
      dataType: kind,
      userId,
      year: chosenYear,
      month: chosenMonth,
      orderSort: order.value,
      ...look.isOfPlan && { name: '' },
      ...searchField(),
      ...finding.value !== undefined && { guidanceAbnormal: finding.value },
    })
  })

  // The id is set explicitly, since deletion and the ticked record depend on it.
  const rows = computed(() => withoutRepeats(list.items.value).map(record => ({ ...toRecordView(record), id: record.id })))

  const manage = useManageMode(rows, {
    dialog,
    // One request for all ticked rows, with ids such as "36,40".
    remove: doomed => (isBodyData ? setting.deleteSomaticData : setting.deleteHealthData)({ ids: doomed.map(row => row.id).join(',') }),
    onRemoved: list.renew,
  })
  // Also when a further page comes.
  watch(list.items, manage.untickAll)

  // Loads the first page at once, so a caller need not ask for it.
  list.restart()
  useAppEvent('refresExaminationList', list.renew)

  // The editor takes a single record, hence the limit of one. An empty selection is not locked,
  // which lets editTicked tell the user that nothing is ticked.
  const isEditLocked = computed(() => manage.selection.value.length > 1 || UNALTERABLE.includes(manage.selection.value[0]?.upType))

  function editTicked() {
    const [bean] = manage.selection.value
    if (!bean)
      toast('未勾选数据')
    else if (!isEditLocked.value)
      openPage(look.editor, { bean, ...look.isOfPlan && { userId } })
  }

  // Spread first, so a member below would win over one of the same name from the manage mode.
  return {
    ...manage,
    look,
    rows,
    total: list.total,
    status: list.status,
    moreStatus: list.moreStatus,
    reload: list.reload,
    loadMore: list.loadMore,
    month,
    order,
    keyword,
    finding,
    isEditLocked,
    editTicked,
    add: () => openPage(look.editor, { userId }),
    // A row of body data opens straight in its editor, one of another kind in the details page,
    // which is told the kind.
    open: (bean: typeof rows.value[number]) => openPage(isBodyData ? look.editor : '/setting/pages/recordsDetail/recordsDetail', { bean, dataType: kind }),
    search(text: string) {
      keyword.value = text
      return list.renew()
    },
    chooseMonth(chosen: string) {
      month.value = chosen
      return list.restart()
    },
    // Leaves month, keyword and finding as they are: the filters add up.
    sortBy(chosen: number) {
      order.value = chosen
      return list.restart()
    },
    // Switches to the order by finding even when the choice is taken back. After 0 and then
    // nothing, the finding is no longer sent but the order stays until sortBy changes it.
    chooseFinding(chosen?: 0 | 1) {
      finding.value = chosen
      order.value = ArchiveOrder.byFinding
      return list.restart()
    },
  }
}
