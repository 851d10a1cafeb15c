import type { Paged } from '@/api/types'
import { expect, it } from 'vitest'
import { pendingRequest } from '~tests/unit/pending'
import { usePagedList } from './usePagedList'

/** A list with pages of two, whose first page "ab" has come. */
async function openList() {
  const { request, calls } = pendingRequest<Partial<Paged<string>>, { pageNum: number }>()
  const list = usePagedList(request, 2)
  list.reload()
  await calls[0].answer({ records: ['a', 'b'] })
  return {
    ...list,
    calls,
    askedPages: () => calls.map(call => call.params.pageNum),
    shown: () => [list.items.value.join(''), list.status.value, list.moreStatus.value],
  }
}

it.each([
  ['a short page', { records: ['c'] }, 'abc'],
  ['the page count', { records: ['c', 'd'], pages: 2 }, 'abcd'],
  ['an answer without data', null, 'ab'],
])('asks for one page at a time and ends by %s', async (_, answer, rows) => {
  const { loadMore, calls, shown, askedPages } = await openList()
  loadMore()
  loadMore()
  expect(shown()).toEqual(['ab', 'loaded', 'loading'])
  await calls[1].answer(answer)
  loadMore()

  expect(shown()).toEqual([rows, 'loaded', 'ended'])
  expect(askedPages()).toEqual([1, 2])
})

it('goes on after a short page when the answer names more', async () => {
  const { loadMore, calls, shown } = await openList()
  loadMore()
  await calls[1].answer({ records: ['c'], pages: 3 })
  expect(shown()).toEqual(['abc', 'loaded', 'more'])
})

it('asks for a failed page again', async () => {
  const { loadMore, calls, shown, askedPages } = await openList()
  loadMore()
  await calls[1].fail()
  expect(shown()).toEqual(['ab', 'loaded', 'failed'])

  loadMore()
  await calls[2].answer({ records: ['c', 'd'], pages: 3 })
  expect(shown()).toEqual(['abcd', 'loaded', 'more'])
  expect(askedPages()).toEqual([1, 2, 2])
})

it('keeps the rows during a reload, drops the page that was on its way, and goes on from the first', async () => {
  const { loadMore, reload, calls, shown, askedPages } = await openList()
  loadMore()
  reload()
  await calls[1].answer({ records: ['c', 'd'] })
  loadMore()
  expect(shown()[0]).toBe('ab')

  await calls[2].answer({ records: ['x', 'a'] })
  expect(shown()).toEqual(['xa', 'loaded', 'more'])
  loadMore()
  expect(askedPages()).toEqual([1, 2, 1, 2])
})

it('keeps its rows and its place when a reload fails', async () => {
  const { loadMore, reload, calls, shown } = await openList()
  loadMore()
  await calls[1].answer({ records: ['c', 'd'] })
  reload()
  await calls[2].fail()
  loadMore()
  await calls[3].answer({ records: ['e'] })

  expect(calls[3].params.pageNum).toBe(3)
  expect(shown()).toEqual(['abcde', 'loaded', 'ended'])
})

it('shows only what belongs to the latest search', async () => {
  const { restart, clear, calls, shown } = await openList()
  restart()
  restart()
  restart()
  await calls[1].fail()
  expect(shown()).toEqual(['', 'loading', 'ended'])
  await calls[3].answer({ records: ['new'] })
  await calls[2].answer({ records: ['old'] })
  expect(shown()[0]).toBe('new')

  restart()
  clear()
  await calls[4].answer({ records: ['late'] })
  expect(shown()).toEqual(['', 'loaded', 'ended'])
})

it('never skips a first page that failed', async () => {
  const { restart, reload, loadMore, calls, status, askedPages } = await openList()
  restart()
  await calls[1].fail()
  loadMore()
  expect(status.value).toBe('failed')

  reload()
  expect(status.value).toBe('loading')
  expect(askedPages()).toEqual([1, 1, 1])
})

it('looks again for the first page of another search that failed after several of the former', async () => {
  const { restart, loadMore, lookAgain, calls, shown } = await openList()
  loadMore()
  await calls[1].answer({ records: ['c', 'd'] })
  restart()
  await calls[2].fail()
  lookAgain()
  await calls[3].answer({ records: ['e'] })
  expect(shown()).toEqual(['e', 'loaded', 'ended'])
})

it('goes on for a user who reaches the end while the list looks for news', async () => {
  const { lookAgain, loadMore, calls, shown } = await openList()
  lookAgain()
  loadMore()
  loadMore()
  await calls[2].answer({ records: ['c'] })
  await calls[1].answer({ records: ['new', 'a'] })
  expect([calls.length, ...shown()]).toEqual([3, 'abc', 'loaded', 'ended'])
})
