/*
 * Opens dialogs on a mounted page and ends them by button, replacement, unmounting or back key,
 * checking the promise, the callbacks and their order. A button's answer runs callbacks, while the
 * other ways only settle the promise with false.
 */
import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { mountPage } from '~tests/unit/page'
import { useModalPromise } from './useModalPromise'

/**
 * Waits a tick, because `showModal` makes the dialog visible only then. `answer` is returned
 * inside an object: returned by itself, the async function would wait for it, and no button could
 * be tapped before it settled.
 */
async function openDialog() {
  const page = mountPage(useModalPromise)
  const calls: string[] = []
  const answer = page.state.showModal({
    title: '注销账号',
    success: value => calls.push(`success ${value}`),
    fail: () => calls.push('fail'),
    complete: value => calls.push(`complete ${value}`),
  })
  await nextTick()
  expect(page.state.visible.value).toBe(true)
  return { page, modal: page.state, calls, answer }
}
type Dialog = Awaited<ReturnType<typeof openDialog>>

it.each([
  ['confirm', true, ['success true', 'complete true']],
  ['cancel', false, ['fail', 'complete false']],
] as const)('%s answers once, however often it is tapped', async (button, result, expectedCalls) => {
  const { modal, calls, answer } = await openDialog()
  modal[button]()
  // The first tap has already taken the resolver away, so `settle` reports false and no callback
  // runs a second time.
  modal[button]()
  expect([await answer, calls, modal.visible.value]).toEqual([result, expectedCalls, false])
})

// All three end in `dismiss`, which settles without going through `answer`, where the callbacks
// are called.
it.each<[string, (dialog: Dialog) => unknown]>([
  ['replaced', ({ modal }) => modal.showModal()],
  ['unmounted', ({ page }) => page.unload()],
  ['closed by the back key', ({ page }) => page.fire('backPress', { from: 'backbutton' })],
])('a dialog that is %s settles false without a callback', async (_, end) => {
  const dialog = await openDialog()
  end(dialog)
  expect([await dialog.answer, dialog.calls]).toEqual([false, []])
})

it('holds back only the back key, and only while it is open', async () => {
  const { page } = await openDialog()
  // `navigateBack` leaves the dialog open, the first back key closes it and is held back, and the
  // second finds nothing open and passes.
  expect(['navigateBack', 'backbutton', 'backbutton'].flatMap(from => page.fire('backPress', { from }))).toEqual([false, true, false])
})

it('lets a callback open the next dialog, which starts from the defaults', async () => {
  const { state: modal } = mountPage(useModalPromise)
  const completed: string[] = []
  modal.showModal({
    title: '第一步',
    // By now the first dialog is settled and its callbacks are read, so its own `complete` still
    // runs although `options` belong to the second. That one stays unanswered, so "second" is not
    // logged.
    success: () => modal.showModal({ complete: () => completed.push('second') }),
    complete: () => completed.push('first'),
  })
  modal.confirm()
  await nextTick()
  // The title is the default one, since new options are laid over the defaults and not over those
  // of the dialog before.
  expect([completed, modal.visible.value, modal.options.value.title]).toEqual([['first'], true, '温馨提示'])
})
