/*
 * Drives ticking and deleting with a dialog whose answer is fixed in advance, and looks at what
 * reaches `remove`, what is toasted and which ticks remain. Each test starts from three rows in
 * manage mode, since `toggle` does nothing outside it.
 */
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { toastTexts } from '~tests/unit/host'
import { useManageMode } from './useManageMode'

function managed(isConfirmed = true) {
  const rows = ref([{ id: 1 }, { id: 2 }, { id: 3 }])
  const remove = vi.fn(async (_: unknown) => {})
  const onRemoved = vi.fn()
  // Refuses to delete every shown row, so a test that wants a deletion must leave at least one
  // unticked.
  const objection = (doomed: unknown[]) => doomed.length === rows.value.length ? '至少保留一条' : undefined
  const mode = useManageMode(rows, { dialog: ref({ showModal: async () => isConfirmed }), objection, remove, onRemoved })
  mode.enter()
  return { ...mode, rows, remove, onRemoved }
}

it('deletes the ticked rows that are still shown, in their order and once', async () => {
  const { rows, toggle, deleteTicked, remove, onRemoved, selection, isManaging } = managed()
  ;[3, 2, 1].forEach(id => toggle({ id }))
  // Row 2 is gone and row 4 is new, so the ticks 3, 2, 1 select rows 1 and 3, in list order. That
  // is two of three rows, which the objection lets pass.
  rows.value = [{ id: 1 }, { id: 3 }, { id: 4 }]
  // The first call locks before it waits for the dialog, so the second, started meanwhile, must
  // not delete again.
  await Promise.all([deleteTicked(), deleteTicked()])

  expect(remove.mock.calls).toEqual([[[{ id: 1 }, { id: 3 }]]])
  expect(onRemoved).toHaveBeenCalledOnce()
  expect([selection.value, isManaging.value, toastTexts()]).toEqual([[], true, ['删除成功']])
})

it('keeps the ticks when the deletion fails, so that it can be tried again', async () => {
  const { toggle, deleteTicked, remove, onRemoved } = managed()
  toggle({ id: 2 })
  remove.mockRejectedValueOnce({ errMsg: 'request:fail' })
  // The rejection is caught inside, so this resolves normally, but it returns before the ticks are
  // cleared.
  await deleteTicked()
  expect(onRemoved).not.toHaveBeenCalled()
  await deleteTicked()
  expect(remove.mock.calls).toEqual([[[{ id: 2 }]], [[{ id: 2 }]]])
})

// Each row stops at a different point: nothing ticked gives the toast, all three ticked meet the
// objection even though the dialog answers true, and one ticked row is declined at the question.
it.each([
  [[], true, ['未勾选数据']],
  [[1, 2, 3], true, []],
  [[1], false, []],
])('deletes nothing with %j ticked and the answer %s', async (ids, isConfirmed, toasts) => {
  const { toggle, deleteTicked, remove } = managed(isConfirmed)
  ids.forEach(id => toggle({ id }))
  await deleteTicked()
  expect([remove.mock.calls, toastTexts()]).toEqual([[], toasts])
})
