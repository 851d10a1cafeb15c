import type { PersonFacts } from '@/domain/membership/kin'
import type { PageQuery } from '@/utils/route'
import { beforeEach, expect, it, vi } from 'vitest'
import { GOODS_TYPE } from '@/domain/pay/payment'
import { emitAppEvent } from '@/events'
import { usePaySheet } from '@/features/pay/Payment/usePaySheet'
import { useBuyer } from '@/setting/pages/equityMessageConfirm/useBuyer'
import { keepQueriesOutOfFailures } from '@/utils/route'
import { storage } from '@/utils/storage'
import { WALLET_CHOICE } from '~demo/phone/payment'
import { FATHER, UNCLE } from '~demo/server/data/people'
import { daughter, mother } from '~demo/server/membership/rights/idCards'
import { orders } from '~demo/server/pay/orders'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useRightsPurchase } from './useRightsPurchase'

const address = { province: '浙江省', city: '杭州市', district: '西湖区', area: '青竹新村' }
const uncle: PersonFacts = { realName: '陈建华', relation: '本人', phone: '13800000004', idCard: '990106196202170013', ...address }
const wife: PersonFacts = { realName: mother.realName, relation: '配偶', phone: mother.phone, idCard: mother.idCard, ...address }
const requestsTo = (path: string) => host.requests.filter(({ url }) => url.endsWith(path)).map(({ data }) => data)

async function openProduct(query: PageQuery = {}) {
  const page = mountPage(() => {
    const purchase = useRightsPurchase()
    const sheet = usePaySheet({ orderApi: purchase.order, goodsType: GOODS_TYPE.RIGHTS, successCallBack: purchase.onPaid })
    const showModal = vi.fn(async () => true)
    purchase.paySheet.value = sheet as never
    purchase.dialog.value = { showModal }
    return { ...purchase, sheet, showModal }
  }, query as Record<string, string>)
  await vi.waitUntil(() => page.state.goods.value)
  return page
}

function confirmNotice({ state, show }: Awaited<ReturnType<typeof openProduct>>) {
  state.tick()
  emitAppEvent('agreementConfirmed', { isRead: true, checked: true })
  show()
}

beforeEach(() => {
  signInAs(UNCLE)
  host.pages = [{ route: 'product' }, { route: 'form' }]
  orders.length = 0
})

it('orders once for the person whom the form hands back, never for one left over from another purchase', async () => {
  storage.set('messaegData', wife)
  const product = await openProduct()
  confirmNotice(product)
  await product.state.buy()
  expect(host.navigations.at(-1)).toBe('navigateTo /setting/pages/equityMessageConfirm/equityMessageConfirmPage?userId=&isMine=true')

  const { state: form } = mountPage(useBuyer)
  await vi.waitUntil(() => form.buyer.value)
  form.change(uncle)
  await Promise.all([form.save(), form.save()])
  await form.save()
  expect([requestsTo('addAffection'), host.navigations.at(-1)]).toEqual([[uncle], 'navigateBack 1'])
  product.show()

  const { sheet } = product.state
  host.actionSheetChoice = WALLET_CHOICE.cancel
  await product.state.buy()
  await sheet.confirm()
  expect(orders).toMatchObject([{ payTime: null }])
  expect(host.navigations.at(-1)).toBe('navigateBack 1')

  host.actionSheetChoice = 0
  await product.state.buy()
  await Promise.all([sheet.confirm(), sheet.confirm()])
  await vi.waitUntil(() => toastTexts().at(-1) === '支付成功')
  const { relation, ...order } = uncle
  expect(requestsTo('buyHealthEquity')).toEqual(Array.from({ length: 2 }, () => expect.objectContaining(order)))
  expect(orders.map(({ payTime }) => !!payTime)).toEqual([false, true])
  expect(host.navigations.at(-1)).toBe(`navigateTo /setting/pages/payHealthEquitySuccess/payHealthEquitySuccessPage?idCard=${uncle.idCard}`)
  expect(product.state.hasTicked.value).toBe(false)
})

it('buys for a relative at once, when the notice was read for him and not on another page', async () => {
  signInAs(FATHER)
  const product = await openProduct({ data: JSON.stringify(wife), isAffection: 'true' })
  emitAppEvent('agreementConfirmed', { isRead: true, checked: true })
  await product.state.buy()
  expect(product.state.showModal).toHaveBeenCalledOnce()

  confirmNotice(product)
  storage.set('messaegData', uncle)
  product.show()
  await product.state.buy()
  await product.state.sheet.confirm()
  await vi.waitUntil(() => host.navigations.at(-1)?.endsWith(wife.idCard))
  expect(requestsTo('buyHealthEquity')).toMatchObject([{ realName: wife.realName, idCard: wife.idCard }])
})

it('says what is missing when it was promised a person and got none', async () => {
  const product = await openProduct({ isAffection: 'true' })
  confirmNotice(product)
  await product.state.buy()
  expect([toastTexts(), requestsTo('buyHealthEquity')]).toEqual([['缺少个人信息'], []])
})

it('logs no identity-card number, whatever fails', async () => {
  signInAs(FATHER)
  const logged = (['log', 'info', 'warn', 'error'] as const).map(level => vi.spyOn(console, level).mockReturnValue())
  const person = { ...wife, idCard: daughter.idCard }
  const product = await openProduct({ data: JSON.stringify(person), isAffection: 'true' })
  const { state: form } = mountPage(useBuyer, { messaegData: JSON.stringify(person) })
  keepQueriesOutOfFailures()
  host.navigationFailure = `page "x?idCard=${person.idCard}" is not found`
  host.intercept = ({ url }) => /addAffection|buyHealthEquity/.test(url) ? { errMsg: 'request:fail' } : undefined

  const failure = await form.save().catch(failure => failure)
  confirmNotice(product)
  await product.state.buy()
  await product.state.sheet.confirm()
  host.intercept = undefined
  await product.state.sheet.confirm()
  await vi.waitUntil(() => toastTexts().at(-1) === '跳转失败，请稍后重试')

  expect(host.requests.some(({ data }) => data?.idCard === person.idCard)).toBe(true)
  expect(JSON.stringify([failure, logged.map(({ mock }) => mock.calls)])).not.toContain(person.idCard)
})
