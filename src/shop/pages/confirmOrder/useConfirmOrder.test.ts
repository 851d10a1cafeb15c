import { expect, it, vi } from 'vitest'
import { emitAppEvent } from '@/events'
import { shopApi } from '@/shop/shopApi'
import { FATHER } from '~demo/server/data/people'
import { deliver, envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useConfirmOrder } from './useConfirmOrder'

const SOAP = { prodId: 216, skuId: 21601, shopId: 1, prodCount: 1, prodName: '艾草手工皂', price: '150.00积分', prodForm: 1 }
const forPoints = { shopType: '2', settleList: JSON.stringify([SOAP]), num: '1', totalPrice: '150', integralPayType: '1', integerExchange: '150' }

async function open(query: Record<string, string>) {
  signInAs(FATHER)
  const { state, show } = mountPage(useConfirmOrder, query)
  const questions: string[] = []
  state.dialog.value = { showModal: async ({ content }) => !!questions.push(content) }
  const open = vi.fn()
  state.paySheet.value = { open } as any
  await vi.waitUntil(() => state.addressStatus.value === 'loaded')
  return { state, show, questions, openSheet: open }
}
const exchanges = () => host.requests.filter(({ url }) => url.endsWith('shopOrder/integralOrder'))

it('spends the points once however often it is tapped, and again only after a failure', async () => {
  const { state, questions } = await open(forPoints)
  host.intercept = ({ url }) => url.endsWith('integralOrder') ? envelope({ code: 500, msg: '网络异常' }) : undefined
  await state.submit().catch(() => {})
  host.intercept = undefined
  await Promise.all([state.submit(), state.submit()])
  await state.submit()

  expect(exchanges()).toHaveLength(2)
  expect(questions).toHaveLength(2)
  expect(host.navigations).toEqual(['redirectTo /shop/pages/goodsPaySuccess/goodsPaySuccess?shopType=2&skuPoint=0&integralPayType=1&prodForm=1'])
})

it('asks before it spends the points again after an exchange whose answer was lost, and shows what is left of them', async () => {
  const { state } = await open(forPoints)
  await vi.waitUntil(() => state.balance.value !== undefined)
  const before = state.balance.value!
  host.intercept = async (request) => {
    if (request.url.endsWith('integralOrder'))
      return deliver(request).then(() => ({ errMsg: 'request:fail timeout' }))
  }
  await state.submit().catch(() => {})
  expect(toastTexts().at(-1)).toBe('未收到兑换结果，请先查看订单')
  await vi.waitUntil(() => state.balance.value === before - 150)

  host.confirmsModals = false
  await state.submit()
  expect([exchanges().length, host.modals.length]).toEqual([1, 1])
})

it('says that no result has come also to whoever has no network', async () => {
  const { state } = await open(forPoints)
  host.intercept = () => ({ errMsg: 'request:fail' })
  await state.submit().catch(() => {})
  await new Promise(resolve => setTimeout(resolve, 50))
  expect(toastTexts().at(-1)).toBe('未收到兑换结果，请先查看订单')
})

it('shows on the pay sheet what the wallet will ask for, and orders the whole amount', async () => {
  const { state, openSheet } = await open({ ...forPoints, freightAmount: '8' })
  await state.submit()
  expect(openSheet).toHaveBeenCalledWith(expect.objectContaining({ total: '8.00', actualTotal: 158, freightAmount: 8, basketIds: [null] }))

  host.intercept = () => envelope({})
  await state.placeOrder(openSheet.mock.lastCall![0])
  expect(host.requests.at(-1)!.data).toMatchObject({ total: 158, orderItems: [{ productTotalAmount: 150 }] })
})

it('keeps no former default address once that may be another', async () => {
  const { state } = await open(forPoints)
  host.intercept = ({ url }) => url.endsWith('address/list') ? { errMsg: 'request:fail' } : undefined
  emitAppEvent('refres-address', '')
  await vi.waitUntil(() => state.addressStatus.value === 'failed')
  expect(state.address.value).toBeUndefined()
})

it('orders nothing without an address, nor from goods that can not be read', async () => {
  const { state, show } = await open(forPoints)
  const first = state.address.value!
  await shopApi.deleteAddress({ addrId: first.addrId!, userId: FATHER })
  show()
  await vi.waitFor(() => expect(state.address.value?.addrId).not.toBe(first.addrId))

  host.intercept = ({ url }) => url.endsWith('address/list') ? envelope({ data: [] }) : undefined
  show()
  await vi.waitUntil(() => !state.address.value)
  await state.submit()
  expect(toastTexts()).toEqual(['请填写收货地址'])

  const broken = await open({ ...forPoints, settleList: '[{"prodId":1' })
  await broken.state.submit()
  expect([broken.state.purchase.value, exchanges()]).toEqual([null, []])
})
