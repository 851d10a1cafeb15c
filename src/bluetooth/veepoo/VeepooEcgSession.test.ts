/*
 * Runs ECG measurements through the runtime against a demo Veepoo watch and checks what the view's
 * handlers hear, when the stop command goes out and whether the store still says that a
 * measurement is on. `ready` connects and subscribes, leaving the demo watch to play a whole
 * measurement. `scripted` takes over the start command instead, so that `say` alone decides what
 * is heard. Time is moved by the `run` helpers, which lets the ten-second limit be tested from
 * both sides.
 */
import type { VeepooNotification } from '@/platform/veepoo'
import type { SdkLine } from '~demo/devices/veepoo'
import { expect, it, vi } from 'vitest'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { dropNow } from '~demo/devices/switches'
import { invoke, startWithVeepoo } from '~tests/unit/veepoo'
import { connectAndReport, runFor, runUntil, settled, showApp } from '~tests/unit/watches'
import { disconnectWatch, startWatchEcg, stopWatchEcg, subscribeWatchEcg, teardownWatchEcg } from '../runtime'

const isCollecting = () => useWatchStatusStore().isEcgCollecting
/**
 * Without content, a progress of 100 is an empty one, which starts the wait for the result.
 */
const progress = (percent: number, content: object = {}) => ({ type: 42, name: 'ecg测量', dataType: 1, progress: percent, content })
const wave = (...content: unknown[]) => ({ type: 42, name: 'ecg波形数据', content })

async function ready(model?: string) {
  const { answers } = startWithVeepoo(model)
  await connectAndReport()
  const handlers = { onProgress: vi.fn(), onWaveform: vi.fn(), onResult: vi.fn(), onError: vi.fn() }
  await subscribeWatchEcg(handlers)
  return { ...handlers, start: answers.veepooSendECGmeasureStartDataManager, stop: answers.veepooSendECGmeasureStopDataManager }
}

/** A measurement in which the watch says only what the test makes it say. */
async function scripted() {
  const bed = await ready()
  let line: SdkLine
  // Replaces the demo watch's own answer and keeps the line of the latest start, so after a
  // restart `say` speaks to the new measurement.
  bed.start.mockImplementation((_, given) => line = given)
  await startWatchEcg()
  function say(...notifications: VeepooNotification[]) {
    notifications.forEach(line.notify)
    return runFor(100)
  }
  return { ...bed, say }
}

it.each(['X5', 'ET620'])('measures with the %s up to the result, and has the watch to itself meanwhile', async (model) => {
  const { onProgress, onWaveform, onResult, onError, stop } = await ready(model)
  await startWatchEcg()
  expect(isCollecting()).toBe(true)
  // The measurement holds the watch, so another command is refused at once and not queued.
  await expect(invoke({ method: 'getAlarmClock' })).rejects.toMatchObject({ code: 30108 })

  await runUntil(() => onResult.mock.calls.length)
  const [last] = onProgress.mock.lastCall!
  expect(last).toMatchObject({ progress: 100, bpm: last.HR2PerMinute })
  expect(onResult).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ heartRate: last.bpm, respiratoryRate: last.BR2PerMinute, hrv: last.Hrv, QTC: 402 }))
  // The same for both models, since the view draws them by the ranges of the X5.
  expect(onWaveform).toHaveBeenCalledWith({ deviceType: 'X5', sampleRate: 250, samples: expect.any(Array) })

  await teardownWatchEcg()
  expect(stop).toHaveBeenCalledOnce()
  expect(isCollecting()).toBe(false)
  expect(await settled(invoke({ method: 'getAlarmClock' }))).toEqual([])
  expect(onError).not.toHaveBeenCalled()
})

it('takes the baseline out of the wave, anew and only once in each measurement', async () => {
  const { say, onWaveform, stop } = await scripted()
  await say(wave(50, 60))
  // A start while one runs stops the earlier measurement first, hence the one stop.
  await startWatchEcg()
  expect(stop).toHaveBeenCalledOnce()
  onWaveform.mockClear()
  await say(wave(0, null, 0.00005, '2', '', 'x'), wave(), wave(2, 3))
  // Two calls for three waves: the empty one reaches no handler. The leading zeros show that
  // nothing is left of the baseline of 50 and 60, and the 0 and 114 that the filter runs on into
  // the next batch.
  expect(onWaveform.mock.calls.map(([{ samples }]) => samples)).toEqual([[0, 0, 0], [0, expect.closeTo(114)]])
})

