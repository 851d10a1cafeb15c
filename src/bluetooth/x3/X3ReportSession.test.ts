/*
 * Reads the history of a simulated X3 and follows each record from the watch to the simulated back
 * end. The watch forgets its records once command 5/28 confirms them, so the tests centre on that
 * moment: records have to be whole and in the phone's storage before it, and have to outlast
 * failed uploads, expired sessions and dropped links after it. Most checks compare three lists:
 * what the watch has measured, what it has given up, and what the back end has received.
 */
import type { Watch } from '~demo/devices/watches'
import type { SimulatedX3 } from '~demo/devices/x3'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { setAuthExpiredHandler } from '@/api/authExpired'
import { handleAuthExpired } from '@/services/authExpired'
import { useUserStore } from '@/store/modules/user'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'
import { storedIn } from '~demo/devices/sensors'
import { dropNow } from '~demo/devices/switches'
import { deviceOf, setHistorySize } from '~demo/devices/watches'
import { setX3Modes } from '~demo/devices/x3'
import { givenUpBy } from '~demo/devices/x3/history'
import { recordLayouts } from '~demo/devices/x3/layout'
import { FATHER, MOTHER } from '~demo/server/data/cast'
import { uploadedReadings } from '~demo/server/data/readings/uploaded'
import { envelope, host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { connectAndReport, giveWatch, recordWrites, reportsAnnounced, runFor, runUntil, settled, showApp, startWithWatch, uploadedBy } from '~tests/unit/watches'
import { commandsIn } from '~tests/unit/x3'
import { unsentUploads } from '../report/unsentUploads'
import { disconnectWatch, reportWatchData, startWatchEcg, stopWatchEcg } from '../runtime'

/**
 * The simulator's names for single kinds of readings. DATA_TYPES below names the uploads, in the
 * order in which they are sent.
 */
const TYPES = recordLayouts.flatMap(layout => layout.types)
const DATA_TYPES = ['BLOOD_OXYGEN', 'BLOOD_PRESSURE', 'HEART_RATE_TEMPERATURE', 'STEP', 'SLEEP']

const isUpload = ({ url }: { url: string }) => url.endsWith('/data/upload')
const uploadsSent = () => host.requests.filter(isUpload).map(request => request.data)
/**
 * Reads the phone's store for MOTHER whoever is signed in, which the test with her husband relies
 * on.
 */
const unsentTypes = () => unsentUploads.of(MOTHER).map(({ record }) => record.dataType)

let watch: Watch
let writes: string[]

beforeEach(() => {
  watch = startWithWatch('X3', MOTHER)
  writes = recordWrites(watch)
})

const isConfirmed = () => commandsIn(writes).includes('5/28')
/**
 * What the watch has forgotten. If this equals onBackEnd, nothing was lost on the way and nothing
 * arrived twice.
 */
const givenUp = () => TYPES.flatMap(type => givenUpBy(watch, type))
const onBackEnd = () => TYPES.flatMap(type => uploadedBy(watch, type))

/**
 * Requests other than the named uploads get undefined and are answered as usual, so a test can
 * fail one type alone.
 */
function failUploads(answer: object = { code: 500 }, dataTypes = DATA_TYPES) {
  host.intercept = request => isUpload(request) && dataTypes.includes(request.data.dataType) ? envelope(answer) : undefined
}

function reportAgain() {
  appCache.remove('REPORT_TIME')
  return settled(reportWatchData())
}

describe('a report', () => {
  it('brings all that the watch measured to the back end, and the next only what is new', async () => {
    // Taken before the report, as the watch goes on measuring while the clock runs.
    const measured = TYPES.flatMap(type => storedIn(watch, type))
    await connectAndReport()
    expect(onBackEnd()).toEqual(measured)
    expect(uploadsSent()).toMatchObject(DATA_TYPES.map(dataType => ({ dataType, userId: MOTHER, deviceId: 'D82A6C149E52', deviceType: 'X3', currentOffset: 0 })))
    expect(unsentTypes()).toEqual([])

    // Straight after the first report there is nothing new, and the run ends in an error.
    await expect(reportAgain()).rejects.toMatchObject({ name: 'ReportError', code: 30101 })
    await runFor(60_000)
    expect(Object.keys(await reportAgain() ?? {})).toEqual(DATA_TYPES.slice(0, 3))
    // Four readings in three uploads: HEART_RATE_TEMPERATURE carries two kinds.
    expect(onBackEnd()).toHaveLength(measured.length + 4)
    // Two runs of read and confirm. The empty one is confirmed as well, since nothing in it was
    // damaged or left unsaved.
    expect(commandsIn(writes).slice(-4)).toEqual(['5/1', '5/28', '5/1', '5/28'])
  })

  it('takes no longer for a burst of a hundred frames, each of which is acknowledged', async () => {
    // One record to a frame turns the same history into more than a hundred frames.
    setX3Modes({ recordsPerFrame: 1 })
    await connectAndReport(8000)
    expect(uploadsSent().flatMap(upload => upload.payloadList).length).toBeGreaterThan(100)
    expect((deviceOf(watch) as SimulatedX3).unacknowledged.size).toBe(0)
    expect(onBackEnd()).toEqual(givenUp())
  })

  it('does not take the rest of an ECG for steps and sleep', async () => {
    await connectAndReport()
    await settled(startWatchEcg())
    await runFor(2000)
    const device = deviceOf(watch)!
    // Wrapped below so that only command 54 is swallowed. The watch then goes on sending ECG
    // notifications while the report reads, and their kinds 2 and 3 equal the ids of steps and
    // sleep.
    const { onWrite } = device
    // The watch misses the stop.
    device.onWrite = (id, bytes, link) => bytes[10] !== 54 && onWrite!.call(device, id, bytes, link)
    await settled(stopWatchEcg())
    // No records may be found: an ECG notification taken for one would make this report succeed.
    await expect(reportAgain()).rejects.toMatchObject({ name: 'ReportError', code: 30101 })
  })

  it('fails without the end of the history, and neither confirms nor uploads', async () => {
    setX3Modes({ omitsEnd: true })
    await showApp()
    // Without the end marker the read command never completes; this leaves it time to fail by
    // itself.
    await runFor(30_000)
    await expect(reportAgain()).rejects.toMatchObject({ name: 'ReportError', code: 30107, cause: { code: 30101 } })
    expect(isConfirmed()).toBe(false)
    expect(uploadsSent()).toEqual([])
  })
})

describe('the watch may forget its records', () => {
  it('only when they are in the phone’s storage', async () => {
    const device = deviceOf(watch)!
    const { onWrite } = device
    let storedAtConfirmation: string[] = []
    // Looks into the phone's storage at the moment the confirmation arrives, before the watch acts
    // on it. A look after the report would find the storage empty again.
    device.onWrite = (id, bytes, link) => {
      if (bytes[10] === 28)
        storedAtConfirmation = unsentTypes()
      onWrite!.call(device, id, bytes, link)
    }
    await connectAndReport()
    expect(storedAtConfirmation).toEqual(DATA_TYPES)
  })

  it('not when storage is full', async () => {
    const { set } = storage
    // Only keys that begin with "unsent" fail, so the rest of the app can go on storing.
    const full = vi.spyOn(storage, 'set').mockImplementation((key, value) => {
      if (key.startsWith('unsent'))
        throw new Error('storage limit reached')
      set(key, value)
    })
    await connectAndReport().finally(() => full.mockRestore())
    expect(isConfirmed()).toBe(false)
    // The upload does not depend on the copy in storage: the back end gets everything, and only
    // the confirmation is withheld.
    expect(onBackEnd()).toEqual(TYPES.flatMap(type => storedIn(watch, type)))
  })

  it('not when a frame came damaged: the next run fetches it', async () => {
    setX3Modes({ damagesFrame: true })
    await connectAndReport()
    expect(isConfirmed()).toBe(false)
    // The damaged frame held blood oxygen, the first type. The sound types go up all the same.
    expect(uploadsSent().map(upload => upload.dataType)).toEqual(DATA_TYPES.slice(1))

    // The watch still has them, so the phone keeps no copy for each try.
    failUploads()
    await expect(reportAgain()).rejects.toMatchObject({ code: 30104 })
    expect(unsentTypes()).toEqual([])

    host.intercept = undefined
    setX3Modes({ damagesFrame: false })
    await reportAgain()
    expect(uploadedBy(watch, 'bloodOxygen')).toEqual(storedIn(watch, 'bloodOxygen'))
    // Four types have been read and uploaded twice by now, yet the back end holds each reading
    // once.
    expect(onBackEnd()).toEqual(givenUp())
  })
})

describe('records that the watch has forgotten', () => {
  it('stay on the phone type by type until the back end takes them', async () => {
    failUploads({ code: 500 }, ['BLOOD_PRESSURE'])
    await connectAndReport()
    expect(unsentTypes()).toEqual(['BLOOD_PRESSURE'])

    host.intercept = undefined
    // The kept record counts in the result of the next report.
    expect(await reportAgain()).toMatchObject({ BLOOD_PRESSURE: { status: true } })
    expect(unsentTypes()).toEqual([])
    expect(onBackEnd()).toEqual(givenUp())
  })

  // Columns: minutes of history, further failing reports, and the most records that may be kept.
  // With no limit, the first case would keep 5 from the first report and about 3 from each of the
  // 30 others, some 95 in place of 55.
  it.each([
    ['many', 30, 30, 55],
    ['big', 8 * 24 * 60, 2, 5],
  ])('stop piling up when they are %s, and the rest waits on the watch', async (_, minutes, runs, mostKept) => {
    setHistorySize(minutes)
    failUploads()
    await showApp()
    await runFor(60_000)
    for (let run = 0; run < runs; run++) {
      await runFor(60_000)
      await expect(reportAgain()).rejects.toMatchObject({ code: 30104 })
    }
    expect(unsentTypes().length).toBeLessThanOrEqual(mostKept)

    host.intercept = undefined
    // Read before uploads work again, so it covers what was still waiting on the watch because the
    // phone took no more.
    const measured = storedIn(watch, 'heartRate')
    await reportAgain()
    expect(uploadedBy(watch, 'heartRate').slice(0, measured.length)).toEqual(measured)
    // Holds only if the watch was never told to forget a reading that the phone had not kept.
    expect(givenUpBy(watch, 'heartRate')).toEqual(uploadedBy(watch, 'heartRate'))
    expect(unsentTypes()).toEqual([])
  }, 90_000)

  it('outlive an expired session and her husband’s turn on the phone, and go first with her next watch', async () => {
    // Lets the 401 sign her out; the wait for the token to vanish below depends on it.
    setAuthExpiredHandler(handleAuthExpired)
    failUploads({ code: 401 })
    await showApp()
    await runUntil(() => !storage.get('token'))
    await runFor(5000)
    const forgotten = givenUp()
    // Guards the comparison at the end, which would also hold for two empty lists.
    expect(forgotten.length).toBeGreaterThan(100)
    host.intercept = undefined

    signInAs(FATHER)
    host.requests.length = 0
    await connectAndReport()
    // Her records are still on the phone at this point, but must not go out during his session.
    expect(new Set(uploadsSent().map(upload => upload.userId))).toEqual(new Set([FATHER]))
    await settled(useUserStore().logout())
    expect(unsentTypes()).toEqual(DATA_TYPES)

    giveWatch(MOTHER, 'X5')
    signInAs(MOTHER)
    host.requests.length = 0
    await connectAndReport()
    // Five kept X3 uploads come first, one for each type, and only then the first of the new X5.
    expect(uploadsSent().slice(0, 6).map(upload => upload.deviceType)).toEqual(['X3', 'X3', 'X3', 'X3', 'X3', 'X5'])
    expect(onBackEnd()).toEqual(forgotten)
    expect(unsentTypes()).toEqual([])
  })

  const interruptions = { 'a drop': dropNow, 'hiding the app': () => settled(disconnectWatch()) }
  // From the request: before the burst, within it, while the confirmation waits for its turn, and during the uploads.
  it.each(Object.entries(interruptions).flatMap(([name, interrupt]) => [0, 20, 500, 1000, 1500].map(delay => ({ name, interrupt, delay }))))(
    'are not lost by $name $delay ms into the read',
    async ({ interrupt, delay }) => {
      // Whatever the moment of the interruption, exactly these readings must arrive in the end.
      const measured = TYPES.flatMap(type => storedIn(watch, type))
      setX3Modes({ recordsPerFrame: 2 })
      // Uploads that never get an answer: no record can reach the back end before the
      // interruption.
      host.intercept = request => isUpload(request) ? new Promise(() => {}) : undefined
      await showApp()
      // The delay counts from the moment the watch is asked for its history.
      await runUntil(() => commandsIn(writes).includes('5/1'))
      await runFor(delay)
      await interrupt()
      await runFor(100)
      expect(reportsAnnounced()).toBe(0)

      host.intercept = undefined
      await connectAndReport()
      expect(onBackEnd()).toEqual(measured)
      // Counts the readings of the whole back end, so a record sent both from storage and by the
      // watch would show here.
      expect(uploadedReadings).toHaveLength(measured.length)
      expect(unsentTypes()).toEqual([])
    },
  )
})
