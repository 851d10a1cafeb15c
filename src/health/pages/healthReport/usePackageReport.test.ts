import { beforeEach, expect, it, vi } from 'vitest'
import { RecordSource } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { FATHER, personById } from '~demo/server/data/people'
import { addRecord } from '~demo/server/records/records'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { reportPeriods } from './periods'
import { usePackageReport } from './usePackageReport'

const [week, month, year] = reportPeriods

function mount(kind = month) {
  return mountPage(() => usePackageReport(kind, FATHER, [RecordType.BloodPressure])).state
}

beforeEach(() => {
  vi.setSystemTime(new Date(2026, 5, 17, 9))
  signInAs(FATHER)
})

it.each([
  [week, '2026-06-08至2026-06-14', { type: 2, date: '2026-06-08', endDate: '2026-06-14' }],
  [month, '2026-05', { type: 3, date: '2026-05', endDate: '' }],
  [year, '2025', { type: 4, date: '2025', endDate: '' }],
])('begins with the last complete period', async (kind, period, query) => {
  const { status, period: shown } = mount(kind)
  await vi.waitUntil(() => status.value === 'loaded')
  expect([shown.value, host.requests.at(-1)?.data]).toEqual([period, { id: FATHER, ...query }])
})

it('counts a reading that was just entered', async () => {
  const { status, report, pick } = mount()
  const count = async () => {
    pick('2026-06')
    await vi.waitUntil(() => status.value === 'loaded')
    return report.value!.cards[0].values
  }
  const [normal, , , , severe] = await count()
  addRecord(personById(FATHER), { metric: 'bloodPressure', value: { systolic: 190, diastolic: 115 }, time: Date.now(), createdAt: Date.now(), source: RecordSource.Own })
  expect(await count()).toMatchObject([normal, expect.anything(), expect.anything(), expect.anything(), severe + 1])
})

it('shows no former figures under a period whose answer failed or lacks its counts, but still the person', async () => {
  const { status, report, person, medicalHistory, pick, reload } = mount()
  await vi.waitUntil(() => status.value === 'loaded')

  host.intercept = () => envelope({ data: { user: {} } })
  pick('2026-04')
  await vi.waitUntil(() => !report.value)
  expect([status.value, person.value?.name, medicalHistory.value]).toEqual(['failed', '陈建国', '高血压,高尿酸血症'])

  host.intercept = undefined
  await reload()
  expect([status.value, report.value?.averages.length]).toEqual(['loaded', 1])
})
