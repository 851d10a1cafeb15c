/*
 * Checks which figures a night yields for the metrics it holds, and how `useSleepNight` loads a
 * night and its vitals. The first test calls the plain functions; the others mount the hook in a
 * page and let mocks of `ApiModel.program` answer. Each of those sets its night before mounting,
 * because mounting already asks for the day.
 */
import type { SleepDaySummary } from '@/domain/sleep/sleepAnswers'
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { mountPage } from '~tests/unit/page'
import { besideScoreOf, nightTilesOf, stageSharesOf } from './nightFigures'
import { useSleepNight } from './useSleepNight'

const sharesOf = (night: SleepDaySummary) => stageSharesOf(night).map(({ label, color }) => `${label} ${color}`)
const labelsOf = (night: SleepDaySummary | null) => besideScoreOf(night).map(({ label }) => label)

it('shows a night as far as it was measured', () => {
  const plain: SleepDaySummary = { sleepAdvancedMetrics: '' }
  expect(sharesOf(plain)).toEqual(['觉醒 #F8B648', '浅睡 #36ABEA', '深睡 #7476F1'])
  // A night without the `sleepAdvancedMetrics` field counts as fully measured: it has the 眼动 share
  // and, below, six tiles.
  expect(sharesOf({})).toEqual(['觉醒 #F8B648', '眼动 #3AD4DF', '浅睡 #36ABEA', '深睡 #7476F1'])
  expect([plain, {}].map(night => nightTilesOf(night).length)).toEqual([4, 6])
  expect([plain, null, {}].map(labelsOf)).toEqual([['入睡时间', '起床时间'], ['入睡时间', '起床时间'], ['有效睡眠', '睡眠效率']])
})

const answer = <Data>(data: Data) => ({ code: 0, msg: '', data })

beforeEach(() => {
  vi.spyOn(ApiModel.program, 'getSleepHrDataByDay').mockResolvedValue(answer({ finalConclusion: '未见风险' }))
})

// No night at all, a night without a list of metrics, and a list with 'hrv' each offer the
// analysis; 'rem' and 'sleep' alone do not.
it.each<[SleepDaySummary | null, boolean]>([
  [null, true],
  [{}, true],
  [{ sleepAdvancedMetrics: ['rem', 'hrv'] }, true],
  [{ sleepAdvancedMetrics: ['rem', 'sleep'] }, false],
])('with the night %j, offers the risk analysis: %s', async (night, isOffered) => {
  vi.spyOn(ApiModel.program, 'getSleepDataByDay').mockResolvedValue(answer(night))
  const { load, hasRiskAnalysis } = mountPage(() => useSleepNight({ userId: 1001 })).state
  await load()
  expect(hasRiskAnalysis.value).toBe(isOffered)
})

it('keeps the heart and oxygen of a night on the screen while they are loaded again for a user who comes back', async () => {
  vi.spyOn(ApiModel.program, 'getSleepDataByDay').mockResolvedValue(answer({}))
  const { state, hide, show } = mountPage(() => useSleepNight({ userId: 1001 }))
  await vi.waitUntil(() => state.vitals.value)

  // This promise never settles, so the new request stays open and the last line sees the state in
  // the middle of loading.
  const ask = vi.mocked(ApiModel.program.getSleepHrDataByDay).mockReturnValue(new Promise(() => {}))
  // Mounting has already made requests; only those after this point count.
  const before = ask.mock.calls.length
  hide()
  show()
  // Leaves time for whatever the return sets off, so that a second request would be counted too.
  await new Promise(resolve => setTimeout(resolve, 250))
  expect([ask.mock.calls.length - before, state.vitals.value, state.vitalsStatus.value]).toEqual([1, { finalConclusion: '未见风险' }, 'loaded'])
})
