import type { PaySheetProps } from './usePaySheet'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { WALLET_CHOICE, walletRequests } from '~demo/phone/payment'
import { setSystem } from '~demo/phone/profile'
import { FATHER } from '~demo/server/data/people'
import { orders } from '~demo/server/pay/orders'
import { CANCER_SCREENING } from '~demo/server/pay/serviceGoods'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { usePaySheet } from './usePaySheet'

const ORDER = { goodsId: CANCER_SCREENING.id }

function mountSheet(props: Partial<PaySheetProps> = {}) {
  const onPaid = vi.fn()
  const { state: sheet, unload, hide, show } = mountPage(() =>
    usePaySheet({ orderApi: ApiModel.main.payForAiCancer, goodsType: CANCER_SCREENING.goodsType, orderPrice: 199, successCallBack: onPaid, ...props }))
  const choose = (name: string) => sheet.select(sheet.channels.value.find(item => item.payName === name)!)
  return { sheet, onPaid, choose, unload, hide, show }
}

async function openSheet(props?: Partial<PaySheetProps>) {
  const mounted = mountSheet(props)
  await mounted.sheet.open(ORDER)
  return mounted
}

function answer(path: string, body: Parameters<typeof envelope>[0]) {
  host.intercept = ({ url }) => url.includes(path) ? envelope(body) : undefined
}

const orderRequests = () => host.requests.filter(({ url }) => url.includes('payAiTumorOrder')).map(request => request.data)

beforeEach(() => {
  signInAs(FATHER)
  orders.length = 0
})

it.each([['微信', 'WEIXIN_APP', 'wxpay'], ['支付宝', 'ALIPAY_APP', 'alipay']])('pays by %s and hands the page the whole answer', async (name, channelName, provider) => {
  const { sheet, onPaid, choose } = await openSheet()
  choose(name)
  await sheet.confirm()
  expect(sheet.visible.value).toBe(false)

  await vi.waitFor(() => expect(onPaid).toHaveBeenCalledOnce())
  expect(orderRequests()).toEqual([{ ...ORDER, channelName }])
  expect(walletRequests()).toMatchObject([{ provider }])
  expect(orders).toMatchObject([{ payTime: expect.any(String) }])
  expect(onPaid.mock.calls[0][0]).toMatchObject({ code: 0, data: { orderNo: orders[0].orderNo } })
})

describe('one purchase is one order', () => {
  it('drops taps while the order is on its way and while the sheet slides away', async () => {
    const { sheet, onPaid } = await openSheet()
    await Promise.all([sheet.confirm(), sheet.confirm()])
    await sheet.confirm()
    await vi.waitFor(() => expect(onPaid).toHaveBeenCalled())
    expect(orders).toHaveLength(1)
    expect(walletRequests()).toHaveLength(1)
  })

  it('lets nothing change under an order that is on its way', async () => {
    const { sheet, onPaid, choose } = await openSheet()
    const confirmed = sheet.confirm()
    choose('支付宝')
    sheet.close()
    await sheet.open({ goodsId: 2, total: 5 })
    expect([sheet.visible.value, sheet.selected.value, sheet.amount.value]).toEqual([true, 'WEIXIN_APP', 199])
    await confirmed
    await vi.waitFor(() => expect(onPaid).toHaveBeenCalledOnce())
  })

  it('without a sheet, stays locked until the wallet has answered', async () => {
    setSystem('android', { uniPlatform: 'mp-weixin' })
    const { sheet, onPaid } = mountSheet({ isShopPay: true })
    host.intercept = async ({ url }) => {
      if (url.includes('wallet/bill')) {
        await new Promise(resolve => setTimeout(resolve))
        await sheet.open(ORDER)
      }
    }
    await Promise.all([sheet.open(ORDER), sheet.open(ORDER)])

    expect(orderRequests()).toEqual([{ ...ORDER, channelName: 'WEIXIN_XCX', openId: `demo-open-id-${FATHER}` }])
    expect(onPaid).toHaveBeenCalledOnce()
    expect(sheet.visible.value).toBe(false)
  })

  it.each([false, true])('can be used again when the user is back from a silent wallet (without a sheet: %s)', async (isShopPay) => {
    setSystem('android', { uniPlatform: 'mp-weixin' })
    const { sheet, hide, show } = mountSheet({ isShopPay })
    host.intercept = ({ url }) => url.includes('wallet/bill') ? new Promise(() => {}) : undefined
    sheet.open(ORDER).then(sheet.confirm)
    await vi.waitUntil(() => walletRequests().length)
    expect([sheet.visible.value, sheet.busy.value]).toEqual([false, true])

    vi.useFakeTimers()
    hide()
    show()
    await vi.advanceTimersByTimeAsync(1500)
    expect([sheet.busy.value, orders.length]).toEqual([false, 1])
  })

  it('opens no wallet over another page', async () => {
    const { sheet, unload } = await openSheet()
    const confirmed = sheet.confirm()
    unload()
    await confirmed
    expect(walletRequests()).toEqual([])
  })
})

