import type { Ref } from 'vue'
import type { LoadStatus } from './useLoaded'
import type { Paged } from '@/api/types'
import { ref } from 'vue'
import { isInBackground } from '@/api/background'

/** What follows the last row. */
export type MoreStatus = 'more' | 'loading' | 'failed' | 'ended'

type PageRequest<Item> = (page: { pageNum: number, pageSize: number }) => Promise<{ data: Partial<Paged<Item>> | null }>

/** A row that arrives between two pages pushes the last row of one into the next. */
export const withoutRepeats = <Row extends { id: number }>(rows: Row[]) => [...new Map(rows.map(row => [row.id, row])).values()]

/**
 * A list that comes page by page. `status` is that of the first page, for a `LoadState` while there are
 * no items; `moreStatus` is for the `ListFooter` under them. Nothing here rejects, and a failure keeps what is shown.
 */
export function usePagedList<Item>(request: PageRequest<Item>, pageSize = 20) {
  const items = ref([]) as Ref<Item[]>
  /** Undefined until the back end has counted. */
  const total = ref<number>()
  const status = ref<LoadStatus>('loading')
  const moreStatus = ref<MoreStatus>('ended')
  let loadedPages = 0
  /** The one call whose answer still counts. */
  let awaited: symbol | undefined
  /** The latest call that only looked for news. */
  let look: symbol | undefined

  async function loadPage(pageNum: number) {
    const call = awaited = Symbol('page')
    const isUnasked = isInBackground()
    try {
      const { data } = await request({ pageNum, pageSize })
      if (call !== awaited)
        return
      const records = data?.records ?? []
      items.value = pageNum === 1 ? records : [...items.value, ...records]
      total.value = data?.total ?? items.value.length
      loadedPages = pageNum
      status.value = 'loaded'
      // A page may be short of rows that were deleted or filtered out.
      const isLast = data?.pages ? pageNum >= data.pages : records.length < pageSize
      moreStatus.value = isLast ? 'ended' : 'more'
    }
    catch (failure) {
      console.warn('加载失败', failure)
      if (call !== awaited)
        return
      if (pageNum === 1 && !(isUnasked && status.value === 'loaded'))
        status.value = 'failed'
      if (moreStatus.value === 'loading')
        moreStatus.value = 'failed'
    }
    awaited = undefined
  }

  /** For a show or a pull-down: the rows stay until the first page replaces them. */
  function reload() {
    if (status.value === 'failed' && !isInBackground())
      status.value = 'loading'
    return loadPage(1)
  }

  /** For news that the user has not asked for: once he has gone past the first page, he would lose his place. */
  function lookAgain() {
    if (awaited || loadedPages > 1)
      return
    const answer = reload()
    look = awaited
    return answer
  }

  /** Empties the list without a request, as for a search box that was cleared. */
  function clear() {
    awaited = undefined
    loadedPages = 0
    items.value = []
    total.value = 0
    status.value = 'loaded'
    moreStatus.value = 'ended'
  }

  /** For another search text or category: the old rows go at once. */
  function restart() {
    clear()
    total.value = undefined
    status.value = 'loading'
    return loadPage(1)
  }

  /** For rows that may have changed, or another search text: the old ones stay until the answer, so that the list does not flicker at every key, and go when none comes. */
  async function renew() {
    if (!items.value.length)
      return restart()
    await reload()
    if (status.value === 'failed') {
      clear()
      total.value = undefined
      status.value = 'failed'
    }
  }

  /** Asks for the next page, or again for the one that failed. */
  async function loadMore() {
    // News gives way: a list whose end he has reached asks only once.
    if ((awaited && awaited !== look) || moreStatus.value === 'ended')
      return
    moreStatus.value = 'loading'
    await loadPage(loadedPages + 1)
  }

  return { items, total, status, moreStatus, reload, lookAgain, renew, restart, clear, loadMore }
}
