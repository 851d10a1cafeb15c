/*
 * Runs the health report against demo watches and compares the bytes written to the watch, the
 * records uploaded and the offsets used. A test starts a watch, connects, which brings the first
 * report with it, and calls `reportAgain` for the next one. What `uploadedBy` finds is held
 * against `storedIn`, the demo watch's own records. Hooks on the writes go in before connecting,
 * since the first report already reads the watch.
 */
import type { Watch } from '~demo/devices/watches'
import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { appCache } from '@/utils/cache'
import { storedIn } from '~demo/devices/sensors'
import { setSilent } from '~demo/devices/switches'
import { deviceOf, setHistorySize } from '~demo/devices/watches'
import { host } from '~tests/unit/host'
import { connectAndReport, recordWrites, runFor, settled, startWithWatch, uploadedBy } from '~tests/unit/watches'
import { reportWatchData } from '../runtime'

const MINUTE = 60_000

function reportAgain(options?: { isPullAll: boolean }) {
  appCache.remove('REPORT_TIME')
  return settled(reportWatchData(options), 2 * MINUTE)
}

/** The watch answers the next write of this code with so many notifications only. */
function stallOnce(watch: Watch, code: number, notifications: number) {
  const device = deviceOf(watch)!
  const { onWrite } = device
  device.onWrite = (id, bytes, link) => {
    if (bytes[0] !== code)
      return onWrite!(id, bytes, link)
    // Put back before the answer is made, so that only the first matching write is cut short and a
    // later read of the same type is answered in full.
    device.onWrite = onWrite
    // Counts down per notification: from 1, the first passes (1 > 0) and the next is dropped (0 >
    // 0 is false), so the read never sees its last packet.
    onWrite!(id, bytes, { ...link, notify: (...answer) => void (notifications-- > 0 && link.notify(...answer)) })
  }
}

it('asks for everything at first, and then from the newest reading that the back end has', async () => {
  const watch = startWithWatch('T1')
  const writes = recordWrites(watch)
  await connectAndReport()
  await runFor(3 * MINUTE)
  const result = await reportAgain()

  // The first read carries no date and so asks for everything. The second carries 2026-05-12
  // 15:04, each byte showing two decimal digits. The last byte is the sum of the others: 55 + 26 +
  // 05 + 12 + 15 + 04 = AB in hexadecimal.
  expect(writes.filter(write => write.startsWith('55'))).toEqual([
    '55 00 00 00 00 00 00 00 00 00 00 00 00 00 00 55',
    '55 00 00 00 26 05 12 15 04 00 00 00 00 00 00 AB',
  ])
  expect(result!.HEART_RATE).toMatchObject({
    status: true,
    traceId: expect.any(String),
    data: { userId: 1001, deviceId: 'C47F510A3B21', deviceType: 'T1', currentOffset: Date.parse('2026-05-12T15:04+08:00') / 1000, clientType: 'miniapp' },
  })
  // The record at the offset has come twice, and is kept once.
  expect(uploadedBy(watch, 'heartRate')).toEqual(storedIn(watch, 'heartRate'))
  // Three more minutes have passed since 15:04, so the newest reading at the back end is now that
  // of 15:07.
  expect((await ApiModel.health.GetHealthMainInfo({ id: '' })).data.hrData!.hrTime).toBe(Date.parse('2026-05-12T15:07+08:00') / 1000)

  host.requests.length = 0
  // A full pull starts from 0 without asking the back end for its offsets.
  expect((await reportAgain({ isPullAll: true }))!.HEART_RATE.data.currentOffset).toBe(0)
  expect(host.requests.filter(({ url }) => url.includes('offset'))).toEqual([])
})

