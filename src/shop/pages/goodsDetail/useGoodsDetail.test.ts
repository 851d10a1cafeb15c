import { expect, it, vi } from 'vitest'
import { readJsonQuery } from '@/utils/route'
import { FATHER, personById } from '~demo/server/data/people'
import { balanceOf, grantPoints } from '~demo/server/points/points'
import { cartOf } from '~demo/server/shop/cart'
import { skus } from '~demo/server/shop/skus'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useGoodsDetail } from './useGoodsDetail'

async function open(query: Record<string, string>) {
  const page = mountPage(useGoodsDetail, query)
  await vi.waitUntil(() => page.state.status.value === 'loaded')
  return page
}

const stockOf = (skuId: number) => skus.find(sku => sku.skuId === skuId)!
const lastQuery = () => new URLSearchParams(host.navigations.at(-1)!.split('?')[1])

it('orders and carts the chosen pieces, never more than are left', async () => {
  signInAs(FATHER)
  const { state, show } = await open({ shopType: '1', goodsId: '105' })
  const [shoes] = state.goods.value!.skuList!
  state.sku.value = shoes
  state.count.value = 3

  const before = cartOf(personById(FATHER)).length
  state.choose()
  await Promise.all([state.addToCart(), state.addToCart()])
  expect(cartOf(personById(FATHER)).slice(before)).toMatchObject([{ skuId: shoes.skuId, count: 3 }])
  expect([toastTexts(), state.isChoosing.value]).toEqual([['加购成功'], false])

  stockOf(shoes.skuId).stocks = 2
  show()
  await vi.waitUntil(() => state.count.value === 2)
  state.buy()
  const query = lastQuery()
  expect(Object.fromEntries(query)).toMatchObject({ shopType: '1', num: '2', totalPrice: '398.00', totalPriceDesc: '￥406.00', freightAmount: '8', skuPoint: '80', setteFrom: '0' })
  expect(readJsonQuery(query.get('settleList')!)).toMatchObject([{ skuId: shoes.skuId, prodCount: 2, price: '￥398.00', skuDesc: ' 深灰 39码' }])

  stockOf(shoes.skuId).stocks = 0
  show()
  await vi.waitUntil(() => !state.offer.value!.isBuyable)
  state.buy()
  expect(host.navigations).toHaveLength(1)
})

it.each([['藏青 41码', '颜色:藏青;尺码:41码'], ['颜色:藏青;尺码:41码', '颜色:藏青;尺码:41码'], ['粉色 41码', '颜色:深灰;尺码:39码']])('opens on the variety and number of a former order: %s', async (variety, properties) => {
  const { state } = await open({ shopType: '1', goodsId: '105', variety, count: '2' })
  expect([state.sku.value!.properties, state.count.value]).toEqual([properties, 2])
})

it('measures the price against the points of this moment', async () => {
  signInAs(FATHER)
  const { state, show } = await open({ shopType: '2', goodsId: '203' })
  await vi.waitUntil(() => state.offer.value!.buttonText === '积分不足')
  grantPoints(personById(FATHER), { type: 33, typeName: '邀请好友注册' }, 2000)
  show()
  await vi.waitUntil(() => state.offer.value!.buttonText === '立即兑换')
  state.buy()
  expect(lastQuery().get('score')).toBe(String(balanceOf(personById(FATHER))))
})

it('lets a guest look, and asks him to sign in for the rest', async () => {
  const { state } = await open({ goodsId: '203', shopType: '2', sharePhone: '13800000001' })
  const actions = [state.choose, state.openChat, state.openCart, state.earnPoints]
  actions.forEach(act => act())
  expect(host.navigations).toEqual(actions.map(() => 'navigateTo /package-login/pages/login/index?formType=1&sharePhone=13800000001&inviteType=1'))
  expect(host.requests).toHaveLength(1)
})

it.each([
  ['true', '商品已失效，即将返回上个页面', ['navigateBack 1']],
  [undefined, '商品已下架', []],
])('with backOnOffline=%s, goods off sale read "%s"', async (backOnOffline, text, navigations) => {
  vi.useFakeTimers()
  host.pages = [{ route: 'landing' }, { route: 'goods' }]
  const { state } = await open({ goodsId: '130', ...backOnOffline && { backOnOffline } })
  expect([state.offSaleText.value, state.offer.value]).toEqual([text, undefined])
  await vi.advanceTimersByTimeAsync(2000)
  expect(host.navigations).toEqual(navigations)
})
