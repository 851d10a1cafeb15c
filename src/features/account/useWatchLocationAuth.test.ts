/*
 * Runs the location switch against the demo server, signed in as one user, and compares what the
 * page shows with what is stored. The set "mine" asks before switching off, while "setting" moves
 * the switch before the answer is there.
 */
import type { PageSetName } from './pageSets'
import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useWatchLocationAuth } from './useWatchLocationAuth'

/**
 * The page takes its first state from the query, where "1" is a text and means on.
 */
function openSwitchedOn(set: PageSetName) {
  signInAs(FATHER)
  return mountPage(() => useWatchLocationAuth(set), { isLocation: '1' }).state
}

const savedState = async () => (await ApiModel.main.findLocationForWatch({ userId: FATHER })).data?.isLocation
/**
 * Stays in force for later requests until `host.intercept` is emptied.
 */
const refuseAll = () => host.intercept = () => envelope({ code: 500, msg: '手表不在线' })

it('warns before switching off, but not before switching on', async () => {
  const { isOn, isAsking, toggle, switchOff } = openSwitchedOn('mine')
  await toggle()
  // The stored 1 shows that the tap has only opened the warning.
  expect([isOn.value, isAsking.value, await savedState()]).toEqual([true, true, 1])

  await switchOff()
  expect([isOn.value, isAsking.value, await savedState()]).toEqual([false, false, 0])

  await toggle()
  expect([isOn.value, isAsking.value, await savedState()]).toEqual([true, false, 1])
  expect(toastTexts()).toEqual(['设置成功', '设置成功'])
  expect(host.events.map(event => event.name)).toEqual(['updateInfo-health', 'updateInfo-health'])
})

it('keeps the warning open and the switch on when switching off is refused', async () => {
  const { isOn, isAsking, toggle, switchOff } = openSwitchedOn('mine')
  refuseAll()
  await toggle()
  await switchOff()

  // `isAsking` is still true because the warning closes only after a successful save.
  expect([isOn.value, isAsking.value]).toEqual([true, true])
  expect(host.events).toEqual([])
})

it('puts a switch that moved at once back when the change is refused', async () => {
  const { isOn, toggle } = openSwitchedOn('setting')
  refuseAll()
  // Not awaited yet, so that the next line sees the switch before the server has answered.
  const saving = toggle()
  expect(isOn.value).toBe(false)
  await saving
  expect(isOn.value).toBe(true)

  // The second try also shows that the refusal has released the lock.
  host.intercept = undefined
  await toggle()
  expect([isOn.value, await savedState()]).toEqual([false, 0])
})
