import { expect, it, vi } from 'vitest'
import { notePayment } from '@/features/pay/recentPayments'
import { shopApi } from '@/shop/shopApi'
import { readJsonQuery } from '@/utils/route'
import { FATHER, personById } from '~demo/server/data/people'
import { cartOf, emptyCart } from '~demo/server/shop/cart'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useShopCart } from './useShopCart'

async function open() {
  signInAs(FATHER)
  const page = mountPage(useShopCart)
  await vi.waitUntil(() => page.state.status.value === 'loaded')
  return page
}

const stored = () => cartOf(personById(FATHER)).map(({ count, checked }) => [count, checked])
const shown = (state: Awaited<ReturnType<typeof open>>['state']) => state.lines.value.map(({ prodCount, checked }) => [prodCount, checked])

it('keeps every tap, however late and out of order the back end answers', async () => {
  const { state, show } = await open()
  const [milk, , oats] = state.lines.value
  let delay = 60
  host.intercept = () => new Promise(resolve => setTimeout(resolve, delay = Math.max(0, delay - 10)))

  show()
  const taps = [2, 3, 4].map(count => state.changeCount(milk, count))
  const ticked = state.tick(oats)
  await new Promise(resolve => setTimeout(resolve, 20))
  taps.push(state.changeCount(state.lines.value[0], 5))
  await Promise.all([...taps, ticked])

  expect(stored()).toEqual([[5, 1], [1, 1], [1, 1]])
  await vi.waitUntil(() => shown(state)[0][0] === 5)
  expect(shown(state)).toEqual(stored())
})

it('settles what is ticked on the screen, also after a failed tick', async () => {
  const { state } = await open()
  host.intercept = ({ url }) => url.includes('operate') ? envelope({ code: 500, msg: '网络异常' }) : undefined
  await expect(state.tick(state.lines.value[2])).rejects.toBeDefined()
  await state.tick(state.lines.value[1])
  expect(state.totals.value).toMatchObject({ lines: 2, cash: 167.9, freight: 8 })

  state.settle()
  const query = new URLSearchParams(host.navigations[0].split('?')[1])
  expect(Object.fromEntries(query)).toMatchObject({ num: '2', totalPrice: '167.9', totalPriceDesc: '￥175.90', freightAmount: '8', setteFrom: '1', integralPayType: '1' })
  expect(readJsonQuery(query.get('settleList')!)).toMatchObject([{ prodId: 102, price: '￥128.00', basketId: 1 }, { prodId: 108, price: '￥39.90' }])
})

it('buys the variety and number that he has just changed to, and nothing when that is refused', async () => {
  const { state } = await open()
  const [milk] = state.lines.value
  const { data: goods } = await shopApi.getGoodsDetail({ prodId: milk.prodId })
  const other = goods!.skuList!.find(sku => sku.skuId !== milk.skuId && sku.stocks > 1)!
  let isRefused = false
  host.intercept = async ({ url }) => {
    await new Promise(resolve => setTimeout(resolve, 30))
    if (isRefused && url.includes('operate'))
      return envelope({ code: 500, msg: '该规格库存不足' })
  }

  const changed = state.changeSku(milk, goods!, other, 2)
  await Promise.all([state.settle(), state.settle()])
  expect(host.navigations).toHaveLength(1)
  const query = new URLSearchParams(host.navigations[0].split('?')[1])
  expect(readJsonQuery(query.get('settleList')!)).toMatchObject([{ skuId: other.skuId, prodCount: 2 }])
  expect(Number(query.get('totalPrice'))).toBe(other.price * 2)
  // A tap on "+" right after it must not bring the former variety back.
  await Promise.all([changed, state.changeCount(state.lines.value[0], 3)])
  expect(cartOf(personById(FATHER))[0]).toMatchObject({ skuId: other.skuId, count: 3 })

  isRefused = true
  const refused = state.changeSku(state.lines.value[0], goods!, milk.sku, 1)
  await state.settle()
  await expect(refused).rejects.toBeDefined()
  expect(host.navigations).toHaveLength(1)
})

it('drops what has been paid for once the back end knows, and leaves every other line as it is', async () => {
  vi.useFakeTimers()
  notePayment(['article 102'])
  const { state } = await open()
  const [milk, , oats] = state.lines.value
  host.intercept = ({ url }) => url.includes('operate') ? envelope({ code: 500, msg: '网络异常' }) : undefined
  await expect(state.tick(oats)).rejects.toBeDefined()
  const others = state.lines.value.slice(1).map(line => ({ ...line }))
  emptyCart(personById(FATHER), [milk.basketId])
  await vi.advanceTimersByTimeAsync(4000)
  expect(state.lines.value).toEqual(others)
})

it('asks before it deletes what was marked for that, also what is sold out, and leaves alone what is to be bought', async () => {
  const { state } = await open()
  const questions: unknown[] = []
  const answers = [false, true]
  state.dialog.value = { showModal: async options => !!questions.push(options) && answers.shift()! }
  const [milk, , oats] = state.lines.value

  state.switchMode()
  expect(state.ticks.value).toEqual({ count: 0, isAll: false })
  await state.removeMarked()
  await state.tick(oats)
  await state.removeMarked()
  expect([toastTexts(), questions.length, stored().length]).toEqual([['请勾选商品'], 1, 3])
  await Promise.all([state.removeMarked(), state.removeMarked()])
  expect([toastTexts().at(-1), questions.length, stored()]).toEqual(['删除成功', 2, [[1, 1], [1, 1]]])

  await state.tickAll()
  expect(state.ticks.value).toEqual({ count: 2, isAll: true })
  state.switchMode()
  expect([state.isTicked(milk), state.totals.value.lines]).toEqual([true, 1])
  state.switchMode()
  expect(state.ticks.value.count).toBe(0)
})

it('shows no line of the former search while another one fails', async () => {
  const { state } = await open()
  host.intercept = () => envelope({ code: 500, msg: '网络异常' })
  await state.search('茶')
  await vi.waitUntil(() => !state.lines.value.length)
  expect(state.status.value).toBe('failed')

  host.intercept = undefined
  await state.load()
  expect(state.status.value).toBe('loaded')
  await state.search('燕麦')
  expect(state.lines.value).toMatchObject([{ prodId: 108 }])
})
