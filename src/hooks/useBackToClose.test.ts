/*
 * Fires back presses at a mounted page and reads what its handler returns, where true means the
 * press was used up.
 */
import { expect, it } from 'vitest'
import { ref } from 'vue'
import { mountPage } from '~tests/unit/page'
import { useBackToClose } from './useBackToClose'

it('closes the sheet on the back key, and leaves only on the next', () => {
  const isOpen = ref(true)
  const page = mountPage(() => useBackToClose(() => isOpen.value, () => isOpen.value = false))
  // `navigateBack` is turned down before `isOpen` is asked, so the sheet is still open for the
  // presses below.
  expect(page.fire('backPress', { from: 'navigateBack' })).toEqual([false])
  expect([1, 2].flatMap(() => page.fire('backPress', { from: 'backbutton' }))).toEqual([true, false])
})
