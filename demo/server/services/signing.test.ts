/*
 * Drives the app's API clients as a signed-in person and checks what the demo back end answers
 * about service packages, their orders and weight plans. Each order goes in through the client,
 * and where payment matters the test then settles it directly in the server's order table. The
 * steps of a test build on one another: lists and rights are read before the settlement and again
 * after it, so their order must stay.
 */
import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { shopApi } from '@/shop/shopApi'
import { signInAs } from '~tests/unit/session'
import { FATHER, MOTHER, personById } from '../data/people'
import { rightsOf } from '../membership/codes/codes'
import { orders, settleOrder } from '../pay/orders'

const { setting, programNet } = ApiModel
const page = { pageNum: 1, pageSize: 20 }
/**
 * The extra fields are spread last, so a caller can add an answerId or a planId, or replace one of
 * the defaults.
 */
const order = (serviceId: number, more: object = {}) => setting.createOrder({ userId: FATHER, serviceId, userName: '陈建国', phone: '13800000001', payChannel: 'WEIXIN_APP', ...more })
/**
 * Reads one page of twenty, so comparisons of these lists hold only while a person's records fit
 * on it.
 */
const signedIds = async (more: object = {}) => (await setting.getSignedServiceList({ categoryId: '', ...page, ...more })).data.records.map(({ id }) => id)

it('lists a second page of packages, and weight programmes only when they are asked for', async () => {
  signInAs(FATHER)
  // The query is spread after the page, so `{ pageNum: 2 }` replaces page number 1 and keeps the
  // size.
  const namesOn = async (query: object) => (await setting.getSignServiceList({ signStatus: 0, status: 1, ...page, ...query })).data!.map(({ name }) => name)
  const [first, second, weight] = [await namesOn({ categoryId: '' }), await namesOn({ pageNum: 2 }), await namesOn({ serviceType: 2 })]
  expect(first).toHaveLength(20)
  expect(second.length).toBeGreaterThan(0)
  // Keeps just the offending names, so a failure prints which ones slipped into the ordinary list.
  expect([...first, ...second].filter(name => weight.includes(name) || name === '中秋团圆体检')).toEqual([])
  expect(await namesOn({ name: '血压' })).toEqual(['血压管理季度包'])
})

it('delivers a package once it is paid: one record, its codes and its programme', async () => {
  signInAs(FATHER)
  // Taken before the order, so the checks below measure what the purchase adds and need no fixed
  // totals.
  const before = { records: await signedIds(), rights: rightsOf(personById(FATHER)).count }
  const { data: answerId } = await setting.saveAnswer({ surveyId: 2, userId: FATHER, questions: [] })
  const { data } = await order(1, { answerId })
  // The order is accepted with status 1, yet the signed list must still be the old one, because
  // nothing is paid.
  expect([await signedIds(), data]).toMatchObject([before.records, { status: 1, haveProgramme: true, wxmodel: {} }])

  // The order just placed is the last row, so no other order may come between placing and
  // settling.
  settleOrder(orders.at(-1)!.orderNo)
  // The new record must come first and the rest must equal the old list, which proves that exactly
  // one was added.
  const [id, ...others] = await signedIds()
  expect(others).toEqual(before.records)
  expect(rightsOf(personById(FATHER)).count).toBe(before.rights + 3)
  const { data: detail } = await shopApi.getSignedProjectDetails({ id })
  expect(detail!.projectList!.map(({ num, remainingGoodsNum, goodsType }) => [num, remainingGoodsNum, goodsType])).toEqual([[6, null, null], [3, 3, '1'], [10, 10, '0']])
  expect((await setting.getHealthDataInfo({ toUser: FATHER, pageNum: 1, pageSize: 10 })).data.records[0].programmeName).toBe('血压管理季度包健康方案')

  // The same record id must also open for her, though he bought the package.
  signInAs(MOTHER)
  expect((await shopApi.getSignedProjectDetails({ id })).data!.id).toBe(id)
})

it('answers a free, a reviewed, a covered and an impossible order in their own ways', async () => {
  signInAs(FATHER)
  const answers = []
  // Asked one after another because the answers are compared by position: 5, 3, 6 and 9 in that
  // order.
  for (const id of [5, 3, 6, 9])
    answers.push((await order(id)).data)
  expect(answers).toMatchObject([{ status: 1 }, { status: 0 }, 1, { signProjectVos: [{}, {}, {}] }])
  await expect(order(7)).rejects.toMatchObject({ data: { msg: '该服务包每人限购1份' } })
  await expect(order(8)).rejects.toMatchObject({ data: { msg: '该服务包已下架' } })
})

it('carries a weight plan from its making to the health tab', async () => {
  signInAs(FATHER)
  const planIds = async () => (await programNet.getWeightPlanList({ proType: 2, pageNum: 1 })).data.records.map(({ id }) => id)
  const { data: { id: planId } } = await programNet.createWeightProgramme({ serviceId: 101, targetWeight: 68, targetCycle: 90 })
  // Fetches both pages anew at each call, so it serves before and after the purchase.
  const all = async () => [...await planIds(), ...(await programNet.getWeightPlanList({ proType: 2, pageNum: 2 })).data.records.map(({ id }) => id)]
  expect(await all()).not.toContain(planId)
  // The same call is repeated after the settlement and must then succeed.
  await expect(ApiModel.program.openPlanAgreement({ planId, startTime: '2026-06-17' })).rejects.toMatchObject({ data: { msg: '请先购买该计划' } })

  await order(101, { planId })
  settleOrder(orders.at(-1)!.orderNo)
  expect(await all()).toContain(planId)
  await ApiModel.program.openPlanAgreement({ planId, startTime: '2026-06-17' })
  await programNet.switchWeightPlan({ planId })
  const [card] = (await programNet.getDeafultPlanList({})).data!
  expect(card).toMatchObject({ id: planId, programmeName: '智能减脂90天', currentDay: 1, totalDay: 90, targetWeight: 68 })

  // It is among his orders, but no signed service.
  expect((await signedIds()).length - (await signedIds({ serviceType: 1 })).length).toBe(2)
})
