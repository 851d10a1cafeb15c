import type { Ref } from 'vue'
import type { Paged } from '@/api/types'
import type { Modal } from '@/hooks/useModalPromise'
import { usePagedList } from '@/hooks/usePagedList'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { toast } from '@/utils/toast'

const PAGE_SIZE = 10

export interface PastTestsSource<Test> {
  /** An unpaged list is a single page: `{ data: { records, pages: 1 } }`. */
  request: (page: { pageNum: number, pageSize: number }) => Promise<{ data: Partial<Paged<Test>> | null }>
  remove: (test: Test) => Promise<unknown>
  /** What the user is asked before a test goes. */
  question: string
}

export function usePastTests<Test>(source: PastTestsSource<Test>, dialog: Ref<Modal | undefined>) {
  const list = usePagedList<Test>(page => source.request(page), PAGE_SIZE)

  const hasRemoved = (test: Test) => source.remove(test).then(() => true, failure => console.warn('删除失败', failure))

  const { trigger: askToRemove } = useSubmitGuard(async ({ lock, unlock }, test: Test) => {
    lock()
    let isGone
    // After a failure, whose reason the user sees in a toast, the question is still there.
    while (!isGone && await dialog.value?.showModal({ content: source.question }))
      isGone = await hasRemoved(test)
    unlock()
    if (!isGone)
      return
    toast('删除成功', { icon: 'success' })
    await list.reload()
  })

  list.reload()
  return { ...list, askToRemove }
}
