import { expect, it, vi } from 'vitest'
import { FATHER, FATHERS_HEALTH_CARD } from '~demo/server/data/cast'
import { HEALTH_CARD, healthCards } from '~demo/server/membership/codes/healthCards'
import { father } from '~demo/server/membership/rights/idCards'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useCardExchange } from './useCardExchange'

const HOME = 'pages/home/index'
const CARD = 'info/pages/healthServiceing/healthServiceing'
const info = { realName: father.realName, phone: father.phone, idCard: father.idCard, province: '浙江省', city: '杭州市', district: '西湖区', area: '文三路128号' }
const exchanges = () => host.requests.filter(({ url }) => url.endsWith('universalservicecard/createOrder'))

function openExchange(code: string, below: string[]) {
  signInAs(FATHER)
  host.pages = [...below, '1', '2', '3', '4', '5'].map(route => ({ route }))
  return mountPage(useCardExchange, { goodsId: String(HEALTH_CARD.id), code, info: JSON.stringify(info) }).state
}

it('exchanges a code once, for the person of the form', async () => {
  const page = openExchange(FATHERS_HEALTH_CARD, [HOME])
  await page.exchange()
  expect([toastTexts(), exchanges()]).toEqual([['请阅读开通须知'], []])

  page.hasReadNotice.value = true
  await Promise.all([page.exchange(), page.exchange()])
  await page.exchange()
  expect(exchanges().map(({ data }) => data)).toEqual([{ goodsId: String(HEALTH_CARD.id), channelName: 'EXCHANGE_CODE', exchangeCode: FATHERS_HEALTH_CARD, extraInfo: info }])
  expect(healthCards.filter(({ userId }) => userId === FATHER)).toHaveLength(1)
  await vi.waitUntil(() => host.navigations.length === 2)
  expect(host.navigations).toEqual(['navigateBack 5', `navigateTo /${CARD}`])
})

it('keeps the code and the tick after a failure, and goes back to the page of the card that the way began on', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const page = openExchange('WRONG', [HOME, CARD])
  page.hasReadNotice.value = true
  await expect(page.exchange()).rejects.toBeDefined()
  expect([toastTexts().at(-1), page.code.value, page.hasReadNotice.value, host.navigations]).toEqual(['兑换码不存在，请核对后再试', 'WRONG', true, []])

  page.code.value = FATHERS_HEALTH_CARD
  await page.exchange()
  vi.runAllTimers()
  expect(host.navigations).toEqual(['navigateBack 5'])
})
