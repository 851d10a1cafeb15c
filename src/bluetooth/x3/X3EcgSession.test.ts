/*
 * Runs ECG rounds on a simulated X3 by way of the runtime functions, on a simulated clock. Before
 * each test the watch is connected, has reported and has fresh handlers subscribed. The tests then
 * start a round and let it end, fail, be stopped or be cut off, and look at three things: the
 * calls of the handlers, the commands written to the watch, and whether the watch is free again
 * afterwards.
 */
import type { X3WatchManager } from './X3WatchManager'
import type { Watch } from '~demo/devices/watches'
import type { SimulatedX3 } from '~demo/devices/x3'
import { beforeEach, expect, it, vi } from 'vitest'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { linkTo } from '~demo/devices/central'
import { senses } from '~demo/devices/sensors'
import { dropNow } from '~demo/devices/switches'
import { deviceOf } from '~demo/devices/watches'
import { setX3Modes } from '~demo/devices/x3'
import { failBleCall } from '~demo/phone/ble'
import { MOTHER } from '~demo/server/data/cast'
import { connectAndReport, recordWrites, runFor, runUntil, settled, startWithWatch } from '~tests/unit/watches'
import { commandsIn } from '~tests/unit/x3'
import { disconnectWatch, reportWatchData, startWatchEcg, stopWatchEcg, subscribeWatchEcg, teardownWatchEcg, watchInvoker } from '../runtime'

const newHandlers = () => ({ onProgress: vi.fn(), onWaveform: vi.fn(), onEnd: vi.fn(), onError: vi.fn() })
/**
 * An ordinary command serves as the probe: it is rejected with 30108 while a round holds the
 * watch, and answered otherwise.
 */
const askWatch = () => settled(watchInvoker<X3WatchManager>()({ method: 'getHeartRateWarning' }))
const isCollecting = () => useWatchStatusStore().isEcgCollecting

let watch: Watch
let device: SimulatedX3
let handlers: ReturnType<typeof newHandlers>

beforeEach(async () => {
  watch = startWithWatch('X3', MOTHER)
  device = deviceOf(watch) as SimulatedX3
  await connectAndReport()
  await subscribeWatchEcg(handlers = newHandlers())
})

/**
 * The store, the watch and the command queue must agree. A scope left open would show only in the
 * last check.
 */
async function expectWatchFree() {
  expect(isCollecting()).toBe(false)
  expect(device.isMeasuringEcg).toBe(false)
  expect(await askWatch()).toMatchObject({ threshold: 120 })
}

it('runs to its end with the watch to itself, and acknowledges nothing meanwhile', async () => {
  const writes = recordWrites(watch)
  await settled(startWatchEcg())
  expect(isCollecting()).toBe(true)
  await expect(askWatch()).rejects.toMatchObject({ code: 30108 })
  await runUntil(() => handlers.onEnd.mock.calls.length)

  // One write in the whole round: the start, whose 0x36 is the 54 of "5/54". An acknowledgement of
  // any ECG notification would add a second entry.
  expect(writes).toEqual([expect.stringMatching(/^AB 40 00 06 8D CF .. .. 05 00 36 00 01 01$/)])
  const [last] = handlers.onProgress.mock.lastCall!
  expect(last.progress).toBe(100)
  expect(Math.abs(last.bpm - senses(watch)('heartRate', Date.now()))).toBeLessThan(15)
  const samples = handlers.onWaveform.mock.calls.flatMap(([wave]) => wave.samples)
  // At 250 samples a second the round must have brought 30 seconds of them, give or take half a
  // second. The peak on the next line may be 5 off 600.
  expect(samples.length / 250).toBeCloseTo(30, 0)
  expect(Math.max(...samples)).toBeCloseTo(600, -1)
  expect(handlers.onWaveform).toHaveBeenLastCalledWith({ deviceType: 'X3', sampleRate: 250, samples: expect.any(Array) })
  await expectWatchFree()
})

it('reports a failed measurement, and can be started again', async () => {
  setX3Modes({ failsEcg: true })
  await settled(startWatchEcg())
  await runFor(10_000)
  expect(handlers.onError.mock.calls).toEqual([[{ code: 'ECG_MEASURE_FAILED', message: '测量失败，请重新测量' }]])
  expect(handlers.onEnd).not.toHaveBeenCalled()
  await expectWatchFree()

  // The failure must leave nothing behind that blocks a new round. After its first second, one of
  // thirty, progress is 100 / 30, cut to 3.
  setX3Modes({ failsEcg: false })
  await settled(startWatchEcg())
  await runFor(1100)
  expect(handlers.onProgress.mock.lastCall![0].progress).toBe(3)
})

