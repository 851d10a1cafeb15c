import { expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { FATHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { usePlanList } from './usePlanList'

async function openList() {
  signInAs(FATHER)
  const { state } = mountPage(usePlanList, { proType: '2' })
  await vi.waitUntil(() => state.status.value === 'loaded')
  return state
}

it('goes on for as many pages as the back end counts', async () => {
  const { plans, moreStatus, loadMore } = await openList()
  expect([plans.value.length, moreStatus.value]).toEqual([10, 'more'])
  await loadMore()
  await loadMore()
  expect([plans.value.length, new Set(plans.value.map(({ id }) => id)).size, moreStatus.value]).toEqual([12, 12, 'ended'])
  expect(host.requests).toHaveLength(2)
})

it('puts a plan on the health tab, but none that has expired', async () => {
  const { plans, open, switchTo } = await openList()
  const [, unopened, , expired] = plans.value
  open(expired)
  await switchTo(expired)
  expect([toastTexts(), host.navigations]).toEqual([Array.from({ length: 2 }).fill('方案已过期，暂不支持查看'), []])

  open(unopened)
  await switchTo(unopened)
  expect(host.navigations).toEqual([`navigateTo /program/pages/weightManagementProgramDetails/weightManagementProgramDetails?planId=${unopened.id}`, 'switchTab /pages/health/index'])
  expect((await ApiModel.programNet.getDeafultPlanList({})).data![0].id).toBe(unopened.id)
})
