import { expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { DAUGHTER, FATHER, MOTHER, personById } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useSportsRank } from './components/useSportsRank'
import { useStepRank } from './useStepRank'

async function openAs(personId: number, userId = '') {
  signInAs(personId)
  const { state } = mountPage(useStepRank, { userId })
  await vi.waitUntil(() => state.tabs.value.every(tab => tab.board?.status !== 'loading'))
  return state
}

it.each([
  [FATHER, '', ['我的', '全国榜', '文三社区']],
  [FATHER, String(MOTHER), ['全国榜', '文三社区']],
  [DAUGHTER, '0', ['全国榜', '文三社区']],
])('offers %i, asking for "%s", the tabs %j', async (personId, userId, names) => {
  const { tabs } = await openAs(personId, userId)
  expect(tabs.value.map(tab => tab.name)).toEqual(names)
})

it('ranks a member by the steps of her health tab, reloads the chosen tab and keeps its board when that fails', async () => {
  const { avatar, isOwn, shown, selectTab } = await openAs(FATHER, String(MOTHER))
  expect([isOwn.value, avatar.value]).toEqual([false, personById(MOTHER).avatarUrl])
  const { data: health } = await ApiModel.health.GetHealthMainInfo({ id: MOTHER })
  host.requests.length = 0
  host.intercept = () => envelope({ code: 500, msg: '繁忙' })
  await selectTab(1)

  const board = shown.value!.data!
  expect(host.requests.map(({ url }) => url.split('?')[1])).toEqual([`type=1&userId=${MOTHER}`])
  expect(board.userSumStep).toBe(health.stepData!.step)
  expect(board.all!.find(entry => entry.rank === board.userRank)).toMatchObject({ name: '林秀英', rankSumStep: board.userSumStep })
})

it('asks for a week with its end and a month without, and shows no former steps under a period that failed', async () => {
  signInAs(FATHER)
  const stats = useSportsRank({ userId: FATHER })
  host.intercept = () => envelope({ data: { value: { total: 70, avg: 10 }, model: [{ time: '2026-03-10', value: 70 }] } })
  await stats.choosePeriod({ tabsValue: 'week', text: '2026-03-09 至 2026-03-15', value: ['2026-03-09', '2026-03-15'] })
  expect([stats.periodText.value, stats.total.value, stats.average.value]).toEqual(['2026年03月09日 至 2026年03月15日', 70, 10])

  host.intercept = () => envelope({ code: 500, msg: '繁忙' })
  await stats.choosePeriod({ tabsValue: 'month', text: '2026-03', value: ['2026-03-01'] })
  await vi.waitUntil(() => !stats.chartData.value)
  expect([stats.periodText.value, stats.total.value, stats.status.value]).toEqual(['2026年03月', '--', 'failed'])
  expect(host.requests.map(request => request.data)).toEqual([
    { type: 2, date: '2026-03-09', endDate: '2026-03-15', id: FATHER },
    { type: 3, date: '2026-03-01', id: FATHER },
  ])
})
