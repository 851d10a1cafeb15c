import type { Ref } from 'vue'
import type { Modal } from './useModalPromise'
import { computed, ref } from 'vue'
import { toast } from '@/utils/toast'
import { useSubmitGuard } from './useSubmitGuard'

interface Deletion<Row> {
  /** The page's `VarnPopup`. */
  dialog: Ref<Modal | undefined>
  question?: string
  /** Why these rows may not go, which the dialog tells; nothing when they may. */
  objection?: (rows: Row[]) => string | undefined
  remove: (rows: Row[]) => Promise<unknown>
  onRemoved: () => unknown
}

/**
 * Ticking rows of a list and deleting them, for a `ManageBar`. The selection is always the ticked rows that are shown,
 * in their order. Ticks outlive a further page and a failed deletion; call `untickAll` when the list begins anew.
 */
export function useManageMode<Row extends { id: number | string }>(rows: Readonly<Ref<Row[]>>, deletion: Deletion<Row>) {
  const { dialog, question = '删除后列表信息将被移除,请确认是否删除?', objection, remove, onRemoved } = deletion
  const isManaging = ref(false)
  const tickedIds = ref<(number | string)[]>([])

  const isTicked = ({ id }: Row) => tickedIds.value.includes(id)
  const selection = computed(() => rows.value.filter(isTicked))
  const untickAll = () => void (tickedIds.value = [])

  function toggle(row: Row) {
    if (isManaging.value)
      tickedIds.value = isTicked(row) ? tickedIds.value.filter(id => id !== row.id) : [...tickedIds.value, row.id]
  }

  function leave() {
    isManaging.value = false
    untickAll()
  }

  const { trigger: deleteTicked } = useSubmitGuard(async ({ lock, unlock }) => {
    // What the user is asked about is what goes, even if the list is loaded anew under the dialog.
    const doomed = selection.value
    if (!doomed.length)
      return toast('未勾选数据')
    const refusal = objection?.(doomed)
    if (refusal)
      return dialog.value?.showModal({ content: refusal, showCancel: false, confirmText: '我知道了' })
    lock()
    try {
      if (!await dialog.value?.showModal({ content: question }))
        return
      await remove(doomed)
    }
    catch (failure) {
      return console.warn('删除失败', failure)
    }
    finally {
      unlock()
    }
    toast('删除成功', { icon: 'success' })
    untickAll()
    await onRemoved()
  })

  return { isManaging, selection, isTicked, toggle, untickAll, enter: () => void (isManaging.value = true), leave, deleteTicked }
}