// 24 heart rates fit a notification, so 1200 make a transfer.
it.each([[1175, 1], [1176, 2], [1199, 2], [2880, 3]])('reads %d minutes of history in %d transfers, with nothing lost or doubled', async (minutes, transfers) => {
  const watch = startWithWatch('T1')
  setHistorySize(minutes)
  const writes = recordWrites(watch)
  await connectAndReport()

  // The second byte is the flag: 00 opens a read, 02 goes on with a paused one. 1175 minutes are
  // 1176 records, which fill 49 notifications and leave the fiftieth for the end mark. One record
  // more takes up the fiftieth too, so the end mark needs a second transfer.
  expect(writes.filter(write => write.startsWith('55')).map(write => write.slice(3, 5))).toEqual(['00', '02', '02'].slice(0, transfers))
  // Both ends of the span have a record, hence one more than the minutes.
  expect(uploadedBy(watch, 'heartRate')).toHaveLength(minutes + 1)
  for (const type of ['heartRate', 'bloodPressure', 'temperature', 'sleep'] as const)
    expect(uploadedBy(watch, type), type).toEqual(storedIn(watch, type))
})

it('goes on from the last record of the fiftieth notification, or from now when its date is damaged', async () => {
  const watch = startWithWatch('T1')
  setHistorySize(1300)
  const device = deviceOf(watch)!
  const { onWrite } = device
  // Every SpO2 notification ends on a record of the month AA.
  device.onWrite = (id, bytes, link) => onWrite!(id, bytes, { ...link, notify(from, answer) {
    // A copy, so that the damage does not reach the array that the demo watch handed over.
    const packet = [...answer as number[]]
    // Packets of two bytes or fewer hold no record and pass unchanged.
    if (packet[0] === 0x66 && packet.length > 2)
      packet[packet.length - 6] = 0xAA
    link.notify(from, packet)
  } })
  const writes = recordWrites(watch)
  await connectAndReport()

  // 1300 minutes before 15:04, and 1199 on.
  expect(writes.filter(write => /^(?:55|66) 02/.test(write))).toEqual([
    '55 02 00 00 26 05 12 13 23 00 00 00 00 00 00 CA',
    expect.stringMatching(/^66 02 00 00 26 05 12 15 04/),
  ])
})

it('takes two reports for more temperatures than a Q2 sends at one go', async () => {
  const watch = startWithWatch('Q2')
  setHistorySize(1200)
  await connectAndReport()
  // The rest is left to the second report, which goes on from what the first one uploaded.
  expect(uploadedBy(watch, 'temperature').length).toBeLessThan(1200)
  await reportAgain()
  expect(uploadedBy(watch, 'temperature')).toEqual(storedIn(watch, 'temperature'))
})

it('uploads what came before a read stalled, goes on with the other types, and gets the rest next time', async () => {
  const watch = startWithWatch('T1')
  // One notification gets through, which is the 24 records expected below. Sleep is read after
  // blood oxygen, so its records show that the loop went on.
  stallOnce(watch, 0x66, 1)
  await connectAndReport()
  expect(uploadedBy(watch, 'bloodOxygen')).toEqual(storedIn(watch, 'bloodOxygen').slice(0, 24))
  expect(uploadedBy(watch, 'sleep')).toEqual(storedIn(watch, 'sleep'))

  await reportAgain()
  expect(uploadedBy(watch, 'bloodOxygen')).toEqual(storedIn(watch, 'bloodOxygen'))
})

it('gets a type whose upload failed with the next report', async () => {
  const watch = startWithWatch('Q2')
  host.intercept = ({ data }) => data?.dataType === 'TEMPERATURE' ? { statusCode: 502 } : undefined
  await connectAndReport()
  // The refused upload leaves the other types alone: all 31 heart rates arrive.
  expect([uploadedBy(watch, 'temperature').length, uploadedBy(watch, 'heartRate').length]).toEqual([0, 31])

  host.intercept = undefined
  // Nothing was stored for the temperature, so its offset has not moved and the same records are
  // read again.
  await reportAgain()
  expect(uploadedBy(watch, 'temperature')).toEqual(storedIn(watch, 'temperature'))
})

it('calls a watch that answers no read a failure, not one without news', async () => {
  startWithWatch('T1')
  await connectAndReport()
  // Only after connecting, so that the reads fail and not the connection. With no packet to upload
  // and a failed read, the report rejects.
  setSilent(true)
  await expect(reportAgain()).rejects.toMatchObject({ name: 'ReportError', code: 30107 })
})
