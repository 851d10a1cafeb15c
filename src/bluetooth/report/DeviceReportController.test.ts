/*
 * Drives the shared controller through fake sessions under fake timers, so ten-minute and
 * five-minute limits are reached by moving the clock. Each test starts runs through one or more
 * drivers, moves time to just before and just after a limit, and compares the error code, the
 * store flag and the cached time of the last success. The last table checks the retry helper by
 * itself.
 */
import type { ControlledSession, WatchReportResult } from '.'
import type { WatchReportParams } from '@/domain/watch/uploads'
import { beforeEach, expect, it, vi } from 'vitest'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { createReportError, deviceReportController, retryOperation } from '.'

const pass = vi.advanceTimersByTimeAsync
/**
 * Keys are the positions: `resultOf(false, true)` gives `{ 0: { status: false, data: {} }, 1: {
 * status: true, data: {} } }`.
 */
const resultOf = (...statuses: boolean[]) => Object.fromEntries(statuses.map((status, index) => [index, { status, data: {} }])) as WatchReportResult

/** A driver's pair, whose sessions do what each run gives them. */
function driver(more: Partial<ControlledSession<WatchReportParams>> = {}) {
  // The manager is the pull function itself, so each run brings its own behaviour to the same
  // driver.
  const pair = deviceReportController.createDeviceController((pullData: () => Promise<WatchReportResult>) => ({
    isAborted: false,
    abortReason: '',
    // Sets the flags without stopping the pull, so an aborted run stays active until its pull
    // settles.
    abort(abortReason) {
      Object.assign(this, { isAborted: true, abortReason })
    },
    pullData,
    ...more,
  }))
  // A failure comes back as a value, so that tests can read its code without a try block.
  return { abort: pair.abort, run: (pull = async () => resultOf(true)) => pair.run({ isPullAll: true }, pull).catch(error => error) }
}

const failsAfter = (milliseconds: number) => () => new Promise<never>((_, reject) => setTimeout(reject, milliseconds, new Error('x')))

beforeEach(() => void vi.useFakeTimers())

it('runs one report at a time, and the request that finds a stale one only aborts it', async () => {
  const first = driver().run(failsAfter(700_000))
  // Exactly 600,000 ms is not yet stale: this request is refused and aborts nothing.
  await pass(600_000)
  expect([(await driver().run()).code, useWatchStatusStore().isReporting]).toEqual([30111, true])
  await pass(1)
  expect((await driver().run()).code).toBe(30111)
  // The pull rejects at 700,000 ms with a plain error, which the abort reason replaces.
  await pass(100_000)
  expect(await first).toMatchObject({ code: 30105, details: { reason: '上报状态标记超时' } })
  expect([useWatchStatusStore().isReporting, await driver().run()]).toEqual([false, resultOf(true)])
})

it('rests five minutes after a success, even a partial one, but not after the clock was set back', async () => {
  const { run } = driver()
  await run(async () => resultOf(false, true))
  await pass(299_999)
  // A flag with no run behind it must be cleared even when the interval then refuses the request.
  useWatchStatusStore().isReporting = true
  expect(await run()).toMatchObject({ code: 30112, details: { reportIntervalSeconds: 300 } })
  expect(useWatchStatusStore().isReporting).toBe(false)
  await pass(1)
  expect(await run()).toEqual(resultOf(true))
  // One day back makes the elapsed time -86,400,000 ms, which counts as passed.
  vi.setSystemTime(Date.now() - 86_400_000)
  expect(await run()).toEqual(resultOf(true))
})

it.each<[number, () => Promise<WatchReportResult>]>([
  [30109, async () => ({})],
  [30104, async () => resultOf(false, false)],
  [30101, () => Promise.reject(createReportError(30101))],
  [30999, () => Promise.reject(createReportError(42))],
  // A command's time-out has the number of "no new data".
  [30999, () => Promise.reject(Object.assign(new Error('x'), { name: 'CommandError', code: 30101 }))],
])('fails with %i, starts no rest, and is idle again although the scope can’t be released', async (code, pull) => {
  expect(await driver({ releaseCommandScope: () => JSON.parse('{') }).run(pull)).toMatchObject({ name: 'ReportError', code })
  expect([appCache.get('REPORT_TIME'), useWatchStatusStore().isReporting]).toEqual([false, false])
})

it('lets only its own driver abort a run, and says so when the watch is free', async () => {
  // Even a failing wait must end the abort with true, after its 500 ms.
  const own = driver({ waitDeviceReadFinished: failsAfter(500) })
  const run = own.run(failsAfter(1000))
  expect(await driver().abort('not mine')).toBe(false)
  const aborted = vi.fn()
  own.abort('T1 蓝牙连接已断开').then(aborted)
  await pass(499)
  expect(aborted).not.toHaveBeenCalled()
  await pass(501)
  expect([aborted.mock.calls, (await run).details, await own.abort()]).toEqual([[[true]], { reason: 'T1 蓝牙连接已断开' }, false])
})

it.each<[unknown[], number[], unknown]>([
  [['a', 'b'], [0, 1000, 3000], 'done'],
  [['a', 'b', 'c'], [0, 1000, 3000], 'c'],
  [[{ code: 30105 }], [0], { code: 30105 }],
])('tries an operation that fails with %j at %j', async (failures, times, outcome) => {
  const start = Date.now()
  const tried: number[] = []
  const result = retryOperation(async () => {
    // `push` returns the number of tries so far, so try n throws failure n while there is one.
    if (tried.push(Date.now() - start) <= failures.length)
      throw failures[tried.length - 1]
    return 'done'
  }).catch(failure => failure)
  await pass(60_000)
  expect([tried, await result]).toEqual([times, outcome])
})
