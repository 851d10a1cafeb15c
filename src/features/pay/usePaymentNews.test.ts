import { beforeEach, expect, it, vi } from 'vitest'
import { toastFailure } from '@/api/failure'
import { usePagedList } from '@/hooks/usePagedList'
import { shopApi } from '@/shop/shopApi'
import { FATHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { notePayment } from './recentPayments'
import { usePaymentNews } from './usePaymentNews'

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)

beforeEach(() => {
  vi.useFakeTimers()
  signInAs(FATHER)
})

it('looks for a payment made just now for a minute, less and less often, and only while the page shows', async () => {
  const load = vi.fn()
  const { hide, show } = mountPage(() => usePaymentNews(load))
  await wait(10_000)
  expect(load).not.toHaveBeenCalled()

  hide()
  notePayment(['牛奶'])
  await wait(10_000)
  expect(load).not.toHaveBeenCalled()
  show()
  await wait(5000)
  expect(load).toHaveBeenCalledOnce()
  await wait(600_000)
  expect(load.mock.calls.length).toBeLessThan(8)
})

it('says nothing over a list that he reads, and leaves him his place in it', async () => {
  notePayment(['牛奶'])
  const { state: list } = mountPage(() => {
    const list = usePagedList(page => shopApi.getOrderList({ userId: FATHER, ...page, prodName: '', status: '' }).catch(toastFailure('获取订单失败')), 10)
    usePaymentNews(list.lookAgain)
    return list
  })
  await list.reload()
  const requests = host.requests.length
  let wasLoading = false
  host.intercept = async () => {
    await new Promise(resolve => setTimeout(resolve, 2000))
    wasLoading ||= !!host.loading
  }
  await wait(5500)
  expect([host.requests.length, wasLoading]).toEqual([requests + 1, false])

  // Nor is he told each time that there is no network.
  const asked = host.requests.length
  host.intercept = () => ({ errMsg: 'request:fail' })
  await wait(30_000)
  expect([host.requests.length > asked, list.items.value.length, toastTexts()]).toEqual([true, 10, []])

  host.intercept = undefined
  await list.loadMore()
  const shown = list.items.value.length
  expect(shown).toBeGreaterThan(10)
  await wait(60_000)
  expect(list.items.value).toHaveLength(shown)
})
