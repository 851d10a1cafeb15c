/*
 * Asks the app's API client, signed in as the father, for the abnormal readings of the seven days
 * that ended yesterday. The heart rate lists must hold the expected figures alone, and a request
 * for the uncle must be rejected.
 */
import dayjs from 'dayjs'
import { beforeEach, expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { PeriodType, RecordType } from '@/domain/vitals/metricCodes'
import { signInAs } from '~tests/unit/session'
import { FATHER, UNCLE } from '../data/people'

const lastWeek = { id: FATHER, type: PeriodType.Week, date: dayjs().subtract(7, 'day').format('YYYY-MM-DD'), endDate: dayjs().subtract(1, 'day').format('YYYY-MM-DD') }

beforeEach(() => signInAs(FATHER))

it('leaves the watch out of the records, and refuses someone outside the family', async () => {
  const { data } = await ApiModel.main.getStaticDataException({ ...lastWeek, dataType: RecordType.HeartRate })
  // toMatchObject compares the length of arrays too, so one watch reading in either list fails
  // this.
  expect(data).toMatchObject({ bradycardia: [{ data: 48 }], tachycardia: [{ data: 103 }, { data: 108 }] })
  await expect(ApiModel.main.getStaticDataException({ ...lastWeek, id: UNCLE, dataType: RecordType.Glucose })).rejects.toBeDefined()
})
