/*
 * Uploads a T1's heart rates through the app's API and checks what ends up among the person's
 * readings. The tests cover repeated uploads, foreign users and devices, a change of watch and a
 * phone in another time zone. The clock is fixed, so the person's other readings are the same in
 * every run.
 */
import type { BluetoothDataUpload } from '@/domain/watch/uploads'
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { giveWatch, START } from '~tests/unit/watches'
import { FATHER, MOTHER, personById } from '../data/people'
import { newestReading, readingsOf } from '../data/readings'
import { uploadedReadings } from '../data/readings/uploaded'

/**
 * Gives the offset explicitly, so the expected times don't depend on the zone of the machine.
 */
const at = (time: string) => Date.parse(`2026-05-12T${time}+08:00`)

/** Heart rates of 200 at 14:30 and of 201 at 15:01. */
function upload(changes: Partial<BluetoothDataUpload> = {}) {
  // The second payload holds no reading: each upload is expected to leave just two.
  const payloadList = ['55 00 00 26 05 12 14 30 00 C8 55 01 00 26 05 12 15 01 00 C9', '55 FF'].map(hex => ({ hex, uploadTime: START, crcResult: 'ok' as const }))
  return ApiModel.report.ReportBluetoothData({ userId: FATHER, deviceId: 'C47F510A3B21', deviceType: 'T1', dataType: 'HEART_RATE', currentOffset: 0, clientType: 'miniapp', payloadList, ...changes })
}

beforeEach(() => {
  vi.useFakeTimers({ now: START, toFake: ['Date'] })
  signInAs(FATHER)
})

it('merges an upload into the person\'s readings, once', async () => {
  await upload()
  await upload()
  const readings = readingsOf(personById(FATHER), 'heartRate', at('14:25'))
  // The reading at 14:40 isn't from the upload. It shows that uploaded values join the person's
  // other readings in order of time.
  expect(readings).toMatchObject([{ time: at('14:30'), value: 200 }, { time: at('14:40') }, { time: at('15:01'), value: 201 }])
  expect(uploadedReadings).toHaveLength(2)
  expect(newestReading(personById(MOTHER), 'heartRate')!.time).toBe(at('14:40'))
})

// In turn: another user, a device that isn't bound to the father, and no device at all.
it.each([{ userId: MOTHER }, { deviceId: 'D82A6C149E52' }, { deviceId: '' }])('refuses an upload with %j', async (changes) => {
  await expect(upload(changes)).rejects.toMatchObject({ data: { code: 500 } })
  expect(uploadedReadings).toEqual([])
})

it('still takes what a former watch had handed over, and keeps its offsets apart', async () => {
  const { mac } = giveWatch(FATHER, 'Q3')
  await upload()
  expect(uploadedReadings).toHaveLength(2)
  // The offsets are asked for with the new watch's address, so the readings uploaded from the old
  // one must not appear.
  expect((await ApiModel.report.GetReportOffset({ userId: FATHER, deviceId: mac.replaceAll(':', ''), deviceType: 'Q3' })).data).toEqual([])
})

it('reads a watch\'s dates in the phone\'s time zone', async () => {
  // 540 minutes is UTC+9, one hour ahead of the +08:00 used by `at`. What the watch calls 14:30 is
  // therefore 13:30 here.
  host.intercept = ({ header }) => void (header.cookie = 'phone-zone=540')
  await upload()
  expect(uploadedReadings.map(({ time }) => time)).toEqual([at('13:30'), at('14:01')])
})
