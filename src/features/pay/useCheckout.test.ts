import type { OrderAnswer } from './Payment/usePaySheet'
import type { Purchase } from './useCheckout'
import { beforeEach, expect, it, vi } from 'vitest'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useUserStore } from '@/store/modules/user'
import * as wallet from '~demo/phone/payment'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useCheckout } from './useCheckout'

const ANSWER = { code: 0, data: { orderNo: '1', wxmodel: {}, alipayOrderInfo: 'order' } } as OrderAnswer
const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)

/** A page whose orders take 100 ms, and a wallet that answers only when the test says so. */
function openPage(purchase: Partial<Purchase<OrderAnswer>> = {}) {
  const asked: { pay: () => void, refuse: (failure: object) => void }[] = []
  vi.spyOn(wallet, 'requestPayment').mockImplementation(() => new Promise((pay, refuse) => asked.push({ pay, refuse })))
  const order = vi.fn(() => new Promise<OrderAnswer>(resolve => setTimeout(resolve, 100, ANSWER)))
  const onPaid = vi.fn()
  const { state: { trigger, locked }, hide, show, unload } = mountPage(() => {
    const checkOut = useCheckout()
    return useSubmitGuard(guard => checkOut(guard, { things: ['牛奶'], order, onPaid, ...purchase }))
  })
  async function tap(thenWait = 100) {
    trigger()
    await wait(thenWait)
  }
  return { asked, order, onPaid, locked, tap, hide, show, unload }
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
  asked[1].refuse({ errMsg: 'requestPayment:fail cancel' })
  await wait(0)
  expect([locked.value, toastTexts()]).toEqual([false, ['支付失败']])
})

it.each([
  ['requestPayment:fail [payment支付宝:62008]网络问题引起的错误', ['未收到支付结果，如已支付请先查看订单'], 1],
  ['requestPayment:fail cancel', [], 0],
])('a wallet that never opened may still fail: "%s"', async (errMsg, toasts, questions) => {
  const { asked, tap } = openPage()
  await tap(15_000)
  asked[0].refuse({ errMsg })
  await wait(0)
  expect(toastTexts()).toEqual(toasts)
  await tap()
  expect(host.modals).toHaveLength(questions)
})

it('frightens nobody who has turned to another wallet meanwhile, on whatever page', async () => {
  const first = openPage()
  await first.tap(15_000)
  const second = openPage()
  await second.tap()
  second.asked[0].pay()
  await wait(0)
  first.asked[0].refuse({ errMsg: 'requestPayment:fail timeout' })
  await wait(0)
  expect([second.onPaid.mock.calls.length, toastTexts()]).toEqual([1, []])
})

type Page = ReturnType<typeof openPage>

it.each<[string, (page: Page) => unknown, boolean]>([
  ['that was paid', ({ asked }) => asked[0].pay(), true],
  ['whose wallet has failed', ({ asked }) => asked[0].refuse({ errMsg: 'requestPayment:fail [payment支付宝:62008]网络问题引起的错误' }), true],
  ['whose wallet has not answered', ({ hide, show }) => [hide(), show()], true],
  ['that he has left before the wallet answered', ({ unload }) => unload(), true],
  ['that he has cancelled', ({ asked }) => asked[0].refuse({ errMsg: 'requestPayment:fail [payment微信:-2]' }), false],
])('asks before the user orders once more, for two minutes, what is in an order %s', async (_, end, mayBePaid) => {
  const first = openPage()
  await first.tap()
  end(first)
  await wait(5000)

  host.confirmsModals = false
  const again = openPage({ things: ['茶', '牛奶'] })
  await again.tap()
  expect([again.order.mock.calls.length, host.modals.length]).toEqual(mayBePaid ? [0, 1] : [1, 0])

  const other = openPage({ things: ['茶'] })
  await other.tap()
  await wait(120_000)
  const later = openPage()
  await later.tap()
  expect([other, later].map(({ order }) => order.mock.calls.length)).toEqual([1, 1])
})

it('asks nobody about what another user of the phone has bought, even if he was signed out at the wallet', async () => {
  signInAs(FATHER)
  const first = openPage()
  await first.tap()
  await useUserStore().logout()
  first.unload()

  signInAs(MOTHER)
  const hers = openPage()
  await hers.tap()
  expect([hers.order.mock.calls.length, host.modals]).toEqual([1, []])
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

it.each([[true, 1], [false, 0]])('once the user has gone back, takes an order that is complete (%s), and opens no wallet', async (isFree, taken) => {
  const { asked, onPaid, tap, unload } = openPage({ needsNoPayment: () => isFree })
  await tap(50)
  unload()
  await wait(100)
  expect([asked.length, onPaid.mock.calls.length]).toEqual([0, taken])
})

it('ends quietly when the page has refused the order itself', async () => {
  const { asked, locked, tap } = openPage({ order: async () => undefined })
  await tap()
  expect([asked, locked.value, toastTexts()]).toEqual([[], false, []])
})
