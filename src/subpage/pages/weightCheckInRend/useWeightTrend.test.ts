/*
 * Runs the weight trend composable on a mounted page and checks its requests, its chart values and
 * its figures. `openTrend` waits for the first load, so each test starts from the recent period
 * and the first metric. Its `shown` joins label and value of each figure to make them easy to
 * compare.
 */
import { expect, it, vi } from 'vitest'
import { bodyMetrics } from '@/domain/scale/weightTrend'
import { formatNow, getDateBefore } from '@/utils/DateUtils'
import { FATHER, personById } from '~demo/server/data/people'
import { recordsOf } from '~demo/server/records/records'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useWeightTrend } from './useWeightTrend'

async function openTrend() {
  signInAs(FATHER)
  const { state } = mountPage(useWeightTrend)
  await vi.waitUntil(() => state.status.value === 'loaded', { timeout: 10_000 })
  return { ...state, shown: () => state.figures.value.map(({ label, value }) => label + value) }
}

it('asks for the last year, then for a week by its Sunday, and for a month or a year without an end', async () => {
  const trend = await openTrend()
  // Loads the current week, a request the destructuring below skips. The pick that follows sends
  // the one under test.
  await trend.switchTo('week')
  await trend.pick('2025-12-14')
  // `dateText` keeps the picked Sunday, while the request runs from the Monday before it and the
  // chart has seven labels.
  expect([trend.dateText.value, trend.chartData.value!.xData.length]).toEqual(['2025-12-14', 7])
  await trend.switchTo('month')
  await trend.switchTo('year')

  const [recent, , week, month, year] = host.requests.map(({ data }) => data)
  expect(recent).toEqual({ id: '', type: 5, date: getDateBefore(Date.now(), 365), endDate: formatNow('YYYY-MM-DD'), weightType: 1 })
  expect(week).toMatchObject({ type: 2, date: '2025-12-08', endDate: '2025-12-14' })
  expect([month, year]).toEqual([{ id: '', type: 3, date: formatNow('YYYY-MM'), weightType: 1 }, { id: '', type: 4, date: formatNow('YYYY'), weightType: 1 }])
})

it('has each of the fourteen values of the last weighing on a scale', async () => {
  const trend = await openTrend()
  // Records without `body` are left out, so the last one left has the values the metrics are
  // compared with, in the same order.
  const { body } = recordsOf(personById(FATHER), 'weight').filter(record => record.body).at(-1)!
  for (const index of bodyMetrics.keys()) {
    await trend.chooseMetric(index)
    // The first two metrics may have the value at any point, the others must have it at the last
    // one.
    expect(trend.chartData.value!.seriesData.slice(index < 2 ? 0 : -1)).toContain(Object.values(body!)[index].toFixed(2))
  }
})

it('shows no former figures under a choice that failed, and "--" for a period without weights', async () => {
  const trend = await openTrend()
  host.intercept = () => envelope({ code: 500, msg: '繁忙' })
  // The second metric is BMI, so the labels already carry the new name although its request
  // failed.
  await trend.chooseMetric(1)
  await vi.waitUntil(() => !trend.chartData.value)
  expect([trend.status.value, ...trend.shown()]).toEqual(['failed', '最高BMI--', '最低BMI--', '平均BMI--', 'BMI变化--'])

  // Zeros for highest, lowest and average count as no weight and show '--', whereas a change of 0
  // is a real result and stays.
  host.intercept = () => envelope({ data: { model: [], value: { max: 0, min: 0, avg: 0, absValue: 0 } } })
  await trend.reload()
  expect([trend.status.value, ...trend.shown()]).toEqual(['loaded', '最高BMI--', '最低BMI--', '平均BMI--', 'BMI变化0'])
})