it('passes on only rising progress of this round, to the newest handlers, and one end', async () => {
  // The simulated watch ignores what is written to it, so the handlers hear only the notifications
  // sent by hand below.
  device.onWrite = () => {}
  await settled(startWatchEcg())
  // The round is already running, yet the handlers subscribed now get its notifications, because
  // the session looks them up at each call.
  await subscribeWatchEcg(handlers = newHandlers())
  const notify = (characteristic: string, ...fromKind: number[]) => linkTo(watch.mac)!.notify(characteristic, [0xAB, 0, 0, 0, 0, 0, 0, 1, 5, 0, ...fromKind])
  const progress = (percent: number) => notify('FF0A', 2, 70, 0, 0, 0, 0, 0, 0, percent)

  // The watch has not yet reported the start of the round, so this 90 is dropped. Were it kept,
  // the 30 and 50 below would look like steps backwards.
  progress(90)
  notify('FF0A', 3, 0, 8)
  notify('FF0A', 1)
  // 30 passes, 20 falls back, 101 is out of range, and 50 passes.
  for (const percent of [30, 20, 101, 50])
    progress(percent)
  notify('FF03', 56, 0, 1, 2)
  notify('FF0A', 0)
  notify('FF0A', 4, 4)
  await runFor(200)

  expect(handlers.onProgress.mock.calls).toEqual([[{ bpm: 70, progress: 30 }], [{ bpm: 70, progress: 50 }]])
  expect(handlers.onWaveform).toHaveBeenCalledOnce()
  expect(handlers.onEnd).toHaveBeenCalledOnce()
  expect(handlers.onError).not.toHaveBeenCalled()
})

// The last column counts the ECG switches written: start and stop make 2, but after a drop there
// is no link left to carry the stop.
it.each([
  ['the user’s stop', () => settled(stopWatchEcg()), 2],
  ['a teardown', () => settled(teardownWatchEcg()), 2],
  ['hiding the app', () => settled(disconnectWatch()), 2],
  ['a drop', dropNow, 1],
])('ends without a word to the handlers at %s', async (_, end, switches) => {
  const writes = recordWrites(watch)
  await settled(startWatchEcg())
  await runFor(3000)
  await end()
  // Longer than a whole round of 30 seconds, so a measurement that was still running would have
  // reported its end by now.
  await runFor(40_000)
  expect(commandsIn(writes).filter(command => command === '5/54')).toHaveLength(switches)
  expect(handlers.onEnd).not.toHaveBeenCalled()
  expect(handlers.onError).not.toHaveBeenCalled()
  expect([isCollecting(), device.isMeasuringEcg]).toEqual([false, false])
})

it('stops the watch when the page is left while the start still waits for its write', async () => {
  await askWatch()
  // Not awaited: the teardown has to be asked for while the start is pending. It queues behind the
  // start and so finds a round to stop.
  const starting = startWatchEcg()
  await runFor(200)
  await settled(Promise.all([starting, teardownWatchEcg()]))
  await runFor(2000)
  await expectWatchFree()
})

it('is not ended by the late teardown of the page before', async () => {
  await settled(startWatchEcg())
  // The new page subscribes and starts before this teardown is through. Its handlers survive
  // because startEcg picks them up when it is called, before the teardown clears them.
  void teardownWatchEcg()
  await runFor(100)
  await subscribeWatchEcg(handlers = newHandlers())
  await settled(startWatchEcg())
  await runUntil(() => handlers.onEnd.mock.calls.length)
  // One call a second for the full 30 seconds: the new round was not cut short.
  expect(handlers.onProgress).toHaveBeenCalledTimes(30)
})

it('is refused while a report reads the watch, and leaves the watch free when it can’t start', async () => {
  appCache.remove('REPORT_TIME')
  // The catch keeps a failed report from surfacing as an unhandled rejection while the test waits
  // for the start.
  const report = reportWatchData().catch(() => {})
  await runFor(100)
  await expect(settled(startWatchEcg())).rejects.toMatchObject({ code: 30108 })
  await settled(report)

  // Here the start fails after it has claimed the watch, so it has to give up its scope itself.
  failBleCall('setNotify', 10008)
  await expect(settled(startWatchEcg())).rejects.toMatchObject({ code: 20304 })
  await expectWatchFree()
})
