import type { ReportedSign } from './exceptionKinds'
import { beforeEach, expect, it, vi } from 'vitest'
import { RecordType, VitalSignType, WatchSignType } from '@/domain/vitals/metricCodes'
import { formatNow } from '@/utils/DateUtils'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useReportException } from './useReportException'

/**
 * The defaults ask for the present month, and `query` is spread last so that a test can override
 * any of them. Waiting until the status leaves 'loading' lets a test read the outcome, loaded or
 * failed, at once.
 */
async function opened(sign: ReportedSign, query: object) {
  const { state } = mountPage(() => useReportException(sign), { timeType: '3', date: formatNow('YYYY-MM'), endDate: '', ...query })
  await vi.waitFor(() => expect(state.status.value).not.toBe('loading'))
  return state
}

beforeEach(() => signInAs(FATHER))

it.each(['HeartRate', 'BloodOxygen', 'Respiration', 'Temperature', 'BloodPressure', 'Glucose', 'UricAcid', 'BloodFat'] as const)('finds every list of %s, from the records and from the watch', async (name) => {
  const [ofRecords, ofWatch] = [String(RecordType[name]), String(WatchSignType[name])]
  const states = [await opened(VitalSignType[name], { type: '1', exceptionType: ofRecords }), await opened(VitalSignType[name], { type: '0', exceptionType: ofWatch })]

  expect(states.map(({ status }) => status.value)).toEqual(['loaded', 'loaded'])
  // The two pages were opened one after the other, so the records' request comes first. The same
  // code travels as `dataType` to one endpoint and as `signType` to the other.
  expect(host.requests.filter(({ url }) => url.endsWith('AbnormalData'))).toMatchObject([
    { url: expect.stringContaining('healthData/getAbnormalData'), data: { id: undefined, type: '3', dataType: ofRecords } },
    { url: expect.stringContaining('report/getWatchAbnormalData'), data: { id: undefined, type: '3', signType: ofWatch } },
  ])
})

it('takes an answer without any of the lists for a failure, a missing one for a kind without readings, and lists a high blood pressure that is called low among the high', async () => {
  // `high` is a list of other signs but not of blood pressure, so none of the expected keys is
  // present.
  const data = { high: [] }
  host.intercept = () => envelope({ data })
  const { status, lists, load } = await opened(VitalSignType.BloodPressure, {})
  expect([status.value, lists.value]).toEqual(['failed', undefined])

  // The intercept hands out this same object, so changing it in place changes what the next `load`
  // receives. 185/55 arrives under `hypotension` and must end in the last tab, while 85/55 stays;
  // null and '' both become an empty tab.
  Object.assign(data, { hypotension: [{ high: 185, low: 55, time: 2 }, { high: 85, low: 55, time: 3 }], one: [{ high: 165, low: 102, time: 1 }], two: null, three: '' })
  await load()
  expect(lists.value!.map(({ points }) => points.map(({ values }) => values).join())).toEqual(['85/55', '165/102', '', '185/55'])
})

// The keys are present here, which is what separates a quiet period from the failure above.
it('reads null for every list as a period without abnormal readings', async () => {
  host.intercept = () => envelope({ data: { bradycardia: null, tachycardia: null } })
  const { status, lists } = await opened(VitalSignType.HeartRate, {})
  expect([status.value, lists.value!.map(({ points }) => points)]).toEqual(['loaded', [[], []]])
})

// The third column is the tab whose caption is checked: 2 is `hdlList`, the third kind of blood
// fat. Uric acid's range follows the query's `sex`, and without one the wider 150-420 is expected.
// Glucose has no caption.
it.each([
  [VitalSignType.UricAcid, { exceptionType: '9', sex: '2' }, 0, '正常尿酸: 89-359μmol/L'],
  [VitalSignType.UricAcid, { exceptionType: '9' }, 0, '正常尿酸: 150-420μmol/L'],
  [VitalSignType.BloodFat, { exceptionType: '10' }, 2, '正常范围：1.29-2mmol/L'],
  [VitalSignType.Glucose, { exceptionType: '6' }, 0, ''],
] as const)('captions a member\'s sign %i opened with %j', async (sign, query, tab, scope) => {
  expect((await opened(sign, { ...query, userId: String(MOTHER) })).lists.value![tab].scope).toBe(scope)
})
