/*
 * Runs reports of a simulated watch against a simulated kit and back end, then compares the kit
 * calls, the upload requests and the readings that arrived with what the watch holds. A test
 * either lets the connection start its own report, or goes through connectQuietly and report to
 * get the outcome itself. Time passes through runFor, runUntil and settled, so the order of waits,
 * faults and checks decides which phase a fault hits.
 */
import type { BluetoothDataUpload } from '@/domain/watch/uploads'
import type { Watch } from '~demo/devices/watches'
import type { MeasuredType } from '~demo/server/data/readings/measurement'
import { describe, expect, it, vi } from 'vitest'
import { bluetoothLogger } from '@/bluetooth/logger'
import { reportWatchData } from '@/bluetooth/runtime'
import { useUserStore } from '@/store/modules/user'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { storedIn } from '~demo/devices/sensors'
import { dropNow } from '~demo/devices/switches'
import { setHistorySize } from '~demo/devices/watches'
import { failWearKitCall } from '~demo/phone/huaweiWear'
import { FATHER, MOTHER } from '~demo/server/data/cast'
import { envelope, host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { connectAndReport, gapNotes, giveWatch, reportsAnnounced, runFor, runUntil, settled, showApp, START, startWithWatch, uploadedBy } from '~tests/unit/watches'
import { recordKitCalls } from '~tests/unit/wearKit'

const LONG = 600_000
/**
 * In minutes, as setHistorySize takes it: 1800 reach six hours past the 1440 of the first phase,
 * so that the second phase has readings to bring too.
 */
const THIRTY_HOURS = 30 * 60
const TYPES_OF_BOTH: MeasuredType[] = ['sleep', 'heartRate', 'bloodOxygen', 'steps', 'stress', 'apnoea', 'pulseRhythm']

const isUpload = ({ url }: { url: string }) => url.includes('data/upload')
const uploads = (): BluetoothDataUpload[] => host.requests.filter(isUpload).map(({ data }) => data)
const uploadedTypes = () => [...new Set(uploads().map(({ dataType }) => dataType))]
const reportEnded = () => runUntil(() => !useWatchStatusStore().isReporting, LONG)

/**
 * Readings after START are left out on both sides, since a report can't be expected to hold what
 * was measured after it. The check for more than none keeps an empty store from passing as equal
 * to an empty upload.
 */
function expectAllUploaded(watch: Watch, types = TYPES_OF_BOTH) {
  const untilStart = ({ time }: { time: number }) => time <= START
  for (const type of types) {
    const taken = storedIn(watch, type).filter(untilStart)
    expect(taken.length, type).toBeGreaterThan(0)
    expect(uploadedBy(watch, type).filter(untilStart), type).toEqual(taken)
  }
}

/** Connected, with the automatic report kept back, so that the test gets the outcome of its own. */
async function connectQuietly(minutes = 30) {
  const watch = startWithWatch('HUAWEI_10')
  setHistorySize(minutes)
  // A report time of just now is what keeps the automatic report back. It is removed after the two
  // seconds, so that it can't influence the test's own report.
  appCache.set('REPORT_TIME', Date.now())
  await showApp()
  await runFor(2000)
  appCache.remove('REPORT_TIME')
  // Recording starts only here, so calls made while connecting are not counted.
  return { watch, kit: recordKitCalls() }
}

const report = async (isPullAll = false) => (await settled(reportWatchData({ isPullAll }), LONG))!

it.each([
  ['HUAWEI_10', [], ['SLEEP', 'HEALTH_VITALS', 'OSA', 'HEART_RATE_ABNORMALITY_ANALYSIS', 'EMOTIONAL_HEALTH']],
  ['HUAWEI-H9D20', ['bloodPressure', 'temperature'], ['SLEEP', 'HEALTH_VITALS', 'BLOOD_PRESSURE', 'TEMPERATURE', 'OSA', 'HEART_RATE_ABNORMALITY_ANALYSIS']],
] as const)('brings all that a %s has measured to the back end, the last day first', async (model, own, dataTypes) => {
  const watch = startWithWatch(model)
  setHistorySize(THIRTY_HOURS)
  const kit = recordKitCalls()
  // Long enough for the first phase's uploads but not for the second's, so each type is expected
  // exactly once, in the order of the type table.
  await connectAndReport(15_000)
  expect(uploads().map(({ dataType }) => dataType)).toEqual(dataTypes)
  // One reading a minute over the last 24 hours gives 1440; the other six hours must still be
  // missing at this point.
  expect(uploadedBy(watch, 'heartRate')).toHaveLength(24 * 60)
  await reportEnded()

  expectAllUploaded(watch, [...TYPES_OF_BOTH, ...own])
  expect(reportsAnnounced()).toBe(1)
  // With nothing uploaded yet, the offset is the floor of seven days, 604,800 seconds back. The
  // precision of -2 allows a difference of up to 50 seconds.
  expect(uploads()[0]).toMatchObject({ userId: FATHER, deviceId: watch.serial, deviceType: model, currentOffset: expect.closeTo(START / 1000 - 604_800, -2) })
  expect(kit.of('getHistoryCoreSleepData')[0]).toMatchObject({ age: useUserStore().userInfo.age, gender: 1 })
  expect(kit.of('getHistorySleepBreathePauseData')[0].identify).toBe(watch.mac)
})

it('merges the two phases, then reads only the last day and no sleep, unless it is to pull all', async () => {
  const { kit } = await connectQuietly(THIRTY_HOURS)
  const { HEALTH_VITALS } = await report()
  // One trace ID from each phase, joined by mergeEntries.
  expect(HEALTH_VITALS).toMatchObject({ status: true, traceId: [expect.any(String), expect.any(String)] })

  kit.take()
  await runFor(300_000)
  await report()
  // Sleep is missing because its offset now lies on the current day, and each other type is read
  // once because its offset lies within the last 24 hours, which leaves the second phase empty.
  expect(kit.take()).toEqual(['getHistoryRoutineHealthData', 'getHistorySleepBreathePauseData', 'getHistoryPulseWaveArrhythmiaAnalysisData', 'getHistoryEmotionalHealthData'])

  appCache.remove('REPORT_TIME')
  await report(true)
  // Pulling all starts seven days back again: one slice of sleep in the first phase and six
  // evenings-to-evenings in the second.
  expect(kit.of('getHistoryCoreSleepData')).toHaveLength(7)
})

it('has no new data when the watch has none, in whatever words the kit says so', async () => {
  const { watch, kit } = await connectQuietly()
  // The watch holds nothing from before a moment that the test doesn't reach.
  Object.assign(watch, { holdsSince: START + 55_000 + LONG, wasCleared: true })
  failWearKitCall('getHistoryRoutineHealthData', { success: { resultCode: 0, message: '无数据' } })
  const errors = vi.spyOn(bluetoothLogger, 'error')
  await expect(report()).rejects.toMatchObject({ name: 'ReportError', code: 30101 })
  // Seven sleep reads are one for each slice, so an answer without data was neither retried nor
  // logged as an error, and no success was announced.
  expect([errors.mock.calls, kit.of('getHistoryCoreSleepData').length, reportsAnnounced()]).toEqual([[], 7, 0])
})

// The expected attempts follow from seven slices, two phases and three tries: 7 × 3 = 21 when each
// slice is tried to the end, 2 × 3 = 6 when the type is given up after its first slice in each
// phase, and 2 × 1 = 2 when there is no retry. Losing the link also costs the types that come
// after this one in the table.
describe('a read that keeps failing', () => {
  const OTHERS = ['SLEEP', 'HEALTH_VITALS', 'HEART_RATE_ABNORMALITY_ANALYSIS', 'EMOTIONAL_HEALTH']

  // The first phase has one slice of this type, the second six.
  it.each([
    ['for an unknown reason is tried three times for each slice', { resultCode: 9 }, 21, OTHERS],
    ['with a strange answer is too', { success: { resultCode: 0, message: '?' } }, 21, OTHERS],
    ['by time-out ends its type for the phase', 'no answer', 6, OTHERS],
    ['over its data ends its type at once', { message: { errCode: 20501 } }, 2, OTHERS],
    ['for want of a link ends the phase, which uploads what it has', { resultCode: 1, cause: { code: 20203 } }, 2, ['SLEEP', 'HEALTH_VITALS']],
  ] as const)('%s', async (_, fault, attempts, dataTypes) => {
    const { watch, kit } = await connectQuietly()
    failWearKitCall('getHistorySleepBreathePauseData', fault, Infinity)
    await report()
    expect([kit.of('getHistorySleepBreathePauseData').length, uploadedTypes()]).toEqual([attempts, dataTypes])

    // Zero lifts the fault, and the next report has to make up for all that the failed one left
    // out.
    failWearKitCall('getHistorySleepBreathePauseData', fault, 0)
    await runFor(300_000)
    await report()
    expectAllUploaded(watch)
  })
})

it('takes no frames from a read that has failed', async () => {
  const { watch, kit } = await connectQuietly()
  failWearKitCall('getHistoryRoutineHealthData', { success: { resultCode: 5, message: { funcName: 'finished', value: { data_frame_list: [{ type: 'heartRate', time: 1, value: 0 }] } } } })
  await report()
  // The failed first try, its retry and the single slice of the second phase. The frame says that
  // it is finished, but its result code must be checked before its content counts.
  expect(kit.of('getHistoryRoutineHealthData')).toHaveLength(3)
  expectAllUploaded(watch)
})

describe('a failing back end', () => {
  // A failing offset query ends the report before anything is read, hence 0 reads; a failing
  // upload ends it after the first phase's single read of vitals, hence 1.
  it.each([['offset/query', 30106, 0], ['data/upload', 30104, 1]])('at %s ends the report with %i before the second phase', async (path, code, reads) => {
    const { kit } = await connectQuietly()
    host.intercept = ({ url }) => url.includes(path) ? envelope({ code: 500 }) : undefined
    await expect(report()).rejects.toMatchObject({ name: 'ReportError', code })
    // Outlasts the 500 ms by which an announcement is delayed, so a wrong one would be counted.
    await runFor(1000)
    expect([kit.of('getHistoryRoutineHealthData').length, reportsAnnounced()]).toEqual([reads, 0])
  })

  it('in the second phase leaves the report a success, and the next one fills the gap', async () => {
    const { watch } = await connectQuietly(THIRTY_HOURS)
    // Uploads begin to fail once the success is announced, which happens after the first phase has
    // uploaded.
    host.intercept = request => isUpload(request) && reportsAnnounced() ? envelope({ code: 500 }) : undefined
    // The status stays true from the first phase while the error comes from the second.
    expect((await report()).HEALTH_VITALS).toMatchObject({ status: true, error: { code: 30108 } })
    host.intercept = undefined
    await runFor(300_000)
    await report()
    expectAllUploaded(watch)
    expect(gapNotes()).toEqual([])
  })
})

describe('the days that a sign-out has kept the second phase from bringing', () => {
  async function signOutBetweenPhases() {
    const watch = startWithWatch('HUAWEI_10')
    setHistorySize(THIRTY_HOURS)
    await connectAndReport()
    await settled(useUserStore().logout())
    await runFor(1000)
    // Makes sure that the sign-out really came before the second phase was through; otherwise the
    // tests below would prove nothing.
    expect(uploadedBy(watch, 'stress').length).toBeLessThan(storedIn(watch, 'stress').length)
    return watch
  }

  it('come with their owner’s next report, whoever has reported meanwhile', async () => {
    const watch = await signOutBetweenPhases()
    giveWatch(MOTHER, 'HUAWEI_10')
    // The other person reports first, so the owner's note has to outlive a foreign report and
    // sign-out.
    for (const person of [MOTHER, FATHER]) {
      signInAs(person)
      await connectAndReport()
      await reportEnded()
      await settled(useUserStore().logout())
    }
    expectAllUploaded(watch)
    expect(gapNotes()).toEqual([])
  }, 30_000)

  it('are forgotten once no report could reach them', async () => {
    await signOutBetweenPhases()
    // Moves the clock and lets the cache drop what has expired. Offsets are clamped to seven days
    // back, so after nine days no report could read the noted days any more.
    const notesAfter = (days: number) => {
      vi.setSystemTime(START + days * 86_400_000)
      appCache.selfInspection()
      return gapNotes().length
    }
    expect([notesAfter(7), notesAfter(9)]).toEqual([1, 0])
  })
})

// The moments are spread over the report so that the interruption meets it at different stages.
describe.each([100, 1300, 2300, 4000, 11_000])('after %i ms of a report', (moment) => {
  async function startReport() {
    const connected = await connectQuietly(THIRTY_HOURS)
    // The catch is attached at once, so a rejection during runFor is handled, and the outcome
    // becomes the bare error code.
    const outcome = reportWatchData().catch(({ code }) => code)
    await runFor(moment)
    return { ...connected, outcome }
  }

  it('a drop aborts it, and the next link’s report leaves nothing out', async () => {
    const { watch, outcome } = await startReport()
    dropNow()
    // The abort must come through within 100 ms instead of waiting for a read or a retry pause to
    // end.
    expect(await settled(outcome, 100)).toBe(30105)
    await runUntil(() => useWatchStatusStore().isReporting)
    await reportEnded()
    expectAllUploaded(watch)
  })

  it('a sign-out ends all reading and uploading', async () => {
    const { kit, outcome } = await startReport()
    await settled(useUserStore().logout())
    // Someone else signs in at once, so any read, upload or announcement left over from the old
    // report would fall into the new session and change the counts.
    signInAs(MOTHER)
    const before = [uploads().length, reportsAnnounced()]
    kit.take()
    await runFor(60_000)
    expect([await outcome, kit.take(), uploads().length, reportsAnnounced()]).toEqual([30105, [], ...before])
  })
})
