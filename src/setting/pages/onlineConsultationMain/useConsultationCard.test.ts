import { beforeEach, expect, it, vi } from 'vitest'
import { SERVICE_CODE } from '@/domain/membership/codes'
import { emitAppEvent } from '@/events'
import { MOTHER, personById } from '~demo/server/data/people'
import { grantCode } from '~demo/server/membership/codes/codes'
import { orders } from '~demo/server/pay/orders'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useConsultationCard } from './useConsultationCard'

beforeEach(() => signInAs(MOTHER))

async function open(query = {}) {
  const { state, show } = mountPage(useConsultationCard, query)
  const showModal = vi.fn(async () => true)
  state.dialog.value = { showModal }
  await vi.waitUntil(() => state.goods.value)
  return { ...state, show, showModal }
}

it('sells one card, and no second one before that is activated', async () => {
  const { buy, showModal } = await open()
  const before = orders.length
  await Promise.all([buy(), buy()])
  expect(orders).toHaveLength(before + 1)
  expect(host.navigations).toEqual([`navigateTo /setting/pages/buyOnlineConsultationSuccess/buyOnlineConsultationSuccess?orderNo=${orders.at(-1)!.orderNo}`])

  await (await open()).buy()
  expect(showModal).not.toHaveBeenCalled()
  expect(orders).toHaveLength(before + 1)
})

it.each([
  ['no way to pay', 'getServiceGoodsPayWayList', { data: [{ payType: 'EXCHANGE_CODE' }] }, '机构暂无开启任何支付方式'],
  ['no card in stock', 'getOneCardSolutionCode', { data: 0 }, '库存不足'],
  // Not "no way to pay": that isn't known.
  ['an unknown way to pay', 'getServiceGoodsPayWayList', { code: 500, msg: '网络异常' }, '网络异常'],
])('orders nothing with %s', async (_, path, answer, text) => {
  host.intercept = ({ url }) => url.includes(path) ? envelope(answer) : undefined
  const { buy } = await open()
  const before = orders.length
  await buy()
  expect([orders.length, [...new Set(toastTexts())]]).toEqual([before, [text]])
})

it('redeems the code that the page was opened with until that is used, and then the one that the user has by now', async () => {
  const { redeem, show } = await open({ code: 'ABCDEFGHJKLM' })
  const offered = async () => {
    show()
    await redeem()
    return host.navigations.at(-1)!.split('pwd=')[1]
  }
  expect(await offered()).toBe('ABCDEFGHJKLM')
  emitAppEvent('refresh-mine-rights-records')
  expect(await offered()).toBe('')
  const { code } = grantCode(personById(MOTHER), SERVICE_CODE.CONSULTATION_CARD)
  expect(await offered()).toBe(code)
})

it('opens the activation once, and not when the user has gone before his code was found', async () => {
  const { redeem } = await open()
  await Promise.all([redeem(), redeem()])
  expect(host.navigations).toHaveLength(1)

  const left = mountPage(useConsultationCard)
  const redeeming = left.state.redeem()
  left.unload()
  await redeeming
  expect(host.navigations).toHaveLength(1)
})
