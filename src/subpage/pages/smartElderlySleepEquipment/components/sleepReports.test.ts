/*
 * Mounts the day, week and month composables and checks which requests they send and what they
 * show after a pick, a step or a failed answer. `open` signs in, mounts one and waits for its
 * first load, so the first entry of `sent()` is that load. The tests then swap the server's
 * answers through `host.intercept` and read the returned refs.
 */
import type { Ref } from 'vue'
import { expect, it, vi } from 'vitest'
import { currentSleepWeek } from '@/domain/care/sleepWeek'
import { formatNow, getDateBefore, getPeriodBefore } from '@/utils/DateUtils'
import { VITAL_SIGN_MONITOR } from '~demo/server/care/sensors'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useSleepDay } from './useSleepDay'
import { useSleepMonth } from './useSleepMonth'
import { useSleepWeek } from './useSleepWeek'

const id = VITAL_SIGN_MONITOR
const sent = () => host.requests.map(({ data }) => data)

async function open<View extends { status: Ref<string> }>(useView: (deviceId: () => number) => View) {
  signInAs(FATHER)
  const { state } = mountPage(() => useView(() => id))
  await vi.waitUntil(() => state.status.value === 'loaded', { timeout: 10_000 })
  return state
}

it('shows a picked segment to the second, keeps the former when it has gone, and begins each day with the first', async () => {
  let itemList = [{ goBed: 1000, evaluation: 70 }, { goBed: 9000, evaluation: 95 }]
  // The closure reads `itemList` at each request, so the reassignments further down change the
  // later answers.
  host.intercept = () => envelope({ data: { itemList } })
  const { day, showChosenSegment, loadDayReport } = await open(useSleepDay)
  await showChosenSegment(1)
  expect(day.value).toMatchObject({ index: 1, segment: { grade: '优质', bedTimes: expect.stringMatching(/^\d\d:\d\d:00 /) } })
  await loadDayReport('2025-12-01')
  expect(sent()[2]).toEqual({ type: '1', id, date: '2025-12-01' })

  // Only index 0 is left, so picking index 1 finds nothing. The first segment of 2025-12-01 stays,
  // still without seconds, and so do both option names.
  itemList = itemList.slice(0, 1)
  await showChosenSegment(1)
  expect(day.value).toMatchObject({ index: 0, segmentOptions: ['第1段睡眠', '第2段睡眠'], segment: { grade: '一般', bedTimes: expect.stringMatching(/^\d\d:\d\d /) } })
  itemList = []
  await showChosenSegment(0)
  expect(day.value).toMatchObject({ segmentOptions: [], segment: { score: '--' } })
})

it('steps through the weeks, but not beyond the current one', async () => {
  const { step } = await open(useSleepWeek)
  // The first and the last step forward start from the current week and send nothing, which leaves
  // three requests: the first load, one week back and the return.
  for (const direction of [1, -1, 1, 1] as const)
    await step(direction)
  const current = { type: '2', id, ...currentSleepWeek() }
  expect(sent()).toEqual([current, { ...current, date: getDateBefore(current.date, 7), endDate: getDateBefore(current.date, 1) }, current])
})

it('shows no former figures under a month that failed, and asks for it again', async () => {
  const { step, report, status, calendar, reload } = await open(useSleepMonth)
  // Ignored in the current month, so it adds no request to the three expected at the end.
  await step(1)
  host.intercept = () => envelope({ code: 500, msg: '繁忙' })
  await step(-1)
  expect(calendar.value.flat().some(day => day.isInRange && day.statusvalue)).toBe(false)
  await vi.waitUntil(() => !report.value)
  expect(status.value).toBe('failed')

  await reload()
  // The reload must repeat the month that failed, hence last month twice.
  const lastMonth = getPeriodBefore(Date.now(), 1, 3)
  expect(sent()).toEqual([formatNow('YYYY-MM'), lastMonth, lastMonth].map(date => ({ type: '3', id, date })))
})
