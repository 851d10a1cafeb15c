/*
 * Plays tongue orders through the app's own API client against the demo back end. The clock is
 * fake and `wait` moves it on, as the back end settles an order by comparing times when it is
 * read. The tests depend on the seeded tables: several spend the father's single free trial, so
 * each needs the world as it was at the start. Statuses appear as the plain numbers that are sent:
 * 0 unpaid, 1 paid, 2 photos rejected, 3 questions, 4 photos being judged, 5 finished, 6 failed.
 */
import type { TongueOrder } from '@/domain/tongue/order'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { isHighRisk, riskScore } from '@/domain/tongue/result'
import { toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { PRINTED_CODES } from '../data/cast'
import { DAUGHTER, FATHER, MOTHER, personById, UNCLE } from '../data/people'
import { orders, settleOrder } from '../pay/orders'
import { TONGUE_DIAGNOSIS } from '../pay/serviceGoods'
import { transactionsOf } from '../points/points'
import { SPECIAL_NAMES } from './orders'

const { main } = ApiModel
const info = async (orderNo: string) => (await main.getTongueOrderInfo({ orderNo })).data!
const list = async (query: object = {}) => (await main.getTongueOrderList({ pageNum: 1, pageSize: 10, ...query })).data!
/**
 * The name decides what becomes of the photos; the default is an ordinary one and leads to the
 * questions.
 */
const photos = (orderNo: string, realName = '陈建国') => main.updateTongueInfo({ orderNo, realName, age: 68, sex: 1, imageUrl: '/a.png', backImageUrl: '/b.png' })

/**
 * Takes the question numbers from the order itself, since an answer is required for each. The same
 * text serves for all of them.
 */
async function answer(order: TongueOrder) {
  const questions = JSON.parse(order.inquiryQuestion!) as { questionIndex: number }[]
  await main.submitTongueInquiry({ outId: order.orderNo, inquiryAnswers: questions.map(({ questionIndex }) => ({ questionIndex, answerCode: '都还好' })) })
}

beforeEach(() => {
  // Only Date is faked. Real timers keep running, so requests that depend on them can still
  // finish.
  vi.useFakeTimers({ toFake: ['Date'] })
  signInAs(FATHER)
})
/**
 * The faked time stands still in between, so `wait(8)` lands exactly on the 8000 ms at which the
 * work is done.
 */
const wait = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000)

it('takes a free order from the photos over the questions to the report', async () => {
  const { data: { orderNo } } = await main.createTongueFreeOrder()
  expect((await info(orderNo)).status).toBe(1)
  expect((await main.getUserTongueExpCount()).data).toBe(0)
  expect((await main.getTongueHasNoFinishOrder()).data).toBe(true)
  // The one free trial is used up by now.
  await expect(main.createTongueFreeOrder()).rejects.toBeDefined()

  // A name with characters that have a meaning in URLs, to show that it arrives unchanged.
  await photos(orderNo, 'A&B 100%')
  expect((await info(orderNo)).status).toBe(4)
  wait(8)
  const asked = await info(orderNo)
  expect(asked).toMatchObject({ status: 3, userName: 'A&B 100%', realName: 'A&B 100%' })
  // Must be empty at this point: stored answers would make the next step the report instead of the
  // questions.
  expect(asked.inquiryAnswer).toBeFalsy()
  await answer(asked)
  // Handing in answers does not change the status; that takes another eight seconds.
  expect((await info(orderNo)).status).toBe(3)
  wait(8)
  expect(await info(orderNo)).toMatchObject({ status: 5, tongueResultJson: { constitutionNames: expect.any(String) } })
  expect((await main.getTongueHasNoFinishOrder()).data).toBe(false)
  expect(orders.at(-1)).toMatchObject({ orderNo, channelName: 'EXPERIENCE', price: 0, payTime: expect.any(String) })
})

// The columns are the name, the status after the first photos and the one after the second.
// Undefined stands for no second try, since a finished order takes no more photos.
it.each([
  [SPECIAL_NAMES.rejectedOnce, 2, 3],
  [SPECIAL_NAMES.failed, 6, 6],
  [SPECIAL_NAMES.withoutQuestions, 5, undefined],
])('leads the name %s to status %d, and at the second try to %s', async (name, first, second) => {
  const { data: { orderNo } } = await main.createTongueFreeOrder()
  await photos(orderNo, name)
  wait(8)
  expect((await info(orderNo)).status).toBe(first)
  if (!second)
    return
  await photos(orderNo, name)
  wait(8)
  expect((await info(orderNo)).status).toBe(second)
})

