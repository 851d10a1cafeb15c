import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { dateWheels } from '@/components/pickers/dateWheels'
import { RecordSource } from '@/domain/records/records'
import { placeSleepStages } from '@/domain/sleep/sleepStages'
import { RecordType } from '@/domain/vitals/metricCodes'
import { useAddSleep } from '@/health/pages/addSleepClockin/useAddSleep'
import { DAUGHTER, FATHER, MOTHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useSleep } from './useSleep'

beforeEach(() => {
  vi.setSystemTime(new Date(2026, 5, 17, 15))
  signInAs(FATHER)
})

const openSleep = (userId: number) => mountPage(() => useSleep({ userId, dataType: RecordType.Sleep })).state

it('shows the night of the tile, and keeps neither chart nor figures under another day that fails', async () => {
  const view = openSleep(FATHER)
  const { trendList } = await vi.waitUntil(() => view.summary.value)
  const tile = (await ApiModel.main.getHealthManagerList({ id: FATHER })).data!.find(({ type }) => type === RecordType.Sleep)!
  const { whole, score } = view.sleep.value!.measured!.figures
  const secondsAsleep = placeSleepStages(trendList!).filter(({ row }) => row > 0).reduce((sum, { durationSec }) => sum + durationSec, 0)
  expect([whole.total, secondsAsleep / 60, score]).toEqual([Number(tile.value), Number(tile.value), tile.times])

  vi.spyOn(ApiModel.program, 'getSleepDataByDay').mockRejectedValueOnce(new Error('down'))
  view.calendar.pick('2026-06-16')
  await vi.waitUntil(() => view.summaryStatus.value === 'failed')
  expect([view.summary.value, view.sleep.value?.measured?.date]).toEqual([undefined, '2026-06-16'])
  await view.loadSummary()
  expect(view.summary.value!.trendList).not.toEqual(trendList)

  vi.spyOn(ApiModel.main, 'getSleepData').mockRejectedValueOnce(new Error('down'))
  view.calendar.pick('2026-06-15')
  await vi.waitUntil(() => !view.sleep.value)
  expect(view.status.value).toBe('failed')
})

it('takes the grades that the night came with, as the monitor does', async () => {
  const view = openSleep(MOTHER)
  const night = await vi.waitUntil(() => view.summary.value)
  const { whole, deep, light } = view.grades.value!
  expect([whole.text, deep.text, light.text]).toEqual([night.totalDurationStatus, night.deepSleepStatus, night.lightSleepTotalStatus])
})

it('saves a member\'s night of a past day once, also after a refusal and a failure', async () => {
  const view = openSleep(MOTHER)
  view.calendar.pick('2025-01-01')
  await vi.waitUntil(() => view.sleep.value)
  expect(view.sleep.value).toEqual({})

  const { state: page } = mountPage(useAddSleep, { userId: `${MOTHER}`, date: '2025-01-01' })
  expect(page.wheels.value).toMatchObject({ min: '2024-12-31 00:00:00', max: '2025-01-01 23:59:59' })
  await page.save()
  Object.assign(page.form, { startTime: '2024-12-31 23:10:00', endTime: '2024-12-31 23:10:00', star: 4 })
  await page.save()
  Object.assign(page.form, { startTime: '2024-12-31 00:00:00', endTime: '2025-01-01 01:00:00' })
  await page.save()
  expect(toastTexts()).toEqual(['开始时间需要早于结束时间', '开始时间需要早于结束时间', '睡眠时长需要少于24小时'])
  page.form.startTime = '2024-12-31 23:10:00'

  page.pick('endTime')
  page.setTime('2025-01-01 06:15:00')
  vi.spyOn(ApiModel.main, 'addHealthSleep').mockRejectedValueOnce(new Error('down'))
  await page.save()
  await Promise.all([page.save(), page.save()])
  await page.save()
  expect(host.requests.filter(({ url }) => url.endsWith('addHealthSleep')).map(({ data }) => data)).toMatchObject([{ userId: MOTHER, upType: RecordSource.Family }])

  await vi.waitUntil(() => view.sleep.value?.entered && view.calendar.weeks.flat().some(({ day, mark }) => day === '2025-01-01' && mark === 'clockedIn'))
  expect(view.sleep.value!.entered).toMatchObject({ total: 425, stars: 4 })
})

it('takes no night that ends after the present, and lets one that was entered wrongly be entered anew', async () => {
  signInAs(DAUGHTER)
  const view = openSleep(DAUGHTER)
  await vi.waitUntil(() => view.sleep.value)
  const page = mountPage(useAddSleep).state
  expect(dateWheels('2026-06-17 23:59:00', { mode: 'minute', ...page.wheels.value }).value).toBe('2026-06-17 15:00:00')

  Object.assign(page.form, { startTime: '2026-06-17 01:00:00', endTime: '2026-06-17 15:00:00' })
  await page.save()
  await vi.waitUntil(() => view.sleep.value?.entered)
  await view.remove()
  await vi.waitUntil(() => !view.sleep.value?.entered)
})
