import { beforeEach, expect, it, vi } from 'vitest'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { tongueOrders } from '~demo/server/tongue/orders'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useTongueOrder } from './useTongueOrder'

const loads = () => host.requests.filter(({ url }) => url.includes('findOrderInfo')).length
const orderNoOf = (status: number) => tongueOrders.find(order => order.userId === MOTHER && order.status === status)!.orderNo

beforeEach(() => {
  vi.useFakeTimers()
  signInAs(MOTHER)
})

async function openOrder(orderNo: string, query: Record<string, string> = {}) {
  const page = mountPage(useTongueOrder, { orderNo, ...query })
  await vi.advanceTimersByTimeAsync(1)
  return page
}

it('loads a waiting order every ten seconds, until the user leaves', async () => {
  const { state, unload } = await openOrder(orderNoOf(4), { active: 'inquiry' })
  expect([state.isWaiting.value, loads()]).toEqual([true, 1])
  await vi.advanceTimersByTimeAsync(10_000)
  host.intercept = () => ({ statusCode: 500 })
  await vi.advanceTimersByTimeAsync(20_000)
  expect([state.isWaiting.value, loads()]).toEqual([true, 4])
  unload()
  await vi.advanceTimersByTimeAsync(30_000)
  expect(loads()).toBe(4)
  expect(host.events.map(({ name }) => name)).toEqual(['refreshTongueList', 'refresh-shop-order-detail'])
})

it.each([['inquiry', ['审核失败'], 2], ['baseInfo', [], 0]])('shows the photos of a rejected order that is opened on %s', async (active, toasts, events) => {
  const { state, unload } = await openOrder(orderNoOf(2), { active })
  expect([state.step.value, toastTexts()]).toEqual(['baseInfo', toasts])
  // The other steps would only ask him to wait.
  state.chooseStep('report')
  expect([state.step.value, toastTexts().at(-1)]).toEqual(['baseInfo', '审核失败'])
  unload()
  expect(host.events).toHaveLength(events)
})

it('waits for the questions after the photos, and for the report after the answers', async () => {
  const { state } = await openOrder(orderNoOf(3), { active: 'inquiry' })
  expect([state.isWaiting.value, loads()]).toEqual([false, 1])
  state.noteAnswers()
  expect([state.step.value, state.isWaiting.value, loads()]).toEqual(['report', true, 1])
  await vi.advanceTimersByTimeAsync(10_001)
  expect([state.isWaiting.value, loads()]).toEqual([false, 2])
  state.notePhotos()
  expect([state.step.value, state.isWaiting.value]).toEqual(['inquiry', true])
})

it('leads from the awaited report to the questions that came first', async () => {
  const judged = tongueOrders.find(order => order.userId === MOTHER && order.status === 4)!
  const { state } = await openOrder(judged.orderNo, { active: 'report', isProcess: 'true' })
  expect([state.step.value, state.isWaiting.value]).toEqual(['report', false])
  Object.assign(judged, { status: 3, inquiryQuestion: '[{}]' })
  await vi.advanceTimersByTimeAsync(10_001)
  expect(state.step.value).toBe('inquiry')
})

it('leads on to a report that needs no questions, unless the user has chosen the step', async () => {
  signInAs(FATHER)
  const { orderNo } = tongueOrders.find(order => order.userId === FATHER && order.status === 5 && !order.inquiryQuestion)!
  expect((await openOrder(orderNo, { active: 'inquiry' })).state.step.value).toBe('report')
  const { state } = await openOrder(orderNo)
  state.chooseStep('inquiry')
  await state.reload()
  expect(state.step.value).toBe('inquiry')
})

it('offers a retry when the order did not come', async () => {
  host.intercept = () => ({ statusCode: 500 })
  const { state } = await openOrder(orderNoOf(3))
  expect([state.order.value, state.loadStatus.value]).toEqual([undefined, 'failed'])
  host.intercept = undefined
  await state.reload()
  expect(state.order.value).toMatchObject({ status: 3 })
})
