/*
 * Drives the shop through the app's own API clients and a simulated wallet, and compares the
 * answers with the demo's state. Most tests read stock, balance or cart first, act, and then check
 * the difference, so they don't depend on the starting figures. What the shop's people do, such as
 * shipping or approving, goes through the demo routes. Each test starts signed in as the father,
 * and those that change user switch for themselves.
 */
import type { MallOrder } from '@/domain/shop/order'
import { beforeEach, describe, expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { createRequestClient } from '@/api/request'
import { CODE_STATE, SERVICE_CODE } from '@/domain/membership/codes'
import { shopApi } from '@/shop/shopApi'
import { requestPayment } from '~demo/phone/payment'
import { host, toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { FATHER, MOTHER, personById, UNCLE } from '../data/people'
import { codesOf, exchangeCode } from '../membership/codes/codes'
import { reachedBy } from '../membership/membership'
import { balanceOf, grantPoints, pointsEarnedBy } from '../points/points'
import { skuById } from './cart'

const father = personById(FATHER)
/**
 * Numbers below 20000 belong to the money shop and those above to the points shop; request relies
 * on this for its orderType.
 */
const [MILK, OATS, CALCIUM, SCREENING, EGGS, SOAP, RADIO, TONGUE] = [10201, 10801, 11601, 12901, 20201, 21601, 20301, 22301]

interface Choice { skuId: number, count?: number, basketId?: number }

/** As the confirmation page sends it. */
function request(total: number, ...choices: Choice[]) {
  // The sum is given by each test, freight included, so that a wrong one can be sent on purpose.
  // quoteFor compares it with its own and doesn't read the freightAmount of 0 below.
  return {
    userId: FATHER,
    total,
    actualTotal: total,
    orderType: choices[0].skuId < 20000 ? 1 : 2,
    productNums: 1,
    addrId: 2,
    orderItems: choices.map(({ skuId, count = 1 }) => ({ shopId: 1, prodId: Math.floor(skuId / 100), skuId, prodCount: count, productTotalAmount: total })),
    channelName: 'ALIPAY_APP' as const,
    basketIds: choices.map(({ basketId = null }) => basketId),
    freightAmount: 0,
  }
}

/**
 * The wallet learns nothing but the order number; the amount it shows comes from the order placed
 * before.
 */
const pay = (orderNo: string) => requestPayment({ provider: 'alipay', orderInfo: `out_trade_no=${orderNo}` } as any)

/**
 * Places and pays, so the order that comes back is already completed.
 */
async function buy(total: number, ...choices: Choice[]) {
  const { orderNo } = (await shopApi.newPayShopGoods(request(total, ...choices))).data
  await pay(orderNo)
  return orderNo
}

const detail = async (orderNumber: string): Promise<MallOrder> => (await shopApi.getShopOrderDetail({ orderNumber })).data
const pieces = async () => (await ApiModel.main.getShopCartNum()).data
/**
 * These routes have no method in the app's API, so they are posted to directly.
 */
const seller = (event: string, values: object = {}) => createRequestClient().post(`demo/${event}`, values)
/**
 * An empty status asks for orders in every state.
 */
const ordersOf = async (userId: number, status = '') => (await shopApi.getOrderList({ userId, pageNum: 1, pageSize: 100, prodName: '', status })).data.records

beforeEach(() => signInAs(FATHER))

describe('an order', () => {
  it('changes stock and cart only when the wallet has paid, and names the goods apart from the freight', async () => {
    const [stock, inCart] = [skuById(OATS).stocks, await pieces()]
    // 128 for the milk, 2 * 39.90 for the oats and 8 of freight make 215.80; without the freight
    // it is the 207.80 expected below.
    const { orderNo } = (await shopApi.newPayShopGoods(request(215.8, { skuId: MILK, basketId: 1 }, { skuId: OATS, count: 2, basketId: 2 }))).data
    expect(await detail(orderNo)).toMatchObject({ status: 1, total: 207.8, actualTotal: 207.8, freightAmount: 8, orderItemDtos: [{ productTotalAmount: 128 }, { productTotalAmount: 79.8 }] })
    expect([skuById(OATS).stocks, await pieces()]).toEqual([stock, inCart])

    await pay(orderNo)
    expect(host.actionSheets.at(-1)!.title).toContain('￥215.80')
    expect(await detail(orderNo)).toMatchObject({ status: 2, payType: 'ALIPAY_APP' })
    // Two pieces of oats leave the stock, and both basket entries leave the cart.
    expect([skuById(OATS).stocks, await pieces()]).toEqual([stock - 2, inCart - 2])
    // An order that has been paid can't be paid a second time.
    await expect(pay(orderNo)).rejects.toBeDefined()
  })

  it('is refused when its sum, its goods or its address are not what the shop knows', async () => {
    // Apart from its one fault each request is right, so that it reaches the check it is meant
    // for: 7900 is the true price of 100 pieces, and only then can the stock be what refuses it.
    const cases: [string, object][] = [
      ['商品价格有变化，请返回重新确认', request(78.99, { skuId: CALCIUM })],
      ['商品价格有变化，请返回重新确认', request(Number.NaN, { skuId: CALCIUM })],
      ['商品库存不足', request(7900, { skuId: CALCIUM, count: 100 })],
      ['商品数量有误', request(-79, { skuId: CALCIUM, count: -1 })],
      ['商品数量有误', request(398, { skuId: SCREENING, count: 2 })],
      ['商品已下架', request(39, { skuId: 13001 })],
      ['积分不足', request(1508, { skuId: RADIO })],
      ['收货地址不存在', { ...request(79, { skuId: CALCIUM }), addrId: 4 }],
      ['无权查看该用户的数据', { ...request(79, { skuId: CALCIUM }), userId: MOTHER }],
    ]
    const before = await ordersOf(FATHER)
    // One after another, because each looks at the latest toast.
    for (const [text, order] of cases) {
      await expect(shopApi.newPayShopGoods(order as any), text).rejects.toBeDefined()
      expect(toastTexts().at(-1)).toBe(text)
    }
    // A refused request must leave no draft behind.
    expect(await ordersOf(FATHER)).toEqual(before)
  })

  it('made twice is two orders, of which only the one that can still be delivered can be paid', async () => {
    const order = request(10 * 79, { skuId: CALCIUM, count: 10 })
    // Placing takes nothing from the stock, so both orders of ten are accepted.
    const [first, second] = [await shopApi.newPayShopGoods(order), await shopApi.newPayShopGoods(order)].map(answer => answer.data.orderNo)
    // Enough for one order of ten but not for two: paying the first leaves 5, and the second is
    // then refused and stays unpaid.
    skuById(CALCIUM).stocks = 15
    await pay(first)
    await expect(pay(second)).rejects.toMatchObject({ errMsg: expect.stringContaining('商品库存不足') })
    expect([first === second, skuById(CALCIUM).stocks, (await detail(second)).status]).toEqual([false, 5, 1])
  })

  it('is shown and changed for nobody but its owner', async () => {
    // Status 2 is paid and not yet shipped.
    const [order] = await ordersOf(FATHER, '2')
    signInAs(MOTHER)
    const { orderNumber } = order
    // Kept as functions, so that each call starts only when its own rejection is awaited.
    for (const call of [
      () => shopApi.getShopOrderDetail({ orderNumber }),
      () => shopApi.confirmOrder({ orderNumber }),
      () => shopApi.refundApply({ orderNumber, orderItemId: order.orderItems[0].orderItemId, refundAmount: order.total, applyType: 1, goodsNum: 1 }),
      () => ordersOf(FATHER),
      () => shopApi.getAddressList({ userId: FATHER }),
      () => shopApi.deleteAddress({ addrId: 2, userId: MOTHER }),
    ])
      await expect(call()).rejects.toBeDefined()
    // This call isn't refused, but basket entry 1 is the father's and must still be in his cart,
    // as the count of 3 shows.
    await shopApi.deleteShopCartData([1])
    signInAs(FATHER)
    expect([(await detail(orderNumber)).status, await pieces()]).toEqual([2, 3])
  })
})

describe('points', () => {
  it('are spent at once where no freight is due, and else with the payment', async () => {
    const before = balanceOf(father)
    // The soap has neither a price in yuan nor freight, so the wallet route turns it away.
    await expect(shopApi.newPayShopGoods(request(150, { skuId: SOAP }))).rejects.toBeDefined()
    await shopApi.buyForIntegralGoods(request(150, { skuId: SOAP }) as any)
    expect(balanceOf(father)).toBe(before - 150)
    expect((await ApiModel.main.getLastIntegral()).data).toBeNull()

    // The balance alone doesn't reach 1500. Granting exactly the radio's price makes grant and
    // purchase cancel out, so the last line still expects only the soap's 150 to be gone.
    grantPoints(father, { type: 33, typeName: '邀请好友注册' }, 1500)
    // Refused for its 8 yuan of freight, not for lack of points.
    await expect(shopApi.buyForIntegralGoods(request(1508, { skuId: RADIO }) as any)).rejects.toBeDefined()
    const orderNo = await buy(1508, { skuId: RADIO })
    expect(host.actionSheets.at(-1)!.title).toContain('￥8.00')
    expect(await detail(orderNo)).toMatchObject({ status: 2, total: 1500, actualTotal: 1500, freightAmount: 8 })
    expect(balanceOf(father)).toBe(before - 150)
  })

  it('come back with a refund, which takes the reward away and earns no level', async () => {
    // Points earned are read apart from the balance: points given back must raise the balance
    // again without counting as earned.
    const [balance, earned, stock] = [balanceOf(father), pointsEarnedBy(father), skuById(EGGS).stocks]
    const orderNumber = await buy(19.8, { skuId: EGGS, count: 2 })
    // Each piece costs 9.90 yuan and 300 points.
    expect(await detail(orderNumber)).toMatchObject({ total: 19.8, integral: 600 })
    expect([balanceOf(father), skuById(EGGS).stocks]).toEqual([balance - 600, stock - 2])

    const { orderItemId } = (await detail(orderNumber)).orderItemDtos[0]
    const application = { orderNumber, orderItemId, refundAmount: '19.80', applyType: 1, goodsNum: 2 }
    // A hundred times the sum paid is refused, while the same sum written as text, '19.80', is
    // accepted.
    await expect(shopApi.refundApply({ ...application, refundAmount: '1980' })).rejects.toBeDefined()
    await shopApi.refundApply(application)
    // The refund can't be paid out before the application has been reviewed.
    await expect(seller('refundOrder', { orderNumber })).rejects.toBeDefined()
    await seller('reviewRefund', { orderNumber, isApproved: true })
    await seller('refundOrder', { orderNumber })
    expect(await detail(orderNumber)).toMatchObject({ status: 8, refundSts: 7 })
    expect([balanceOf(father), pointsEarnedBy(father), skuById(EGGS).stocks]).toEqual([balance, earned, stock])
  })
})

it('ships, traces, takes back and refunds what was bought for money', async () => {
  const YUAN = 3
  const [balance, stock, spent] = [balanceOf(father), skuById(OATS).stocks, reachedBy(father, YUAN)]
  const orderNumber = await buy(47.9, { skuId: OATS })
  // 39.90 and 8 of freight make 47.90, of which the whole yuan count towards the level.
  expect(reachedBy(father, YUAN)).toBe(spent + 47)
  // Receipt can't be confirmed before the parcel has been sent.
  await expect(shopApi.confirmOrder({ orderNumber })).rejects.toBeDefined()
  // Without a number the newest paid order is taken, which is the one just bought.
  await seller('shipOrder')
  const { dvyFlowId, orderItemDtos: [{ orderItemId }] } = await detail(orderNumber)
  expect((await shopApi.queryExpressInfo({ expressNo: dvyFlowId! })).data).toMatchObject([{ status: '揽收' }])
  await shopApi.confirmOrder({ orderNumber })
  // The reward of 8 points comes with receipt and not with payment.
  expect(balanceOf(father)).toBe(balance + 8)

  // 47.90 includes the freight, and only the 39.90 for the goods can be asked back.
  await expect(shopApi.refundApply({ orderNumber, orderItemId, refundAmount: 47.9, applyType: 2, goodsNum: 1 })).rejects.toBeDefined()
  await shopApi.refundApply({ orderNumber, orderItemId, refundAmount: 39.9, applyType: 2, goodsNum: 1 })
  await seller('reviewRefund', { isApproved: true })
  // No company is recognised by this number, so the buyer's own entry for the name has to be kept,
  // as checked below.
  expect((await shopApi.identifyTrackingNumber({ expressNo: '778899' })).data).toEqual([])
  await shopApi.submitRefundGoodsInfo({ orderNumber, expressNo: '778899', expressName: '邻里驿站', phone: '13800000001', buyerMsg: '', photoFiles: '' })
  expect(await detail(orderNumber)).toMatchObject({ refundSts: 5, orderItemDtos: [{ orderRefundDTO: { expressNo: '778899', commanyName: '邻里驿站' } }] })
  await seller('refundOrder', { orderNumber })
  // The 8 points of reward are gone again, the oats are back in stock, and the 47 yuan no longer
  // count towards the level.
  expect([balanceOf(father), skuById(OATS).stocks, reachedBy(father, YUAN)]).toEqual([balance, stock, spent])
})

it('gives a code for a screening, and asks before a second one until it is used', async () => {
  // 129 is the product of sku 12901.
  const anotherIsFine = async () => (await shopApi.checkeVirtuallyGoods({ userId: FATHER, orderType: 1, orderItems: [{ prodId: 129 }] })).data
  // The father's past screening order still has an unused code.
  expect(await anotherIsFine()).toBe(0)
  const orderNumber = await buy(199, { skuId: SCREENING })
  const { status, orderItemDtos: [{ redemptionCode, isExchange }] } = await detail(orderNumber)
  // A virtual order goes from unpaid straight to received, with its code not yet exchanged.
  expect([status, isExchange]).toEqual([4, 0])
  // Both the old code and the new one have to be used up, since either would keep the answer at 0.
  for (const { code } of codesOf(father, SERVICE_CODE.SCREENING).filter(({ state }) => state === CODE_STATE.USABLE))
    exchangeCode(father, code, SERVICE_CODE.SCREENING)
  expect((await detail(orderNumber)).orderItemDtos[0]).toMatchObject({ redemptionCode, isExchange: 1 })
  expect(await anotherIsFine()).toBe(1)
})

it('opens a tongue diagnosis under the number of its order', async () => {
  await shopApi.buyForIntegralGoods(request(400, { skuId: TONGUE }) as any)
  // The list has the newest first, so this is the order just made.
  const [{ orderNumber, status }] = await ordersOf(FATHER)
  expect(status).toBe(4)
  expect((await ApiModel.main.getTongueOrderInfo({ orderNo: orderNumber })).data).toMatchObject({ status: 1 })
})

it('begins with an order in every state, and with none for the uncle', async () => {
  const orders = await ordersOf(FATHER)
  // The shipped order must still be shipped here, although listing receives overdue parcels; its
  // delivery day is yet to come.
  expect(new Set(orders.map(({ status }) => status))).toEqual(new Set([1, 2, 3, 4, 5, 6, 7, 8]))
  // State 2 occurs twice, once for a return and once for a refund without goods.
  expect(orders.filter(({ status }) => status === 8).map(({ refundSts }) => refundSts).sort()).toEqual([1, 2, 2, 3, 4, 5, 6, 7, 8])
  signInAs(UNCLE)
  expect([await ordersOf(UNCLE), (await shopApi.getAddressList({ userId: UNCLE })).data]).toEqual([[], []])
})
