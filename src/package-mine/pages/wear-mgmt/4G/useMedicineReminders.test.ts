/*
 * Tests the medicine reminders page with a signed-in user whose watch is an X2. Refusals come from
 * host.intercept, which applies to each request until the test clears it.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { FATHER, fourGBindingOf } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useMedicineReminders } from './useMedicineReminders'

const stored = async () => (await ApiModel.device.WearManagerList()).data!.medicine!
const refusal = () => envelope({ code: 500 })

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // The page goes back once it has saved, so there is another beneath it.
  host.pages = [{ route: 'list' }, { route: 'page' }]
  Object.assign(personById(FATHER), fourGBindingOf('X2', FATHER))
  signInAs(FATHER)
})

it('saves nothing that it has not read, and keeps what was typed when a save is refused', async () => {
  const before = await stored()
  host.intercept = refusal
  const { reminders, status, load, save, add, pickTime, addTime } = mountPage(useMedicineReminders).state
  await vi.waitFor(() => expect(status.value).toBe('failed'))
  // The read was refused, so there is no list to save and the stored one stays as it is.
  expect(await save()).toBe(false)

  host.intercept = undefined
  await load()
  add()
  // The new reminder has neither a name nor a time.
  expect([await save(), toastTexts().at(-1)]).toEqual([false, '提醒时间及用药名称必填'])
  const added = reminders.value!.at(-1)!
  added.medicationName = '二甲双胍'
  // Names the reminder that addTime fills. The second 18:30 is dropped, which leaves two times in
  // the order they were picked.
  pickTime(added)
  ;['18:30', '07:30', '18:30'].forEach(addTime)

  host.intercept = refusal
  expect([await save(), toastTexts().at(-1), reminders.value!.at(-1)]).toEqual([false, '设置失败', { state: 0, medicationName: '二甲双胍', medicationRemindTime: ['18:30', '07:30'] }])
  host.intercept = undefined
  // The same draft is saved without being typed again.
  expect([await save(), await stored()]).toEqual([true, [...before, added]])
})

it('takes five medicines with three times each', async () => {
  const { reminders, add, isPicking, pickTime, addTime } = mountPage(useMedicineReminders).state
  await vi.waitFor(() => expect(reminders.value).toHaveLength(1))
  // One reminder is there already, so four go in and the fifth call gets the toast.
  for (let count = 0; count < 5; count++)
    add()
  const [reminder] = reminders.value!
  pickTime(reminder)
  ;['12:00', '20:00'].forEach(addTime)
  // Closed first, so that a value of false afterwards shows that the refused pickTime opened
  // nothing.
  isPicking.value = false
  pickTime(reminder)
  expect([reminders.value!.length, isPicking.value, toastTexts()]).toEqual([5, false, ['最多添加5条用药提醒', '最多选择三个时间段']])
})
