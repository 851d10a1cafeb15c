import { beforeEach, expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { DAY } from '~demo/server/data/readings/calendar'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { usePlanDay } from './usePlanDay'

const [WEIGHT, GLUCOSE, UNOPENED, AHEAD] = [1001001, 1001002, 1001005, 1001006]

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 5, 17, 6), toFake: ['Date'] })
  signInAs(FATHER)
})

async function openPlan(planId: number) {
  const page = mountPage(usePlanDay, { planId: String(planId) })
  await vi.waitUntil(() => page.state.tasks.value)
  return page
}

it('opens on today, and goes on with it after midnight unless another day was chosen', async () => {
  const { state, show } = await openPlan(WEIGHT)
  expect(state.activeDay.value).toBe('2026-06-17')
  vi.setSystemTime(Date.now() + DAY)
  show()
  await vi.waitUntil(() => state.activeDay.value === '2026-06-18')

  state.chooseDay('2026-06-10')
  await vi.waitUntil(() => state.status.value === 'loaded')
  show()
  await state.reload()
  expect(state.activeDay.value).toBe('2026-06-10')
})

it('leaves no task of one day under another that has none or whose answer fails', async () => {
  const { state } = await openPlan(GLUCOSE)
  expect(state.tasks.value).not.toEqual([])
  state.chooseDay(state.plan.value!.dayList![9].day)
  await vi.waitUntil(() => state.tasks.value?.length === 0)

  host.intercept = () => envelope({ code: 500, msg: '服务繁忙' })
  state.chooseDay(state.plan.value!.dayList![10].day)
  await vi.waitUntil(() => state.status.value === 'failed' && !state.tasks.value)
  host.intercept = undefined
  await state.reload()
  expect(state.tasks.value).not.toEqual([])
})

it('leads to the agreement of an unopened plan, and counts the days to one that lies ahead', async () => {
  const { state } = await openPlan(UNOPENED)
  state.openAgreement()
  state.openPlans()
  expect(host.navigations.map(decodeURIComponent)).toEqual([
    expect.stringMatching(/Agreement\?planId=1001005&bmi=[\d.]+&days=28&title=秋季巩固计划&type=309$/),
    'navigateTo /program/pages/weightPlanList/weightPlanListPage?proType=2',
  ])
  expect((await openPlan(AHEAD)).state.daysLeft.value).toBe(10)
})
