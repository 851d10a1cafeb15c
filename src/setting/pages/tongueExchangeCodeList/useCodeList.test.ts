import { beforeEach, expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useCodeList } from './useCodeList'

beforeEach(() => signInAs(FATHER))

async function redeemFirst(query: Record<string, string>) {
  const { state } = mountPage(useCodeList, query)
  await vi.waitUntil(() => state.codes.value.length)
  const [code] = state.codes.value
  await state.redeem(code)
  return code
}

it.each([
  ['3', '/setting/pages/aiCancerExchange/aiCancerExchange?type=2&goodsId=1301&code='],
  ['5', '/setting/pages/aiCancerExchange/aiCancerExchange?goodsId=1501&code='],
  ['6', '/setting/pages/activateOnlineConsultation/activateOnlineConsultation?pwd='],
])('fills a code of kind %s in where it is exchanged', async (codeType, page) => {
  const { code } = await redeemFirst({ codeType, type: '0' })
  expect(host.navigations).toEqual([`navigateTo ${page}${code}`])
})

it('offers the butler for the code of a package that the app can not exchange', async () => {
  await redeemFirst({ codeType: '1', type: '0' })
  expect([host.modals.length, host.navigations]).toEqual([1, ['navigateTo /setting/pages/majordom/majordom']])
})

it('opens the running consultation service, where the card is not needed any more', async () => {
  host.intercept = ({ url }) => url.endsWith('dhh/checkService') ? envelope({ data: {} }) : url.endsWith('dhh/getService') ? envelope({ data: { url: 'https://service' } }) : undefined
  await redeemFirst({ codeType: '6', type: '0' })
  expect(host.navigations).toEqual([expect.stringContaining('/package-other/pages/h5/h5?link=https')])
})

it('shows an article\'s code for the store, and says when a health card is no longer sold', async () => {
  await redeemFirst({ codeType: '9001', type: '1' })
  expect(host.navigations).toEqual([expect.stringContaining('/setting/pages/quiltyDetail/quiltyDetail?bean=')])

  host.intercept = ({ url }) => url.endsWith('getServiceCardGoods') ? envelope({ data: null }) : undefined
  await redeemFirst({ codeType: '8', type: '0' })
  expect([host.navigations.length, toastTexts()]).toEqual([1, ['兑换码已失效']])
})
