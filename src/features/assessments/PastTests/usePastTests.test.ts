/*
 * Follows `usePastTests` through a refusal, a failed deletion and a successful one, with a list
 * and a dialog held in memory.
 */
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { toastTexts } from '~tests/unit/host'
import { usePastTests } from './usePastTests'

it('deletes a test only when the user agrees, asks again after a failure, and then begins the list anew', async () => {
  let stored = [{ id: 1 }, { id: 2 }]
  // Used up in order: no to the first question, yes and then no for test 1, whose deletion fails,
  // and yes for test 2.
  const answers = [false, true, false, true]
  const showModal = vi.fn(async () => answers.shift()!)
  const remove = vi.fn(async ({ id }: { id: number }) => {
    if (id === 1)
      throw new Error('refused')
    stored = stored.filter(test => test.id !== id)
  })
  const tests = usePastTests({ request: async () => ({ data: { records: stored, pages: 1 } }), remove, question: '删吗？' }, ref({ showModal }))
  // The list loads by itself on creation.
  await vi.waitFor(() => expect(tests.items.value).toHaveLength(2))

  await tests.askToRemove({ id: 2 })
  expect(remove).not.toHaveBeenCalled()
  await tests.askToRemove({ id: 1 })
  // Three questions for two calls: the failure has brought one back.
  expect([tests.items.value.length, toastTexts(), showModal.mock.calls.length]).toEqual([2, [], 3])
  await tests.askToRemove({ id: 2 })
  expect([tests.items.value, toastTexts()]).toEqual([[{ id: 1 }], ['删除成功']])
  expect(showModal).toHaveBeenCalledWith({ content: '删吗？' })
})
