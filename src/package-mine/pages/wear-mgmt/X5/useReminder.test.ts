/*
 * Takes the drinking reminder's page through one refused and one accepted save against a simulated
 * Veepoo watch. The refused save must bring back the reminder that the watch holds, along with a
 * toast; the accepted one must reach the watch and then leave the page.
 */
import { expect, it, vi } from 'vitest'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { invoke, replyWith, startWithVeepoo } from '~tests/unit/veepoo'
import { connectAndReport, runFor, runUntil, settled } from '~tests/unit/watches'
import { drinkingReminder } from './reminders'
import { useReminder } from './useReminder'

it('goes back to the reminder that the watch holds when a new one is not taken', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  host.pages = [{ route: 'list' }, { route: 'page' }]
  const { answers } = startWithVeepoo()
  await connectAndReport()
  const held = { enabled: true, startTime: '22:00', endTime: '06:00', intervalTime: 45 }
  await settled(invoke({ method: 'setDrinkingReminder', params: held }))

  const { reminder, intervals, save } = mountPage(() => useReminder(drinkingReminder)).state
  await runUntil(() => reminder.value)
  expect([reminder.value, intervals.value]).toEqual([held, [30, 45, 60, 90, 120]])
  // Changed in place, as a form does it. The held reminder survives this because `useReminder`
  // gives the page a copy.
  Object.assign(reminder.value!, { enabled: false, startTime: '08:00', intervalTime: 120 })
  answers.veepooSendHealthToastFeatureDataManager.mockImplementationOnce(replyWith({ type: 26, deviceAck: 'fail', content: { deviceType: '喝水' } }))
  await settled(save())
  expect([reminder.value, toastTexts()]).toEqual([held, ['设置失败，请检查蓝牙连接']])

  // Starts from the restored 22:00 and 45 minutes. Had the refused 08:00 or 120 lingered, the last
  // read would show it.
  reminder.value!.endTime = '07:00'
  await settled(save())
  await runFor(1500)
  expect([toastTexts().at(-1), host.navigations]).toEqual(['保存成功', ['navigateBack 1']])
  expect(await settled(invoke({ method: 'getDrinkingReminder' }))).toEqual({ ...held, endTime: '07:00' })
})
