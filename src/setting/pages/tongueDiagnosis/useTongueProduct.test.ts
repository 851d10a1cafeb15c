import { expect, it, vi } from 'vitest'
import { FATHER, MOTHER, UNCLE } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useTongueProduct } from './useTongueProduct'

async function openProduct(person?: number, { query = {}, wantsAnother = true } = {}) {
  if (person)
    signInAs(person)
  const pay = vi.fn()
  const askForAnother = vi.fn(async () => wantsAnother)
  const page = mountPage(() => useTongueProduct({ pay, askForAnother }), query)
  await vi.waitUntil(() => page.state.offerStatus.value !== 'loading')
  return { ...page, pay, askForAnother }
}

it('opens one free order, however often it is tapped', async () => {
  const { state, pay, askForAnother } = await openProduct(FATHER)
  expect(state.offer.value).toMatchObject({ showsFree: true })
  await Promise.all([state.start(), state.start()])
  expect(host.navigations).toEqual([expect.stringMatching(/^redirectTo .*editTongueBaseDetailInfo\?orderNo=KV/)])
  expect([pay.mock.calls, askForAnother.mock.calls]).toEqual([[], []])
})

it('says that the organisation has no free order left', async () => {
  const { state, pay } = await openProduct(UNCLE)
  await state.start()
  expect([toastTexts(), host.navigations, pay.mock.calls]).toEqual([['机构舌诊库存不足！'], [], []])
})

it.each([true, false])('sells another order only when the user wants it: %s', async (wantsAnother) => {
  const { state, pay } = await openProduct(MOTHER, { wantsAnother })
  await state.start()
  expect([state.offer.value!.price, pay.mock.calls.length]).toEqual([9.9, Number(wantsAnother)])
})

it('sells nothing while the offer or the unfinished orders are unknown', async () => {
  host.intercept = ({ url }) => url.includes('getTongueExpCount') || url.includes('hasNoFinishOrder') ? { statusCode: 500 } : undefined
  const { state, pay } = await openProduct(MOTHER)
  await state.start()
  expect([state.offerStatus.value, pay.mock.calls]).toEqual(['failed', []])

  host.intercept = ({ url }) => url.includes('hasNoFinishOrder') ? { statusCode: 500 } : undefined
  await state.loadOffer()
  await expect(state.start()).rejects.toBeDefined()
  expect([toastTexts().at(-1), pay.mock.calls]).toEqual(['获取订单状态失败，请重试', []])
})

it('leads a guest to the login page, with the phone of whoever has shared', async () => {
  const { state } = await openProduct(undefined, { query: { sharePhone: '13800000002' } })
  await state.start()
  state.openRecords()
  expect(host.navigations).toEqual(Array.from({ length: 2 }).fill('navigateTo /package-login/pages/login/index?formType=99&sharePhone=13800000002&inviteType=1'))
})

it('hands on the code that it was opened with, before the user\'s own', async () => {
  const { state } = await openProduct(FATHER, { query: { code: 'GIVEN1' } })
  await state.exchange()
  expect(host.navigations[0]).toContain('&code=GIVEN1')
})
