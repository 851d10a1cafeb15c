/*
 * Checks, for each way of closing the popup, which callbacks run, in which order, and how the
 * promise ends.
 */
import { expect, it, vi } from 'vitest'
import { mountPage } from '~tests/unit/page'
import { useBottomPopup } from './useBottomPopup'

// `complete` is heard before the promise settles. After closeModal no callback runs and the
// promise stays pending, so nothing is heard.
it.each([
  ['confirm', ['success', 'complete true', 'resolved true']],
  ['cancel', ['fail', 'complete false', 'rejected false']],
  ['closeModal', []],
] as const)('answers %s with %j', async (action, expected) => {
  vi.useFakeTimers()
  const popup = mountPage(useBottomPopup).state
  const heard: string[] = []
  popup.showModal({ success: () => heard.push('success'), fail: () => heard.push('fail'), complete: answer => heard.push(`complete ${answer}`) })
    .then(answer => heard.push(`resolved ${answer}`), answer => heard.push(`rejected ${answer}`))
  await vi.runAllTimersAsync()
  expect(popup.visible.value).toBe(true)

  popup[action]()
  await vi.runAllTimersAsync()
  expect([popup.visible.value, heard]).toEqual([false, expected])
})
