import { beforeEach, expect, it, vi } from 'vitest'
import { RecordSource } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { calendarGrid, foldedGrid } from './calendarGrid'
import { useExercise } from './components/exercise/useExercise'
import { useWater } from './components/water/useWater'
import { useClockInPage } from './useClockInPage'

beforeEach(() => {
  vi.setSystemTime(new Date(2026, 5, 17, 15))
  signInAs(FATHER)
})

it.each([
  ['2026-05', 6, '2026-04-27', '2026-06-07'],
  ['2026-01', 5, '2025-12-29', '2026-02-01'],
  ['2026-06', 5, '2026-06-01', '2026-07-05'],
])('lays %s out in %i weeks', (month, count, first, last) => {
  const weeks = calendarGrid(month, '2026-06-17', [])
  expect([weeks.length, weeks[0][0].day, weeks.at(-1)!.at(-1)!.day]).toEqual([count, first, last])
})

it('folds to the week of today, also where that is a day of the next month', () => {
  expect(['2026-06-03', '2026-06-17'].map(today => foldedGrid(calendarGrid('2026-05', today, []))[0][0].day)).toEqual(['2026-06-01', '2026-04-27'])
})

it.each([
  [{ index: '20', bean: '[{"type":19,"name":"饮水"}]', userId: `${MOTHER}`, sex: '2' }, { id: MOTHER, sex: 2 }, 'exercise', -1],
  [{ index: '3', userId: `${MOTHER}` }, { id: MOTHER, sex: 1 }, 'metric', -1],
  [{ index: '999', bean: '{broken', userId: `${MOTHER}` }, { id: FATHER, sex: 1 }, 'metric', 0],
])('opens %j', async (query, person, view, tabIndex) => {
  const { state } = mountPage(useClockInPage, query)
  await vi.waitUntil(() => state.person.value)
  expect([state.person.value, state.view.value, state.tabIndex.value]).toEqual([person, view, tabIndex])
})

it.each([[MOTHER, 2], [FATHER, 1]])('takes the sex of user %i from the profile when the task that opens his own page leaves it out', async (id, sex) => {
  signInAs(id)
  const { state } = mountPage(useClockInPage, { index: '19', userId: `${id}`, formType: '1' })
  expect(state.person.value).toEqual({ id, sex })
})

it('files a glass under the chosen day and person, and marks no day of a month before its answer', async () => {
  const { state } = mountPage(() => useWater({ userId: MOTHER, dataType: RecordType.Water }))
  const markOf = (day: string) => state.calendar.weeks.flat().find(cell => cell.day === day)!.mark
  await vi.waitUntil(() => markOf('2026-06-17') === 'clockedIn')

  for (let months = 0; months < 5; months++)
    state.calendar.stepMonth(-1)
  expect(markOf('2026-01-01')).toBe('unknown')
  await vi.waitUntil(() => markOf('2026-01-01') === 'missed')

  await Promise.all([state.clockIn(), state.clockIn()])
  await vi.waitUntil(() => markOf('2026-01-01') === 'clockedIn' && state.drunk.value?.count === 1)
  expect(host.requests.filter(({ url }) => url.endsWith('healthData/add')).map(({ data }) => data)).toMatchObject([{ userId: MOTHER, upType: RecordSource.Family, time: '2026-01-01 00:00:00' }])
  expect([state.pointsPopup.isShown, toastTexts()]).toEqual([true, []])

  await state.clockIn()
  expect(toastTexts()).toEqual(['打卡成功'])
})

it.each(['a retry', 'a tap on a day'])('gets the marks that failed with the records after %s', async (way) => {
  host.intercept = () => envelope({ code: 500, msg: '服务繁忙' })
  const { state } = mountPage(() => useExercise({ userId: FATHER, dataType: RecordType.Exercise }))
  await vi.waitUntil(() => state.records.status === 'failed' && toastTexts().length)

  host.intercept = undefined
  if (way === 'a retry')
    state.refresh()
  else
    state.calendar.pick('2026-06-16')
  await vi.waitUntil(() => state.records.status === 'loaded' && state.calendar.weeks[0][0].mark !== 'unknown')
})
