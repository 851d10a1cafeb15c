/*
 * Checks which orders `useTongueOrders` lists and when it asks for them again, by counting the
 * requests that `host` has recorded.
 */
import { expect, it, vi } from 'vitest'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useTongueOrders } from './useTongueOrders'

const listRequests = () => host.requests.filter(({ url }) => url.includes('tongue/order/orderList')).length

it('goes on after a page that held the order left out', async () => {
  signInAs(FATHER)
  const { state } = mountPage(() => useTongueOrders({ status: 5, without: 12 }))
  // The first page is full with ten orders, and nine remain once order 12 is left out. The list
  // must not take those nine for the last page.
  await vi.waitUntil(() => state.orders.value.length === 9)
  await state.loadMore()
  expect(state.orders.value.map(({ id }) => id)).toEqual([11, 10, 9, 8, 7, 6, 5, 4, 3, 2, 1])
  expect(state.moreStatus.value).toBe('ended')
})

it('loads anew when the user comes back from an unfinished order only', async () => {
  signInAs(MOTHER)
  const { state, show } = mountPage(() => useTongueOrders({}))
  await vi.waitUntil(() => state.orders.value.length)
  const open = (status: number) => {
    state.noteOpened(state.orders.value.find(order => order.status === status)!)
    show()
    return listRequests()
  }
  // The counts are running totals: coming back from the finished order leaves the first request
  // alone, and the unfinished one adds a second.
  expect([open(5), open(3)]).toEqual([1, 2])
})
