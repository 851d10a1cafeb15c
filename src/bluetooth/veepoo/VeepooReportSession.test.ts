/*
 * Runs the watch's report end to end against a simulated Veepoo watch and a fake back end, and
 * judges it by the requests that leave the phone and the readings that arrive. Most tests start
 * from `connected`, which makes the link and wipes the traces of the first report, then swap
 * single SDK answers or back-end replies and run `report` again. The clock is simulated too, so
 * midnight, slow reads and a wait of hours take no real time. Days count back from today, with 0
 * as today.
 */
import type { SentRequest } from '~tests/unit/host'
import { expect, it, vi } from 'vitest'
import { useUserStore } from '@/store/modules/user'
import { appCache } from '@/utils/cache'
import { storedIn } from '~demo/devices/sensors'
import { dropNow } from '~demo/devices/switches'
import { simulateVeepoo } from '~demo/devices/veepoo'
import { setHistorySize } from '~demo/devices/watches'
import { FATHER } from '~demo/server/data/cast'
import { lorenzPlots } from '~demo/server/watch/routes'
import { envelope, host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { replyWith, startWithVeepoo } from '~tests/unit/veepoo'
import { connectAndReport, gapNotes, runFor, settled, START, uploadedBy } from '~tests/unit/watches'
import { reportWatchData } from '../runtime'
import { daysToRead } from './reportTasks'

const HOUR = 3_600_000
/**
 * Matches on a part of the URL and gives the request bodies in the order they were sent.
 */
const sentTo = (path: string) => host.requests.filter(({ url }) => url.includes(path)).map(({ data }) => data)
/**
 * Takes the first upload of this type, whose items are JSON text in the `hex` of its first
 * payload. It throws if no such upload was sent, so a test that expects none has to look at
 * `sentTo` instead.
 */
const uploadedItems = (type: string) => JSON.parse(sentTo('data/upload').find(({ dataType }) => dataType === type).payloadList[0].hex)

/** Connected, with the first report forgotten. */
async function connected() {
  const bed = startWithVeepoo()
  await connectAndReport()
  // Emptied in place, because `sentTo` reads this same array.
  host.requests.length = 0
  // `mockClear` forgets the calls but keeps the implementations, so the simulated watch still
  // answers.
  Object.values(bed.answers).forEach(answer => answer.mockClear())
  return bed
}

/**
 * With `isPullAll` the back end isn't asked for its offsets and all three days are read. Tests
 * about going on from the last upload pass false.
 */
function report(isPullAll = true) {
  appCache.remove('REPORT_TIME')
  return settled(reportWatchData({ isPullAll }))
}

// Midnight lies between 15 and 16 hours before START, which is why one hour more adds a second
// day. Three days is the most that is read, and an offset in the future, zero or NaN counts like
// having no upload at all.
it.each([
  ['earlier today', START - 15 * HOUR, [0]],
  ['yesterday evening', START - 16 * HOUR, [0, 1]],
  ['five days ago', START - 120 * HOUR, [0, 1, 2]],
  ['tomorrow', START + 9 * HOUR, [0, 1, 2]],
  ['never', 0, [0, 1, 2]],
  ['no time', Number.NaN, [0, 1, 2]],
])('reads back to a last upload of %s', (_, offset, days) => {
  startWithVeepoo()
  expect(daysToRead(offset)).toEqual(days)
})

it('uploads three days at first, then goes on from the day of each type\'s last upload', async () => {
  const { watch, recordsOf } = startWithVeepoo('ET620')
  setHistorySize(40 * 60)
  await connectAndReport()
  expect(lorenzPlots.map(({ date }) => date).sort()).toEqual(['2026-05-10', '2026-05-11', '2026-05-12'])
  expect(lorenzPlots[0]).toMatchObject({ personId: FATHER, heartHealth: expect.any(Number), luoentzIndex: [], luoentzPro: [], starIndexs: expect.any(Array) })

  // Nine hours after START the date has changed, so the last upload now lies on the day before.
  await runFor(9 * HOUR)
  const lastUploaded = uploadedBy(watch, 'heartRate').at(-1)!.time
  const result = await report(false)
  // The first report asks for days 0, 1 and 2, the second only for today and the day of the last
  // upload, 0 and 1.
  expect(recordsOf('veepooSendReadDailyDataManager')).toEqual([0, 1, 2, 0, 1].map(day => ({ day, package: 0 })))
  expect(result).toMatchObject({
    get_daily_data: { status: true, data: { userId: FATHER, deviceId: watch.mac.replaceAll(':', ''), deviceType: 'ET620', dataType: 'HEALTH_VITALS', currentOffset: lastUploaded } },
    get_sleep_data: { status: true, data: { dataType: 'SLEEP' } },
  })
  // Compared with everything the watch has stored, so a reading lost between the two reports would
  // show.
  expect(uploadedBy(watch, 'heartRate')).toEqual(storedIn(watch, 'heartRate'))
  expect(uploadedBy(watch, 'sleep')).toEqual(storedIn(watch, 'sleep'))
  expect(lorenzPlots).toHaveLength(3)
}, 30_000)

it('follows a slow read to its end, and uploads only the known fields of its last answer', async () => {
  const { answers } = await connected()
  // `raw` and the null entry are there to be dropped: neither may reach the upload.
  const part = (Progress: string, pulseReat: number, name = '读取日常数据') => ({ type: '5', name, Progress, content: [{ step: 4, pulseReat, date: '2026-05-12 15:00:00', raw: 'FF' }, null] })
  // Day 0 is answered in three steps over 16 seconds, of which only the one at 100% counts. The
  // answer for day 1 bears another name and the one for day 2 has no date, and neither adds an
  // item.
  answers.veepooSendReadDailyDataManager
    .mockImplementationOnce((_, { notify, after }) => [part('35%', 1), part('70%', 2), part('100%', 3)].forEach((answer, index) => after(8000 * index, () => notify(answer))))
    .mockImplementationOnce(replyWith(part('100', 4, '读取运动数据')))
    .mockImplementationOnce(replyWith({ type: 5, Progress: 100, content: [{ pulseReat: 5 }] }))
  await report()
  expect(sentTo('offset/query')).toEqual([])
  // Compared as text, because the order of the keys counts as well: the watch gave step,
  // pulseReat, date.
  expect(JSON.stringify(uploadedItems('HEALTH_VITALS'))).toBe('[{"date":"2026-05-12 15:00:00","pulseReat":3,"step":4}]')
})

it('skips a day that the watch does not give, and takes a night that comes without a list', async () => {
  const { answers } = await connected()
  // The night of day 0 begins on the evening before: 11 - 0 gives the 11th, while today is the
  // 12th.
  const night = (day: number) => ({ fallAsleepTime: `2026-05-${11 - day} 22:00:00`, stages: [], quality: 4 })
  // For day 1 the `||` stops before `notify`, so the watch stays silent. The other days send a
  // single object where a list is usual.
  answers.veepooSendReadPreciseSleepManager.mockImplementation(({ day }, { notify }) => day === 1 || notify({ type: 4, content: night(day) }))
  await report()
  expect(uploadedItems('SLEEP')).toEqual([night(0), night(2)])
  // Plots are dated by the day that was asked for, the 12th and the 10th, not by the evening on
  // which sleep began.
  expect(sentTo('saveLorenzData').map(({ date }) => date).sort()).toEqual(['2026-05-10', '2026-05-12'])
})

it.each([
  ['veepooSendReadDailyDataManager', 'HEALTH_VITALS', 'heartRate'],
  ['veepooSendReadPreciseSleepManager', 'SLEEP', 'sleep'],
] as const)('goes back for a day that %s missed until it is uploaded, also after a sign-out', async (call, dataType, type) => {
  const { watch, answers, recordsOf } = startWithVeepoo()
  setHistorySize(40 * 60)
  // A second set of simulated answers, since calling `answers[call]` from within its own
  // replacement would call the replacement again.
  const { [call]: answer } = simulateVeepoo(watch).answers
  const missesYesterday: typeof answer = (record, line) => record.day === 1 || answer(record, line)
  await answers[call].withImplementation(missesYesterday, () => connectAndReport())
  // The newest reading has arrived although an older day is absent, so the last upload alone would
  // never lead back to that day.
  expect(uploadedBy(watch, type).at(-1)).toEqual(storedIn(watch, type).at(-1))
  expect(uploadedBy(watch, type).length).toBeLessThan(storedIn(watch, type).length)

  // The missed day can now be read but its upload is refused, so it has to stay owed.
  host.intercept = ({ data }) => data?.dataType === dataType ? envelope({ code: 500 }) : undefined
  await report(false)
  host.intercept = undefined
  await settled(Promise.resolve(useUserStore().logout()))
  await runFor(1000)
  signInAs(FATHER)
  await connectAndReport()
  expect(uploadedBy(watch, type)).toEqual(storedIn(watch, type))

  answers[call].mockClear()
  await report(false)
  // Once the day has arrived the debt is gone, and only today is read.
  expect(recordsOf(call)).toMatchObject([{ day: 0 }])
}, 30_000)

it('owes nothing for a missed day that turns out to be empty', async () => {
  const { answers } = await connected()
  // Silence is a missed day and leaves a note. An empty list, as below, is an answer and clears
  // it.
  await answers.veepooSendReadPreciseSleepManager.withImplementation(() => {}, () => report(false))
  expect(gapNotes()).toHaveLength(1)
  answers.veepooSendReadPreciseSleepManager.mockImplementation(replyWith({ type: 4, content: [] }))
  await report(false)
  expect(gapNotes()).toEqual([])
})

it('goes back for the day that a read across midnight has passed over', async () => {
  const { watch, answers } = await connected()
  // Day 0 is asked for one second before midnight and answered one second after it, when it means
  // the 14th. Day 1 then means the 13th, and the rest of the 12th is left behind until the next
  // report.
  vi.setSystemTime(Date.parse('2026-05-13T23:59:59+08:00'))
  const { veepooSendReadDailyDataManager: answer } = simulateVeepoo(watch).answers
  answers.veepooSendReadDailyDataManager.mockImplementationOnce((record, line) => line.after(2000, () => answer(record, line)))
  await report(false)
  expect(uploadedBy(watch, 'heartRate').length).toBeLessThan(storedIn(watch, 'heartRate').length)
  await report(false)
  expect(uploadedBy(watch, 'heartRate')).toEqual(storedIn(watch, 'heartRate'))
}, 30_000)

it('uploads a day once that is read before midnight as today and after it as yesterday', async () => {
  await connected()
  // Day 0 is read as the 13th. The pause of 100 ms after the read crosses midnight, so day 1 is
  // the 13th again.
  vi.setSystemTime(Date.parse('2026-05-13T23:59:59.900+08:00'))
  await report(false)
  const dates = uploadedItems('HEALTH_VITALS').map(({ date }: { date: string }) => date)
  // One reading for each of the 1440 minutes of a day, with no date twice.
  expect([dates.length, new Set(dates).size]).toEqual([1440, 1440])
})

it('uploads nothing from an empty watch, nor when the link drops during the read', async () => {
  const { answers } = await connected()
  answers.veepooSendReadPreciseSleepManager.mockImplementation(replyWith({ type: 4, content: [] }))
  // The empty daily answer holds only within the callback. For the dropped link below the daily
  // data is back, and still nothing may be uploaded.
  await answers.veepooSendReadDailyDataManager.withImplementation(replyWith({ type: 5, Progress: 100, content: [] }), async () => {
    await expect(report()).rejects.toMatchObject({ name: 'ReportError', code: 30101 })
  })
  answers.veepooSendReadPreciseSleepManager.mockImplementation(dropNow)
  await expect(report()).rejects.toMatchObject({ code: 30105, details: { reason: 'X5蓝牙连接已断开' } })
  expect(sentTo('data/upload')).toEqual([])
})

it('succeeds when one of the two uploads does', async () => {
  await connected()
  host.intercept = ({ data }) => data?.dataType === 'SLEEP' ? envelope({ code: 500 }) : undefined
  expect(await report()).toMatchObject({ get_daily_data: { status: true }, get_sleep_data: { status: false, error: { code: 30108 } } })
})

// Of 2500 intervals the first 600 are 29, 211 or 'x', which leaves 1900, or 76 percent: too few
// for a plot.
it.each([
  ['too few of its intervals are plausible', envelope({ data: Array.from({ length: 2500 }, (_, index) => index < 600 ? [29, 211, 'x'][index % 3] : '80') })],
  ['they can\'t be fetched', envelope({ code: 500 })],
])('reports without a night\'s plot when %s', async (_, answer) => {
  await connected()
  host.intercept = ({ url }: SentRequest) => url.includes('getRR50Data') ? answer : undefined
  expect(await report()).toMatchObject({ get_sleep_data: { status: true } })
  // Shows that the intervals were asked for, so the absent plot comes from the answer and not from
  // a skipped step.
  expect(sentTo('getRR50Data')).not.toEqual([])
  expect(sentTo('saveLorenzData')).toEqual([])
})
