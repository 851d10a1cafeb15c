/*
 * Checks which picture a shared goods card carries, when making a poster is refused, and when a
 * new poster is wanted. `mount` runs the composable in a page with goods that a case can change
 * and a `draw` that the case supplies, so the case decides how and when a drawing ends. Fake
 * timers take the card cases through the 400 ms pause and the 2500 ms limit.
 */
import type { PosterElement } from '../poster/posterElement'
import { expect, it, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useGoodsSharing } from './useGoodsSharing'

const GOODS = { shopType: 1, goodsId: 102, shopId: 7, name: '高钙奶粉', pic: '/pic.png', price: '￥128.00', listPrice: '零售价:￥158' }

function textsOf(node: PosterElement | string): string[] {
  return typeof node === 'string' ? [node] : [node.content ?? '', ...(node.children ?? []).flatMap(textsOf)].filter(Boolean)
}

function mount(draw: (poster: PosterElement) => Promise<string>) {
  // Copies the goods, so a price set in one case doesn't reach the next. `reactive` lets the
  // composable's watcher see the change.
  const props = reactive({ goods: { ...GOODS } })
  const { state, show } = mountPage(() => useGoodsSharing(props, draw))
  return { goods: props.goods, show, ...state }
}

it('sends the card with the price that is shown, however the drawings end', async () => {
  vi.useFakeTimers()
  const finish: Record<string, (path: string) => void> = {}
  const draw = vi.fn((card: PosterElement) => new Promise<string>(resolve => finish[textsOf(card)[0]] = resolve))
  const { goods, getShareCard } = mount(draw)
  await vi.advanceTimersByTimeAsync(1000)
  for (const price of ['￥256.00', '￥384.00']) {
    goods.price = price
    // Gives the watcher a run for this price. Without the wait both changes would fall into one
    // run, and 256 would never start a card.
    await nextTick()
  }
  const card = getShareCard()
  await vi.advanceTimersByTimeAsync(1000)
  finish['￥384.00']('/tmp/384.png')
  // The outdated drawing ends last and still must not win. `draw` ran for 128 and 384; 256 was
  // replaced within its 400 ms.
  finish['￥128.00']('/tmp/128.png')
  expect(await card).toEqual({ title: '高钙奶粉', path: '/shop/pages/goodsDetail/goodsDetail?shopType=1&goodsId=102', imageUrl: '/tmp/384.png' })
  expect(draw).toHaveBeenCalledTimes(2)
})

it.each([
  ['fails', () => Promise.reject(new Error('绘制超时'))],
  ['takes too long', () => new Promise<string>(() => {})],
])('sends the goods\' own picture when the drawing %s', async (_, draw) => {
  vi.useFakeTimers()
  const { shareMessage } = mount(draw)
  const { imageUrl, promise } = shareMessage()
  await vi.advanceTimersByTimeAsync(2500)
  expect([imageUrl, (await promise)!.imageUrl, host.loading]).toEqual(['/pic.png', '/pic.png', undefined])
})

it('puts the sharer\'s code on the poster, and asks again for one that did not come', async () => {
  signInAs(FATHER)
  host.intercept = ({ url }) => url.includes('getShareQRCode') ? envelope({ data: '' }) : undefined
  const draw = vi.fn(async (_: PosterElement) => '/tmp/poster.png')
  const { makePoster } = mount(draw)
  await expect(makePoster()).rejects.toThrow('获取分享二维码失败')

  host.intercept = undefined
  // Emptied so that the first request below is the repeated one: an empty answer is not kept as
  // the code.
  host.requests = []
  expect(await makePoster()).toBe('/tmp/poster.png')
  expect(decodeURIComponent(host.requests[0].url)).toContain('goodsId=102&sharePhone=13800000001')
  expect(textsOf(draw.mock.lastCall![0])).toEqual(['陈建国', '￥128.00', '零售价:￥158', '高钙奶粉'])
})

it('wants another poster when the price changes or a guest has signed in', async () => {
  const { goods, posterKey, show } = mount(async () => '/tmp/poster.png')
  const keys = [posterKey.value]
  goods.price = '￥256.00'
  await nextTick()
  keys.push(posterKey.value)
  signInAs(FATHER)
  show()
  await nextTick()
  // The key goes 2, 3, 4: the watcher's immediate run, the new price, then the sharer's phone that
  // `show` reads.
  expect(new Set([...keys, posterKey.value]).size).toBe(3)
})
