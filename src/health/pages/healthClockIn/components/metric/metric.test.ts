import type { HealthDataRecord } from '@/domain/records/records'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { RecordType } from '@/domain/vitals/metricCodes'
import { displayRecordOf } from '@/health/components/clockIn/displayRecord'
import { getDateBefore, toDateText } from '@/utils/DateUtils'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { statusOf, summaryValueOf } from './metricTexts'
import { useMetric } from './useMetric'

function open(dataType: RecordType, userId = FATHER) {
  const view = reactive({ userId, dataType, functionList: [] })
  return { view, ...mountPage(() => useMetric(view)).state }
}

const daysAgo = (days: number) => toDateText(getDateBefore(Date.now(), days))

beforeEach(() => {
  signInAs(FATHER)
})

it.each([
  [{ dataType: 2, dataValue: '120,80', dataStatus: 2, statusName: '1级高血压' }, '120/80', '120/80', '1级高血压', false],
  [{ dataType: 2, dataValue: '132,112', dataStatus: 2 }, '132/112', '132/112', '3级高血压', false],
  [{ dataType: 2, dataValue: '185,55', dataStatus: 1, statusName: '低血压' }, '185/55', '185/55', '3级高血压', false],
  [{ dataType: 1, dataValue: '5.6', dataStatus: 1, statusName: ' ' }, '5.60', '5.6', '正常', true],
  [{ dataType: 1, dataValue: '5.6', dataStatus: null }, '5.60', '5.6'],
  [{ dataType: 1, dataValue: '11', dataStatus: 2, statusName: '偏高 ' }, '11.00', '11', '偏高', false],
  [{ dataType: 4, dataValue: '380', dataStatus: 1 }, '380', '380', '正常', true],
])('words %j', (fields, listed, summary, text?, isNormal?) => {
  const record = displayRecordOf({ ...fields, createTime: '2026-06-17 08:00:05' } as HealthDataRecord)
  expect([record.result, summaryValueOf(record), statusOf(record), record.uploadTime]).toEqual([listed, summary, text && { isNormal, text }, '06-17 08:00:05'])
})

it('keeps the day across kinds, and never shows one kind under another', async () => {
  const { view, calendar, records, status, refresh } = open(RecordType.Glucose)
  calendar.pick(daysAgo(4))
  await vi.waitUntil(() => records.value?.[0]?.time.startsWith(daysAgo(4)))

  host.intercept = () => envelope({ code: 500, msg: '服务器出错' })
  view.dataType = RecordType.BloodPressure
  await nextTick()
  expect(records.value).toBeUndefined()
  await vi.waitUntil(() => status.value === 'failed')

  host.intercept = undefined
  await refresh()
  expect(records.value).toMatchObject([{ result: '163/98', dataStatus: 2 }])
})

it('offers a meter only for the user\'s own glucose, blood pressure and weight', () => {
  const views = [open(RecordType.Glucose), open(RecordType.Weight), open(RecordType.UricAcid), open(RecordType.Glucose, MOTHER)]
  expect(views.map(({ canMeasure }) => canMeasure.value)).toEqual([true, true, false, false])
})

it('files up to five photos under the chosen day, and none when one upload fails', async () => {
  const { calendar, photos } = open(RecordType.Weight)
  calendar.pick(daysAgo(1))
  await vi.waitUntil(() => photos.addresses?.length === 1)
  host.chosenImages = [1, 2, 3, 4, 5].map(number => `/tmp/${number}.png`)

  let uploads = 0
  host.intercept = ({ name }) => name && ++uploads === 2 ? { errMsg: 'uploadFile:fail' } : undefined
  await photos.add()
  expect(photos.addresses).toHaveLength(1)

  await photos.add()
  await photos.add()
  expect([photos.addresses!.length, host.imageChoosers.map(({ count }) => count)]).toEqual([5, [4, 4]])
  expect(host.requests.filter(({ url }) => url.endsWith('addHealthFile'))).toMatchObject([{ data: { fileType: 10, time: `${daysAgo(1)} 00:00:00` } }])

  await Promise.all([photos.remove(0), photos.remove(0)])
  expect(photos.addresses).toHaveLength(4)
})
