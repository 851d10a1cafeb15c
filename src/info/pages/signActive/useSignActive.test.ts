import { expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { DAUGHTER, FATHER, personById } from '~demo/server/data/people'
import { balanceOf } from '~demo/server/points/points'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useSignActive } from './useSignActive'

async function openAs(personId: number) {
  signInAs(personId)
  const page = mountPage(useSignActive)
  await vi.waitUntil(() => page.state.status.value !== 'loading')
  return page
}

const scan = (code: string) => ApiModel.main.activityClockIn({ code: `clockIn:${code}` })

it('moves count, ladder and prizes with a scan, and not with the one on leaving', async () => {
  const { state, show } = await openAs(FATHER)
  const walk = () => state.activities.value[0]
  const before = balanceOf(personById(FATHER))
  await state.openSheet('rewards', walk().activity)
  expect([walk().activity.clockInNum, walk().prizes.length, state.rewards.value.length]).toEqual([6, 1, 1])

  await scan('morning-walk')
  await scan('morning-walk')
  show()
  await vi.waitUntil(() => walk().activity.clockInNum === 7 && state.rewards.value.length === 3)

  expect(walk().activity.ladderList!.map(({ progress }) => progress >= 1)).toEqual([true, true, false])
  expect(walk().prizes).toMatchObject([{ goodsName: '运动水杯' }, { points: 50 }])
  expect(balanceOf(personById(FATHER)) - before).toBe(10 + 50)
  await state.openSheet('records', walk().activity)
  expect(state.records.value.slice(0, 2).map(({ type }) => type)).toEqual([2, 1])
})

it('lists an activity from the first scan on', async () => {
  const { state } = await openAs(DAUGHTER)
  expect([state.status.value, state.activities.value]).toEqual(['loaded', []])
  await scan('health-talk')
  await state.reload()
  expect(state.activities.value).toMatchObject([{ activity: { activityName: '健康讲座', clockInNum: 1 } }])
})

it('shows the prizes of a tapped step until the list is loaded anew', async () => {
  const { state } = await openAs(FATHER)
  const shown = () => state.activities.value[0].prizes
  const [usual, last] = [shown(), state.activities.value[0].activity.ladderList!.at(-1)!.goodsList!]
  state.choosePrizes(0, last)
  expect(shown()).toEqual(last)
  await state.loadMore()
  expect([shown(), state.activities.value.length > 10]).toEqual([usual, true])
})

it('leaves a sheet closed that is closed while its rows are loaded again', async () => {
  const { state, show } = await openAs(FATHER)
  await state.openSheet('rewards', state.activities.value[0].activity)
  const former = state.rewards.value
  show()
  state.closeSheet()
  await vi.waitUntil(() => state.rewards.value !== former)
  expect(state.sheet.value).toBeUndefined()
})

it('opens no sheet whose rows could not be had, and keeps the list', async () => {
  const { state } = await openAs(FATHER)
  host.intercept = () => envelope({ code: 500, msg: '繁忙' })
  await state.openSheet('records', state.activities.value[0].activity)
  await state.reload()
  expect([state.sheet.value, state.activities.value.length]).toEqual([undefined, 10])
})