it.each([
  ['is refused', { code: 500, msg: '库存不足' }, '库存不足'],
  ['has no parameters', { data: { orderNo: '1' } }, '支付失败'],
  ['is a bare 1', { data: 1 }, '支付失败'],
  ['is empty', { data: null }, '支付失败'],
])('keeps the sheet for another try when the order %s', async (_, body, text) => {
  const { sheet, onPaid } = await openSheet()
  answer('payAiTumorOrder', body)
  await sheet.confirm()
  expect([...new Set(toastTexts())]).toEqual([text])
  expect(sheet.visible.value).toBe(true)
  expect(walletRequests()).toEqual([])

  host.intercept = undefined
  await sheet.confirm()
  await vi.waitFor(() => expect(onPaid).toHaveBeenCalledOnce())
})

it('leaves the order unpaid and the page untold when the user cancels', async () => {
  const { sheet, onPaid } = await openSheet()
  host.actionSheetChoice = WALLET_CHOICE.cancel
  await sheet.confirm()
  await vi.waitFor(() => expect(toastTexts()).toEqual(['支付失败']))
  expect(orders).toMatchObject([{ payTime: null }])
  expect(onPaid).not.toHaveBeenCalled()
})

it.each([['app', 'huawei'], ['app', 'WEIXIN_XCX'], ['mp-weixin', 'ALIPAY_APP']])('in the %s creates no order for %s, which it can\'t pay', async (uniPlatform, payType) => {
  setSystem('android', { uniPlatform })
  answer('PayWayList', { data: [{ payType: 'WEIXIN_APP', payName: '微信' }, { payType, payName: '其他' }] })
  const { sheet, choose } = await openSheet()
  choose('其他')
  await sheet.confirm()
  expect(orderRequests()).toEqual([])
  expect(toastTexts()).toEqual(['不支持的支付方式'])
})

it('hands the exchange code to the page without an order, and remembers the choice', async () => {
  const exchange = vi.fn()
  const { sheet, choose } = await openSheet({ EXCHANGE_CODE: exchange })
  choose('兑换码')
  await Promise.all([sheet.confirm(), sheet.confirm()])
  expect(exchange).toHaveBeenCalledOnce()
  expect(orderRequests()).toEqual([])

  await sheet.open(ORDER)
  expect(sheet.confirmText.value).toBe('去兑换')
})

it.each([
  ['app', null, ['WEIXIN_APP', 'EXCHANGE_CODE'], 'WEIXIN_APP'],
  ['app', [], [], 'WEIXIN_APP'],
  ['app', [{ payType: 'ALIPAY_APP' }], ['ALIPAY_APP'], 'ALIPAY_APP'],
  ['mp-weixin', null, ['WEIXIN_XCX', 'EXCHANGE_CODE'], 'WEIXIN_XCX'],
])('in the %s the list %j offers %j with %s selected', async (uniPlatform, data, offered, selected) => {
  setSystem('android', { uniPlatform })
  answer('PayWayList', { data })
  const { sheet } = await openSheet()
  expect(sheet.channels.value.map(item => item.id)).toEqual(offered)
  expect(sheet.selected.value).toBe(selected)
})

it.each([['88.50', '88.50'], [0, 199], ['0.00', 199], ['', 199]])('shows for the total %j the amount %j', async (total, amount) => {
  const { sheet } = mountSheet({ goodsType: undefined })
  await sheet.open({ total })
  expect(sheet.amount.value).toBe(amount)
  expect(host.requests).toEqual([])
})
