import { beforeEach, expect, it } from 'vitest'
import { PRINTED_CODES } from '~demo/server/data/cast'
import { FATHER } from '~demo/server/data/people'
import { orders } from '~demo/server/pay/orders'
import { CANCER_SCREENING, TONGUE_DIAGNOSIS } from '~demo/server/pay/serviceGoods'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useExchange } from './useExchange'

beforeEach(() => signInAs(FATHER))

it.each([
  ['a tongue diagnosis', { goodsId: String(TONGUE_DIAGNOSIS.id), type: '2', code: PRINTED_CODES.tongue }, '/health/pages/editTongueBaseDetailInfo/editTongueBaseDetailInfo'],
  ['a screening', { goodsId: String(CANCER_SCREENING.id), code: PRINTED_CODES.screening }, '/setting/pages/agreeLitter/agreeLitter'],
])('opens %s once, however often it is tapped', async (_, query, page) => {
  const { state } = mountPage(useExchange, query)
  state.hasReadNotice.value = true
  await Promise.all([state.exchange(), state.exchange()])
  await state.exchange()
  expect(toastTexts()).toEqual(['兑换成功'])
  expect(host.navigations).toEqual([`redirectTo ${page}?orderNo=${orders.at(-1)!.orderNo}`])
  expect(host.events.map(({ name }) => name)).toEqual(['refresh-shop-order-detail', 'refresh-tongueList', 'refresh-mine-rights-records'])
})

it('asks for a code and for the notice, and takes another code after a refusal', async () => {
  const { state } = mountPage(useExchange, { goodsId: String(CANCER_SCREENING.id) })
  await state.exchange()
  state.code.value = 'WRONG'
  await state.exchange()
  state.hasReadNotice.value = true
  await expect(state.exchange()).rejects.toBeDefined()
  expect(toastTexts()).toEqual(['请输入兑换码', '请阅读开通须知', '兑换码不存在，请核对后再试'])
  state.code.value = PRINTED_CODES.screening
  await state.exchange()
  expect(host.navigations).toHaveLength(1)
})