it('gives up at the fourth wear failure in a row, and stops the watch even if the view tears down at once', async () => {
  const { say, onError, stop } = await scripted()
  onError.mockImplementation(() => teardownWatchEcg())
  const off = progress(5, { wearStatus: 'wearNotPass' })
  // The count goes 1, 2, 3, back to 0 at the pass, then 1, 2, stays 2 at the progress without a
  // status, and ends at 3, one short of the limit.
  await say(off, off, off, progress(6, { wearStatus: 'wearPass' }), off, off, progress(7), off)
  expect(onError).not.toHaveBeenCalled()
  // The first of these is the fourth in a row. The second finds the measurement over and is not
  // counted.
  await say(off, off)
  expect(onError).toHaveBeenCalledExactlyOnceWith({ code: 'ECG_WEAR_FAILED', message: '请将手指放在手表电极上' })
  // The teardown from inside the handler joins the stop that the failure began, so the watch gets
  // one command.
  expect(stop).toHaveBeenCalledOnce()
  expect(isCollecting()).toBe(false)
})

it.each([
  ['an empty last progress', progress(100, { Hrv: '' })],
  ['the word that the result is being prepared', { type: 42, name: 'ecg测量', dataType: 5 }],
])('waits ten seconds after %s, and takes no diagnosis for the result', async (_, notification) => {
  const { say, onError, onResult, stop } = await scripted()
  await say(notification)
  await runFor(9000)
  // About nine seconds in. Were the wait to begin anew here, it would end near nineteen seconds
  // and the error expected below would not come.
  await say(notification, { type: 42, name: 'ecg测量', dataType: 2, content: { heartRate: 70 } })
  expect(onError).not.toHaveBeenCalled()
  await runFor(1000)
  expect(onError).toHaveBeenCalledExactlyOnceWith({ code: 'ECG_RESULT_TIMEOUT', message: '未收到心电测量结果' })
  expect(stop).toHaveBeenCalledOnce()
  expect(onResult).not.toHaveBeenCalled()
})

it('takes a result that comes within those ten seconds', async () => {
  const { say, onError, onResult } = await scripted()
  // The empty progress starts the wait and the second ends it. Its heart rate per minute is 0, so
  // the result takes the 71 of the other field.
  await say(progress(100), progress(100, { HR2PerMinute: 0, HR1PerSecond: 71 }))
  await runFor(20_000)
  expect(onResult).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ heartRate: 71 }))
  expect(onError).not.toHaveBeenCalled()
})

it.each([
  ['a stop', stopWatchEcg, 1],
  ['a disconnect', disconnectWatch, 1],
  ['a drop', async () => dropNow(), 0],
])('tells the view nothing after %s', async (_, end, stops) => {
  const { say, onProgress, onError, stop } = await scripted()
  // Leaves the result timer running, so the end has to clear it as well as silence the listener.
  await say(progress(100))
  await settled(end())
  await say(progress(100))
  // Twice the limit, so that a timer left behind would have shown itself as an error.
  await runFor(20_000)
  expect(stop).toHaveBeenCalledTimes(stops)
  expect(isCollecting()).toBe(false)
  expect(onProgress).toHaveBeenCalledOnce()
  expect(onError).not.toHaveBeenCalled()
})

it('does not start while a report reads the watch', async () => {
  const { answers } = startWithVeepoo()
  await showApp()
  // Waits until the report has sent its first read and so holds the watch.
  await runUntil(() => answers.veepooSendReadDailyDataManager.mock.calls.length)
  await expect(startWatchEcg()).rejects.toMatchObject({ code: 30108 })
  expect(isCollecting()).toBe(false)
  // The failed start has released its round, so there is nothing left to stop.
  await teardownWatchEcg()
  await runFor(5000)
  expect(answers.veepooSendECGmeasureStopDataManager).not.toHaveBeenCalled()
})

it('hears each progress once on a later link, though the SDK keeps the listeners of the earlier ones', async () => {
  const { onProgress } = await ready()
  dropNow()
  await runFor(10_000)
  await subscribeWatchEcg({ onProgress })
  await startWatchEcg()
  await runFor(2500)
  // A listener of the earlier link that still passed things on would show here as a percentage
  // heard twice.
  expect(onProgress.mock.calls.map(([{ progress }]) => progress)).toEqual([0, 3, 6])
})
