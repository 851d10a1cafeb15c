import { expect, it, vi } from 'vitest'
import { useAppEvent } from '@/hooks/useAppEvent'
import { shopApi } from '@/shop/shopApi'
import { FATHER } from '~demo/server/data/people'
import { mallOrders } from '~demo/server/shop/mallOrders'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useShopOrder } from './useShopOrder'

it('shows the news of a payment, and has the list below load without an indicator over it', async () => {
  vi.useFakeTimers()
  signInAs(FATHER)
  const order = mallOrders.find(({ userId, status }) => userId === FATHER && status === 1)!
  const loadList = vi.fn(() => shopApi.getOrderList({ userId: FATHER, pageNum: 1, pageSize: 10, prodName: '', status: '' }))
  const { state } = mountPage(() => {
    useAppEvent('refresh-shop-order', loadList)
    return useShopOrder()
  }, { orderNo: order.orderNumber })
  await state.lookForPayment()
  expect(loadList).not.toHaveBeenCalled()

  order.status = 2
  host.intercept = ({ url }) => url.includes('myOrders') ? new Promise(() => {}) : undefined
  await state.lookForPayment()
  expect([state.order.value?.status, loadList.mock.calls.length]).toEqual([2, 1])
  await vi.advanceTimersByTimeAsync(2000)
  expect(host.loading).toBeUndefined()
})
