/*
 * Plays the list of heart rate alarms and the page of a single alarm against each other. A tap in
 * the list navigates with an hrBean, which the test hands to the alarm's page, and a change made
 * there comes back to the list as an event.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { FATHER, fourGBindingOf } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { exercisingHeart, fastHeart } from './heartRateAlarms'
import { useHeartRateAlarm } from './useHeartRateAlarm'
import { useHeartRateAlarms } from './useHeartRateAlarms'

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  Object.assign(personById(FATHER), fourGBindingOf('T2', FATHER))
  signInAs(FATHER)
})

const stored = async () => (await ApiModel.device.WearManagerList()).data!.heartRate
/** What the page was opened with last. */
const handedOver = () => ({ hrBean: decodeURIComponent(host.navigations.at(-1)!.split('hrBean=')[1]) })

it('lists an alarm that is set for the first time as its page has left it', async () => {
  const list = mountPage(useHeartRateAlarms, { hrBean: JSON.stringify(await stored()) }).state
  const exercising = () => list.cards.value[1][0]
  // Nothing is stored for this alarm yet, so the list shows it as on, with the usual limit.
  expect(exercising()).toMatchObject({ detail: '心率高于160次/分钟时提醒', status: '已启动' })

  exercising().tap()
  const { view, choose, toggle } = mountPage(() => useHeartRateAlarm(exercisingHeart), handedOver()).state
  // The tap handed over an empty record. Without a state that counts as off here, unlike in the
  // list.
  expect(view.value).toMatchObject({ isOn: false, limit: 160 })
  await choose(175)
  // The limit was saved along with the state the page had, so the list now has a record and shows
  // it as off.
  expect(exercising()).toMatchObject({ detail: '心率高于175次/分钟时提醒', status: '已关闭' })
  await toggle(true)

  exercising().tap()
  expect(mountPage(() => useHeartRateAlarm(exercisingHeart), handedOver()).state.view.value).toMatchObject({ isOn: true, limit: 175 })
  // State 0 means on. The count of 3 and the 60 minutes were filled in by the page.
  expect(await stored()).toContainEqual({ hrState: 2, value: 175, state: 0, remindCount: 3, intervalTime: 60 })
})

it('tells the list nothing of a change that was refused', async () => {
  const list = mountPage(useHeartRateAlarms, { hrBean: JSON.stringify(await stored()) }).state
  const { view, choose } = mountPage(() => useHeartRateAlarm(fastHeart), { hrBean: '{"hrState":0,"value":130,"state":"0","remindCount":5}' }).state
  // Set only after the list has been read, so that just the write is refused.
  host.intercept = () => envelope({ code: 500 })
  await choose(140)
  // The limit is 130 again, not the refused 140. The 5 came with the record, the 60 is the usual
  // value.
  expect(view.value).toMatchObject({ isOn: true, limit: 130, facts: [{ value: '5次' }, { value: '60分钟' }] })
  expect(list.cards.value[0][0].detail).toBe('心率高于120次/分钟时提醒')
})

// No record and an empty one have no state and open as off. Text that can't be read falls back to
// state 0, which is on.
it.each([[undefined, false], ['{}', false], ['not a record', true]])('opens with %j as on: %s', (hrBean, isOn) => {
  const { view } = mountPage(() => useHeartRateAlarm(fastHeart), hrBean === undefined ? {} : { hrBean }).state
  expect(view.value).toMatchObject({ isOn, limit: 120 })
})
