import { afterEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { emitAppEvent } from '@/events'
import { globalData } from '@/store/globalData'
import { storage } from '@/utils/storage'
import { FATHER, MOTHER, personById, UNCLE } from '~demo/server/data/people'
import { balanceOf } from '~demo/server/points/points'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useMyIntegral } from './useMyIntegral'

const requestsTo = (path: string) => host.requests.filter(({ url }) => url.includes(path))
const fail = (path: string) => host.intercept = ({ url }) => url.includes(path) ? envelope({ code: 500, msg: '服务繁忙' }) : undefined

async function openAs(personId: number) {
  signInAs(personId)
  storage.remove('jfRuleStatus')
  const page = mountPage(useMyIntegral)
  await vi.waitUntil(() => storage.get('jfRuleStatus') !== undefined)
  return page
}

afterEach(() => vi.useRealTimers())

it('signs in once however often it is tapped, and keeps the popup until it is closed', async () => {
  const { state } = await openAs(MOTHER)
  const before = balanceOf(personById(MOTHER))
  expect(storage.get('jfRuleStatus')).toBe(0)

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
  await Promise.all([state.signIn(), state.signIn()])
  await state.signIn()
  vi.advanceTimersByTime(5000)

  expect(requestsTo('signIn/save')).toHaveLength(1)
  expect(state.balance.value).toBe(before + 30)
  expect(state.sign.value?.ruleInfoVos?.map(day => day.status)).toEqual([1, 1, 1, 1, 1, 1, 1])
  expect(state.popup).toEqual({ isShown: true, showType: 1, score: 30, dayIndex: 7, nextIntegral: 5 })
  expect(host.events).toEqual([{ name: 'updateInfo-mine', payload: 'updateInfo-mine' }])
})

it('stays on the highlighted tab after a notice, which brings its points once, and after a late save, and is back on the first at the next show', async () => {
  const { state, show } = await openAs(FATHER)
  const before = balanceOf(personById(FATHER))
  await state.selectTab(1)
  await state.rewardNotice(24)
  await state.rewardNotice(24)

  expect(state.balance.value).toBe(before + 10)
  expect(state.content.value?.tasks?.flatMap(group => group.list).filter(task => task.hasFinish)).toMatchObject([{ type: 24 }])

  emitAppEvent('savedLate')
  expect(state.tabIndex.value).toBe(1)
  await Promise.all(show()!)
  expect([state.tabIndex.value, state.content.value?.modeType]).toEqual([0, 1])
})

it('tells of the points for a completed profile, which come once and not for a part of it', async () => {
  const { state, show } = await openAs(UNCLE)
  const before = balanceOf(personById(UNCLE))
  await ApiModel.main.updateUserInfo({ id: UNCLE, name: '陈建华' })
  expect(balanceOf(personById(UNCLE))).toBe(before)

  for (const urgentPhone of ['13900000001', '13900000002'])
    await ApiModel.main.updateUserInfo({ id: UNCLE, urgentPhone })
  await Promise.all(show()!)
  await state.selectTab(2)

  expect(state.balance.value).toBe(before + 50)
  expect(state.popup).toMatchObject({ isShown: true, score: 50 })
  expect(state.content.value?.tasks?.[0].list).toMatchObject([{ type: 2, hasFinish: 1 }])
})

it('shows no other tab\'s list when a tab fails, and loads it on a retry', async () => {
  const { state } = await openAs(FATHER)
  fail('getUserIntegralTask')
  await state.selectTab(3)
  expect([state.content.value, state.status.value]).toEqual([undefined, 'failed'])

  host.intercept = undefined
  await state.reload()
  expect(state.content.value?.uses).toHaveLength(3)
})

it('claims no balance when the account fails, and asks for nothing more', async () => {
  signInAs(FATHER)
  fail('getUserIntegral')
  const { state } = mountPage(useMyIntegral)
  await vi.waitUntil(() => state.status.value === 'failed')
  expect([state.balance.value, host.requests.length]).toEqual(['--', 1])
})

it('tells once of the points of a shared report', async () => {
  Object.assign(globalData, { showPopup: true, score: 8 })
  const { state, show } = await openAs(FATHER)
  expect(state.popup).toMatchObject({ isShown: true, showType: 0, score: 8 })

  state.closePopup()
  await Promise.all(show()!)
  expect(state.popup.isShown).toBe(false)
})
