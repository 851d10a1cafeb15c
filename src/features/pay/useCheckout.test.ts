import type { OrderAnswer } from './Payment/usePaySheet'
import type { Purchase } from './useCheckout'
import { beforeEach, expect, it, vi } from 'vitest'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import * as wallet from '~demo/phone/payment'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useCheckout } from './useCheckout'

const ANSWER = { code: 0, data: { orderNo: '1', wxmodel: {}, alipayOrderInfo: 'order' } } as OrderAnswer
const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)

/** A page whose orders take 100 ms, and a wallet that answers only when the test says so. */
function openPage(purchase: Partial<Purchase<OrderAnswer>> = {}) {
  const asked: { pay: () => void, refuse: (failure: object) => void }[] = []
  vi.spyOn(wallet, 'requestPayment').mockImplementation(() => new Promise((pay, refuse) => asked.push({ pay, refuse })))
  const order = vi.fn(() => new Promise<OrderAnswer>(resolve => setTimeout(resolve, 100, ANSWER)))
  const onPaid = vi.fn()
  const { state: { trigger, locked }, hide, show } = mountPage(() => {
    const checkOut = useCheckout()
    return useSubmitGuard(guard => checkOut(guard, { order, onPaid, ...purchase }))
  })
  async function tap(thenWait = 100) {
    trigger()
    await wait(thenWait)
  }
  return { asked, order, onPaid, locked, tap, hide, show }
}

beforeEach(() => void vi.useFakeTimers())

it.each(['WEIXIN_APP', 'ALIPAY_APP'] as const)('%s: frees the button when the user is back without an answer, and not before', async (channel) => {
  const { order, onPaid, locked, tap, hide, show } = openPage({ channel })
  await tap(0)
  await tap()
  await tap()
  hide()
  await wait(600_000)
  show()
  await tap(1000)
  expect(order.mock.calls).toEqual([[{ channelName: channel }]])

  await wait(500)
  expect([locked.value, onPaid.mock.calls, toastTexts()]).toEqual([false, [], ['未收到支付结果，如已支付请先查看订单']])
})

it('frees the button when the wallet never opens, and at once when it says no', async () => {
  const { asked, locked, tap } = openPage()
  await tap(10_100)
  expect(locked.value).toBe(false)

  await tap()
  asked[1].refuse({ errMsg: 'requestPayment:fail' })
  await wait(0)
  expect([locked.value, toastTexts()]).toEqual([false, ['支付失败']])
})

it('asks before the same is paid once more in two minutes', async () => {
  // The tests before this one have paid too.
  await wait(3_600_000)
  const { asked, order, tap } = openPage()
  await tap()
  asked[0].pay()
  await wait(5000)

  host.confirmsModals = false
  await tap()
  expect([order.mock.calls.length, host.modals]).toMatchObject([1, [{ confirmText: '再次下单' }]])
  host.confirmsModals = true
  await tap()
  expect([order.mock.calls.length, asked.length]).toEqual([2, 2])
})

it('takes a late payment, and opens no wallet for the order that the user has begun meanwhile', async () => {
  const { asked, onPaid, locked, tap, hide, show } = openPage()
  await tap()
  hide()
  show()
  await wait(1500)
  await tap(50)
  asked[0].pay()
  await wait(1000)
  expect([asked.length, onPaid.mock.calls, locked.value]).toEqual([1, [[ANSWER]], true])
})

it.each([false, true])('after a payment (none needed: %s) stays locked while the page leaves, even if its next step breaks', async (isFree) => {
  const { asked, order, onPaid, locked, tap } = openPage({ needsNoPayment: () => isFree })
  onPaid.mockRejectedValue(new Error('broken'))
  await tap()
  expect(asked).toHaveLength(isFree ? 0 : 1)
  asked[0]?.pay()
  await wait(2000)
  await tap(1000)
  expect([order.mock.calls.length, onPaid.mock.calls.length, locked.value, toastTexts()]).toEqual([1, 1, false, []])
})

it('ends quietly when the page has refused the order itself', async () => {
  const { asked, locked, tap } = openPage({ order: async () => undefined })
  await tap()
  expect([asked, locked.value, toastTexts()]).toEqual([[], false, []])
})
