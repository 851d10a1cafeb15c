import type { CalibrationKindName } from './checks'
import type { Modal } from '@/hooks/useModalPromise'
import { onLoad, onPullDownRefresh, onReachBottom, onShow } from '@dcloudio/uni-app'
import { computed, reactive, ref, watch } from 'vue'
import { useEarnedPoints } from '@/features/points/useEarnedPoints'
import { useManageMode } from '@/hooks/useManageMode'
import { usePagedList } from '@/hooks/usePagedList'
import { usePageShown } from '@/hooks/usePageShown'
import { usePageTimer } from '@/hooks/usePageTimer'
import { readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'
import { calibrationKinds } from './kinds'
import { describeRecord } from './wording'

const PAGE_SIZE = 10
const INDICATOR_STAYS_MS = 500

export type CalibrationRecordsState = ReturnType<typeof useCalibrationRecords>['list']

/** `list` is for `CalibrationRecords`, `dialog` for the page's `VarnPopup`. */
export function useCalibrationRecords(kindName: CalibrationKindName) {
  const kind = calibrationKinds[kindName]
  const dialog = ref<Modal>()
  let userId: number | string = ''

  const { items, total, status, moreStatus, reload, restart, loadMore } = usePagedList(page => kind.loadRecords({ userId, ...page }), PAGE_SIZE)
  const rows = computed(() => status.value === 'loaded' ? items.value.map(record => describeRecord(kind, record)) : [])

  const manage = useManageMode(rows, {
    dialog,
    objection: doomed => doomed.length < total.value! ? undefined : '为确保数据精准，校准数据必须至少保留一条，该校准数据无法删除',
    remove: doomed => kind.deleteRecords({ ids: doomed.map(row => row.id).join(',') }),
    // The old total goes at once: held against it, the last record could be deleted.
    onRemoved: restart,
  })

  onLoad((rawQuery) => {
    userId = readQuery(rawQuery).userId || storage.get('user-id') || ''
    reload()
  })
  onReachBottom(() => status.value === 'loaded' && loadMore())

  const timer = usePageTimer()
  onPullDownRefresh(async () => {
    if (status.value === 'loading' || moreStatus.value === 'loading')
      return uni.stopPullDownRefresh()
    manage.leave()
    await reload()
    manage.untickAll()
    timer.after(INDICATOR_STAYS_MS, () => uni.stopPullDownRefresh())
  })

  // The title goes to whichever page is on top, so a late answer must not set it.
  const isShown = usePageShown()
  watch([total, isShown], () => {
    if (isShown.value)
      uni.setNavigationBarTitle({ title: total.value === undefined ? '校准记录' : `校准记录(${total.value})` })
  })

  const { popup: points, announce } = useEarnedPoints()
  onShow(() => {
    if (Number(userId) === Number(storage.get('user-id')))
      announce('plain')
  })

  return { dialog, list: reactive({ rows, status, moreStatus, reload, loadMore, manage, points }) }
}
