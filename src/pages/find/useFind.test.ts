/*
 * Checks when the find tab asks for articles: at each show, at a real change of class, and again
 * for a page that failed. The measure is the list of requests that the host has recorded.
 */
import { expect, it, vi } from 'vitest'
import { ALL_CLASSES } from '@/components/lists/ClassTabs/allClasses'
import { envConfig } from '@/utils/envConfig'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useFind } from './useFind'

const asked = () => host.requests.filter(request => request.url.endsWith('coupeList')).map(request => request.data)

async function openTab() {
  const page = mountPage(useFind)
  // Articles and classes come from separate requests, and chooseClass needs the classes to find an
  // id, so both are awaited.
  await vi.waitUntil(() => page.state.status.value === 'loaded' && page.state.classes.value.length)
  return page
}

it('asks once for each change of class, without a session, and keeps the class at the next show', async () => {
  const { state, show } = await openTab()
  for (const index of [ALL_CLASSES, 1, 1])
    state.chooseClass(index)
  show()
  state.chooseClass(ALL_CLASSES)

  await vi.waitUntil(() => state.articles.value.length)
  // The requests are the first show, index 1 with its id 2, the second show still with 2, and the
  // return to all classes. Choosing the class already shown adds none.
  expect(asked()).toEqual(['', 2, 2, ''].map(classifyId => ({ appId: envConfig.wxAppId, pageNum: 1, pageSize: 20, classifyId })))
  expect(state.articles.value).toHaveLength(20)
  expect(host.toasts).toEqual([])
})

it('asks again for a page that failed, and starts from the first page at every show', async () => {
  const { state, show } = await openTab()
  host.intercept = () => envelope({ code: 500 })
  await state.loadMore()
  host.intercept = undefined
  await state.loadMore()
  expect(state.articles.value.length).toBeGreaterThan(20)

  show()
  await vi.waitUntil(() => state.articles.value.length === 20)
  await state.loadMore()
  // Page 2 appears twice in a row because its first attempt failed; the next show goes back to 1.
  expect(asked().map(params => params.pageNum)).toEqual([1, 2, 2, 1, 2])
})
