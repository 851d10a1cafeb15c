/*
 * Mounts the goods list against a simulated server. One test lets two answers arrive in the wrong
 * order, the other counts requests and jumps for an organisation with another mall.
 */
import { expect, it, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { storage } from '@/utils/storage'
import { FATHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useGoodsList } from './useGoodsList'

it('keeps the chosen category when the answer for the one before comes late', async () => {
  let release = () => {}
  // Holds back only the answer for the empty category, until `release` is called.
  host.intercept = ({ data }) => data.classifyId === '' ? new Promise<void>(resolve => release = resolve) : undefined
  const props = reactive({ shopType: 1, categoryId: '' as string | number })
  const { state } = mountPage(() => useGoodsList(props))

  props.categoryId = 12
  await vi.waitUntil(() => state.items.value.length)
  release()
  // Gives the late answer time to be handled, or the check would pass too early.
  await new Promise(resolve => setTimeout(resolve))

  expect(state.columns.value.map(column => column.map(goods => goods.prodId))).toEqual([[102, 111, 121], [107, 116, 126]])
})

// Shop 1 jumps without asking for goods, while shop 2 loads its list even here. A jump shows up as
// a dialog.
it.each([[1, 0, 1], [2, 1, 0]])('in shop %d of an organisation with a mall of its own: %d requests, %d jumps', async (shopType, requests, jumps) => {
  signInAs(FATHER)
  storage.set('goodsType', '3')
  mountPage(() => useGoodsList({ shopType, categoryId: '' }))
  await nextTick()

  await vi.waitFor(() => expect([host.requests.length, host.modals.length]).toEqual([requests, jumps]))
})
