/*
 * Checks the shop tab for signed-in users and guests: which shop they get, which requests are
 * made, and which pages open.
 */
import { expect, it, vi } from 'vitest'
import { storage } from '@/utils/storage'
import { DAUGHTER, FATHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { shareCard, useShopTab } from './useShopTab'

it.each([
  [FATHER, 1, '健康设备', 3, true],
  [DAUGHTER, 2, '生活日用', 1, false],
])('gives %d shop %d, which an external mall replaces only where money is paid', async (person, shopType, category, cartCount, isReplaced) => {
  signInAs(person)
  const { state, show } = mountPage(useShopTab)
  await vi.waitUntil(() => state.categories.value.length > 1 && state.cartCount.value)
  expect([state.shopType, state.categories.value[1].classifyName, state.cartCount.value]).toEqual([shopType, category, cartCount])
  expect(state.switches.value.isExternalMall).toBe(false)

  // Changed while the tab is open, to prove that a show reads the switches again. For the points
  // shop the same value has no effect.
  storage.set('goodsType', '2')
  show()
  expect(state.switches.value.isExternalMall).toBe(isReplaced)
  // The categories come with the page load, so the second show adds no request.
  expect(host.requests.filter(({ url }) => url.includes('classify/list'))).toHaveLength(1)
})

it('lets a guest look around, but asks for nothing personal and opens nothing personal', async () => {
  const { state } = mountPage(useShopTab)
  await vi.waitUntil(() => state.categories.value.length > 1)
  Object.values(state.open).forEach(open => open())

  // This one request is for the categories. Of the seven taps, the four that need a sign-in do
  // nothing.
  expect(host.requests).toHaveLength(1)
  expect(host.navigations).toEqual([
    'navigateTo /shop/pages/goodsSearch/goodsSearch?shopType=2&style=1',
    'navigateTo /shop/pages/levelInfoMain/levelInfoMain',
    'navigateTo /shop/pages/integralShop/integralShop',
  ])
})

it('names the inviter in the shared link', () => {
  // Without a user the phone is undefined, and is left out of the link.
  expect(shareCard().path).toBe('/pages/shop/index')
  signInAs(FATHER)
  expect(shareCard().path).toBe('/pages/shop/index?invitePhone=13800000001')
})
