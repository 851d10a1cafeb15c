/*
 * Checks the X5's screen page when one of its two reads fails, when a tap reads it again, and when
 * a change is made, repeated or cut off. The simulated watch starts with 20 seconds, which is not
 * among the usual choices.
 */
import { expect, it, vi } from 'vitest'
import { dropNow } from '~demo/devices/switches'
import { toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { invoke, replyWith, startWithVeepoo } from '~tests/unit/veepoo'
import { connectAndReport, runFor, runUntil, settled } from '~tests/unit/watches'
import { useScreenDisplay } from './useScreenDisplay'

it('shows what the watch has told of its screen, and writes the raise-to-wake window as it was read', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { answers, recordsOf } = startWithVeepoo()
  await connectAndReport()
  await settled(invoke({ method: 'setScreenOffDuration', params: { duration: 20 } }))
  // Fails just the first read of raise-to-wake, so its row has no switch yet.
  answers.veepooSendTurnWristBrightScreenDataManger.mockImplementationOnce(replyWith({ type: 25, deviceAck: 'fail' }))
  const { rows, choices, setSeconds } = mountPage(useScreenDisplay).state
  await runUntil(() => rows.value && toastTexts().length)
  expect(rows.value).toMatchObject([{ status: '--' }, { status: '20秒' }])
  expect([choices.value, toastTexts()]).toEqual([[5, 10, 15, 20, 30, 60], ['部分设置获取失败，请检查蓝牙连接']])

  // The same row is tapped twice to different ends: without a value the tap reads again, with one
  // it switches.
  rows.value![0].tap!()
  await runUntil(() => rows.value![0].isOn)
  rows.value![0].tap!()
  await runFor(1000)
  // The window and the level go along although just the switch was changed.
  expect(recordsOf('veepooSendTurnWristBrightScreenDataManger').at(-1)).toEqual({ switch: 'stop', startTime: '08:00', endTime: '22:00', deviceLevel: 5 })

  const before = recordsOf('veepooSendLightUpTimeDataManager').length
  // The watch holds 20 already, so no record may be sent.
  setSeconds(20)
  await runFor(1000)
  expect(recordsOf('veepooSendLightUpTimeDataManager').length).toBe(before)
  dropNow()
  await runFor(20)
  // This change can't reach the watch, so the row must still say 20.
  setSeconds(60)
  await runFor(1000)
  expect(rows.value).toMatchObject([{ hasSwitch: true, isOn: false }, { status: '20秒' }])
})
