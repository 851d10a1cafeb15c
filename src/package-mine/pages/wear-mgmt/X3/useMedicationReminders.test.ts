/*
 * Tests the X3 medication reminders page with a demo watch: what a save leaves on the watch, the
 * limit of five, and a watch that doesn't answer. The list comes from the query or, without one,
 * from the watch.
 */
import type { X3WatchManager } from '@/bluetooth/x3/X3WatchManager'
import { beforeEach, expect, it, vi } from 'vitest'
import { watchInvoker } from '@/bluetooth/runtime'
import { setSilent } from '~demo/devices/switches'
import { MOTHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { connectAndReport, runFor, runUntil, settled, startWithWatch } from '~tests/unit/watches'
import { useMedicationReminders } from './useMedicationReminders'

const ask = watchInvoker<X3WatchManager>()
const held = async () => (await settled(ask({ method: 'getMedicineReminder' })))!
const open = (query = {}) => mountPage(useMedicationReminders, query).state

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  host.pages = [{ route: 'list' }, { route: 'page' }]
  startWithWatch('X3', MOTHER)
  await connectAndReport()
})

it('leaves the watch with the reminders that are on, no two of the same number', async () => {
  const before = await held()
  const { reminders, add, save } = open({ data: JSON.stringify(before) })
  reminders.value![0].enabled = false
  add()
  // A new reminder starts at the current time, so the test gives it a fixed one.
  reminders.value![2].time = '21:05'
  await settled(save())
  // The page goes back 1500 ms after a save.
  await runFor(1500)
  expect([toastTexts(), host.navigations]).toEqual([['保存成功'], ['navigateBack 1']])
  // Of the two from before, the one switched off is gone, so 18:30 moves up to id 1 and the new
  // one gets 2. The page never set dayFlags.
  expect(await held()).toMatchObject([{ ...before[1], id: 1, time: '18:30' }, { id: 2, time: '21:05', dayFlags: 127 }])
})

it('takes five', async () => {
  // An empty list is still a list, so the page doesn't ask the watch.
  const { reminders, add } = open({ data: '[]' })
  for (let count = 0; count < 6; count++)
    add()
  expect([reminders.value?.length, toastTexts()]).toEqual([5, ['最多只能设置 5 个用药提醒']])
})

it('saves nothing before it knows what the watch holds', async () => {
  setSilent(true)
  const { reminders, status, load, save } = open()
  await runUntil(() => status.value === 'failed')
  // With no list read, save() must not replace what the watch holds.
  expect(await save()).toBe(false)
  setSilent(false)
  await settled(load())
  expect(reminders.value).toMatchObject([{ time: '07:30' }, { time: '18:30' }])
})
