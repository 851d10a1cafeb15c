import dayjs from 'dayjs'
import { beforeEach, expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { splitExceptionLists } from '@/domain/vitals/abnormalReadings'
import { PeriodType, RecordType, VitalSignType, WatchSignType } from '@/domain/vitals/metricCodes'
import { signInAs } from '~tests/unit/session'
import { FATHER, UNCLE } from '../data/people'

const lastWeek = { id: FATHER, type: PeriodType.Week, date: dayjs().subtract(7, 'day').format('YYYY-MM-DD'), endDate: dayjs().subtract(1, 'day').format('YYYY-MM-DD') }

beforeEach(() => signInAs(FATHER))

it.each([
  [WatchSignType.HeartRate, VitalSignType.HeartRate, ApiModel.health.GetHrReportData, ['bradycardia'], ['tachycardia']],
  [WatchSignType.BloodOxygen, VitalSignType.BloodOxygen, ApiModel.health.GetSoReportData, ['hyoxemia'], ['deficiency']],
  [WatchSignType.BloodPressure, VitalSignType.BloodPressure, ApiModel.health.GetDbpReportData, ['hypotension'], ['one', 'two', 'three']],
])('lists of sign %i what the monitor finds abnormal', async (signType, type, report, lowKeys, highKeys) => {
  const { lowList, hightList } = splitExceptionLists((await report(lastWeek)).data!, type)
  const { data } = await ApiModel.main.getWatchAbnormalData({ ...lastWeek, signType })
  const timesOf = (list: { time: number }[]) => list.map(({ time }) => time).sort()

  expect(hightList).not.toEqual([])
  expect([lowKeys, highKeys].map(keys => timesOf(keys.flatMap(key => data![key]!)))).toEqual([lowList, hightList].map(timesOf))
})

it('leaves the watch out of the records, and refuses someone outside the family', async () => {
  const { data } = await ApiModel.main.getStaticDataException({ ...lastWeek, dataType: RecordType.HeartRate })
  expect(data).toMatchObject({ bradycardia: [{ data: 48 }], tachycardia: [{ data: 103 }, { data: 108 }] })
  await expect(ApiModel.main.getStaticDataException({ ...lastWeek, id: UNCLE, dataType: RecordType.Glucose })).rejects.toBeDefined()
})
