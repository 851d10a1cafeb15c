import type { PackagePeriod } from './usePackageReport'
import { beforeEach, expect, it, vi } from 'vitest'
import { RecordSource } from '@/domain/records/records'
import { PeriodType, RecordType } from '@/domain/vitals/metricCodes'
import { DAUGHTER, FATHER, personById } from '~demo/server/data/people'
import { addRecord } from '~demo/server/records/records'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { usePackageReport } from './usePackageReport'

beforeEach(() => {
  vi.setSystemTime(new Date(2026, 5, 17, 9))
  signInAs(FATHER)
})

async function open(periodType: PackagePeriod = PeriodType.Month, person = FATHER, type = RecordType.BloodPressure) {
  const { state: report } = mountPage(() => usePackageReport(periodType, person, [type]))
  await vi.waitUntil(() => report.status === 'loaded')
  return report
}

it.each([
  [PeriodType.Week, '2026-06-08至2026-06-14', { date: '2026-06-08', endDate: '2026-06-14' }, '2026-05-18', { date: '2026-05-18', endDate: '2026-05-24' }],
  [PeriodType.Month, '2026-05', { date: '2026-05', endDate: '' }, '2026-02', { date: '2026-02', endDate: '' }],
  [PeriodType.Year, '2025', { date: '2025', endDate: '' }, '2024', { date: '2024', endDate: '' }],
] as const)('of kind %i begins with the last complete period', async (type, text, first, picked, next) => {
  const report = await open(type)
  expect(report.periodText).toBe(text)
  report.choose(picked)
  expect(host.requests.map(({ data }) => data)).toEqual([{ type, id: FATHER, ...first }, { type, id: FATHER, ...next }])
})

it('counts a reading that was just entered', async () => {
  const report = await open()
  async function countThisMonth() {
    report.choose('2026-06')
    await vi.waitUntil(() => report.status === 'loaded')
    return report.content!.cards[0].values
  }
  const [normal, low, first, second, third] = await countThisMonth()
  addRecord(personById(FATHER), { metric: 'bloodPressure', value: { systolic: 190, diastolic: 115 }, time: Date.now(), createdAt: Date.now(), source: RecordSource.Own })
  expect(await countThisMonth()).toEqual([normal, low, first, second, third + 1])
})

it('keeps the person, but no former figures, when the next period\'s answer lacks its counts', async () => {
  const report = await open()
  host.intercept = () => envelope({ data: { user: {} } })
  report.choose('2026-04')
  await vi.waitUntil(() => !report.content)
  expect([report.status, report.person?.name, report.history]).toEqual(['failed', '陈建国', '高血压,高尿酸血症'])

  host.intercept = undefined
  await report.reload()
  expect([report.status, report.content?.averages.length]).toEqual(['loaded', 1])
})

it('says of a newcomer neither that she has no illness nor a figure that was never taken', async () => {
  const { history, content } = await open(PeriodType.Year, DAUGHTER, RecordType.Temperature)
  expect([history, content?.cards[0].figures]).toEqual(['--', ['平均:0℃', '最低:0℃', '最高:0℃']])
})
