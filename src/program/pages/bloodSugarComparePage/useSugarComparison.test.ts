/*
 * Checks which periods the comparison page asks for, what it keeps when a request fails, and how
 * the table words its rows. The dates are read from the last request, so they show what was asked
 * and not only what the page holds.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { sugarCompareTableOf } from './sugarComparison'
import { useSugarComparison } from './useSugarComparison'

/**
 * The timer lets pending promises run first, so that the request has been made. It is a real one,
 * as only Date is faked.
 */
async function asked() {
  await new Promise(resolve => setTimeout(resolve))
  const { date, endDate, compareDate, compareEndDate } = host.requests.at(-1)!.data
  return [date, endDate, compareDate, compareEndDate].join(' ')
}

beforeEach(() => {
  // A Sunday.
  vi.useFakeTimers({ now: Date.parse('2026-01-04T15:00+08:00'), toFake: ['Date'] })
  signInAs(FATHER)
})

// On Sunday 4 January 2026 the running week began on 29 December. Only weeks have an end date, so
// the other modes leave gaps in the joined text. An empty mode matches no kind and keeps the empty
// dates with type 1.
it.each([
  ['1', '2026-01-04  2026-01-03 '],
  ['2', '2025-12-29 2026-01-04 2025-12-22 2025-12-28'],
  ['3', '2026-01  2025-12 '],
  ['4', '2026  2025 '],
  ['', '   '],
])('opens mode "%s" on the running period and the one before', async (selectDateMode, dates) => {
  mountPage(useSugarComparison, { selectDateMode })
  expect(await asked()).toBe(dates)
  expect(host.requests).toMatchObject([{ data: { type: Number(selectDateMode) || 1, bloodSugarType: 2, tagType: 1, userId: '' } }])
})

it('moves the compared period with the chosen one, but not the other way round', async () => {
  const { state } = mountPage(useSugarComparison, { selectDateMode: '2' })
  state.pick('chosen', '2025-05-10')
  expect(await asked()).toBe('2025-05-05 2025-05-11 2025-04-28 2025-05-04')
  state.pick('compared', '2025-06-04')
  expect(await asked()).toBe('2025-05-05 2025-05-11 2025-06-02 2025-06-08')
  // Switching sets both sides anew, so the compared week picked above does not carry over.
  state.switchTo('year')
  state.pick('chosen', '2024')
  expect(await asked()).toBe('2024  2023 ')
})

it('keeps its figures when a return fails, but not under other periods', async () => {
  const { state, show } = mountPage(useSugarComparison, { selectDateMode: '1', bloodSugarType: '1' })
  await vi.waitFor(() => expect(state.comparison.value?.conclusion).toContain('血糖平均'))

  // The failed reload asks for the same periods, so the old figures still belong to them. After
  // the switch they would stand under the wrong month.
  host.intercept = () => envelope({ code: 500 })
  show()
  await vi.waitFor(() => expect(state.status.value).toBe('failed'))
  expect(state.comparison.value?.chartData).toBeDefined()
  state.switchTo('month')
  await vi.waitFor(() => expect([state.status.value, state.comparison.value]).toEqual(['failed', undefined]))
})

it('words each change, and none against a period without readings', () => {
  const answer = { max: 7.201, compareMax: 7.204, min: 4.1, compareMin: 5.3, avg: 6, compareAvg: 0, normalCount: 3, highCount: 1, compareLowCount: 2, complianceRate: 0.856, compareComplianceRate: 0.8 }
  // A row without a status ends in a space, which trim takes off.
  expect(sugarCompareTableOf(answer).flatMap(({ child }) => child.map(row => Object.values(row).join(' ').trim()))).toEqual([
    '最高血糖 7.20 7.20 0.00',
    '最低血糖 4.10 5.30 1.20 down',
    '平均血糖 6.00 -- --',
    '中位值血糖 -- -- --',
    '累计次数 4 2 2 up',
    '正常次数 3 0 3 up',
    '高血糖次数 1 0 1 up',
    '低血糖次数 0 2 2 down',
    '达标率 86.00 80.00 5.60 up',
  ])
})