describe('what stands ready', () => {
  it('gives the father 12 reports on both sides of 50, with 24 solar terms each', async () => {
    // Twelve reports need two pages, ten and two.
    const reports = [...await list({ status: 5 }), ...await list({ status: 5, pageNum: 2 })].map(order => order.tongueResultJson!)
    expect(reports).toHaveLength(12)
    // Two different values in the set mean that both high and not high occur. The father's scores
    // run from 25 to 76.
    expect(new Set(reports.map(isHighRisk)).size).toBe(2)
    for (const report of reports) {
      expect(report.illProbability!.illProbabilities).toHaveLength(24)
      // The scores come partly as text and partly as numbers, and riskScore has to cope with both.
      expect(riskScore(report)).toBeGreaterThan(0)
    }
  })

  it('keeps the mother\'s orders in each status until she acts on one', async () => {
    signInAs(MOTHER)
    // An hour is far beyond the working time, so an order that was being worked on would have
    // moved by now.
    wait(3600)
    // Newest first, from order 26 down to order 20.
    expect((await list()).map(order => order.status)).toEqual([0, 1, 3, 4, 2, 6, 5])
    const rejected = (await list({ status: 2 }))[0]
    // Her first photos by the server's count, but an ordinary name is not rejected, so the
    // questions follow.
    await photos(rejected.orderNo, '林秀英')
    wait(8)
    expect((await info(rejected.orderNo)).status).toBe(3)
  })

  it('has no stock of free orders for the uncle', async () => {
    signInAs(UNCLE)
    expect((await main.getTongueGoodsInfo({ appId: '' })).data).toMatchObject({ expType: 1, remainingStock: 0 })
    await expect(main.createTongueFreeOrder()).rejects.toBeDefined()
    // The refusal has not left a tongue order behind.
    expect(await list()).toEqual([])
  })
})

it('sells to the mother at the trial price once, and books her points', async () => {
  signInAs(MOTHER)
  const buy = async () => (await main.payTongueOrder({ goodsId: TONGUE_DIAGNOSIS.id, channelName: 'ALIPAY_APP' })).data.orderNo
  const orderNo = await buy()
  expect((await info(orderNo)).status).toBe(0)
  // Stands in for the payment and sets off `onPaid`, which marks the order as paid and spends the
  // trial.
  settleOrder(orderNo)
  expect((await info(orderNo)).status).toBe(1)
  expect(transactionsOf(personById(MOTHER)).at(-1)).toMatchObject({ type: 35 })
  await buy()
  // The second order is still unpaid, yet its price is already 39, because the trial went with the
  // first payment.
  expect(orders.slice(-2).map(({ price }) => price)).toEqual([9.9, 39])
})

it('opens an order for a code, and refuses that code afterwards', async () => {
  signInAs(DAUGHTER)
  const exchange = () => main.payTongueOrder({ goodsId: TONGUE_DIAGNOSIS.id, channelName: 'EXCHANGE_CODE', exchangeCode: PRINTED_CODES.tongue })
  const { data: { orderNo } } = await exchange()
  expect((await info(orderNo)).status).toBe(1)
  await expect(exchange()).rejects.toBeDefined()
  // Exactly one message, so the first exchange passed without any.
  expect(toastTexts()).toEqual(['该兑换码已被兑换'])
})

it('shows a stranger finished reports only, and lets him change nothing', async () => {
  const [finished] = await list({ status: 5 })
  // Paid but not finished, so it is closed to everyone except its owner.
  const { data: { orderNo } } = await main.createTongueFreeOrder()
  signInAs(DAUGHTER)
  expect((await info(finished.orderNo)).orderNo).toBe(finished.orderNo)
  await expect(info(orderNo)).rejects.toBeDefined()
  await expect(photos(orderNo)).rejects.toBeDefined()
  // She could read this report a moment ago, but changing it takes the owner.
  await expect(photos(finished.orderNo)).rejects.toBeDefined()
})
