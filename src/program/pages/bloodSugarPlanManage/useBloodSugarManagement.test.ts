/*
 * Runs the glucose management page against the demo back end, together with the exception and
 * comparison pages that it leads to. Those are mounted with the query taken from the page's own
 * navigation, so a wrong parameter shows up as figures that do not agree. The tests also cover a
 * bound monitor, another member's page, new and deleted readings, and failed requests.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { BloodSugarType, SugarSide } from '@/domain/records/glucoseReports'
import { RecordSource } from '@/domain/records/records'
import { emitAppEvent } from '@/events'
import { storage } from '@/utils/storage'
import { FATHER, MOTHER, personById } from '~demo/server/data/people'
import { addRecord, deleteRecords, recordsOf } from '~demo/server/records/records'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useSugarComparison } from '../bloodSugarComparePage/useSugarComparison'
import { useSugarExceptions } from '../bloodSugarException/useSugarExceptions'
import { sugarSummaryOf } from './sugarSummary'
import { useBloodSugarManagement } from './useBloodSugarManagement'

const showModal = vi.fn()
const chartRequests = () => host.requests.filter(({ url }) => url.endsWith('findBloodSugarCharts')).map(({ data }) => data)
/**
 * The part behind the question mark of the last navigation, which is what the opened page would
 * receive.
 */
const lastQuery = () => Object.fromEntries(new URLSearchParams(host.navigations.at(-1)!.split('?')[1]))
/**
 * Only the given path fails; for the others the intercept returns undefined.
 */
const fail = (path: string) => host.intercept = ({ url }) => url.endsWith(path) ? envelope({ code: 500 }) : undefined

async function settled<State extends { status: { value: string } }>(state: State, status = 'loaded') {
  await vi.waitFor(() => expect(state.status.value).toBe(status))
  return state
}

/**
 * The page opens its dialog through this ref, of which the tests need showModal alone.
 */
const mount = (userId: number) => mountPage(() => useBloodSugarManagement(ref({ showModal })), { userId: String(userId) })

beforeEach(() => {
  // A Sunday.
  vi.useFakeTimers({ now: Date.parse('2026-05-17T15:00+08:00'), toFake: ['Date'] })
  showModal.mockClear()
  signInAs(FATHER)
})

it.each([
  ['day', '2026-05-17', ''],
  ['week', '2026-05-11', '2026-05-17'],
  ['month', '2026-05', ''],
  ['year', '2026', ''],
] as const)('counts for the %s what its lists and its comparison hold', async (kind, date, endDate) => {
  const state = await settled(mount(FATHER).state)
  state.choosePeriod(kind)
  const { lowCount, highCount, total } = (await settled(state)).summary.value
  expect(chartRequests().at(-1)).toMatchObject({ date, endDate, tagType: 1, bloodSugarType: BloodSugarType.Fingertip })
  // A single day need not have a low reading, so there the total is checked. The longer periods
  // must have one, or comparing their low lists would prove little.
  expect(kind === 'day' ? total : lowCount).toBeGreaterThan(0)

  // Each list must be exactly as long as the count on the management page says, which ties both
  // pages to the same period and kind of reading.
  for (const [side, title, count] of [[SugarSide.Low, '血糖偏低', lowCount], [SugarSide.High, '血糖偏高', highCount]] as const) {
    state.openExceptions(side)
    const list = await settled(mountPage(useSugarExceptions, lastQuery()).state)
    expect([host.titles.at(-1), list.points.value!.length]).toEqual([title, count])
  }

  state.openComparison()
  const { comparison } = await settled(mountPage(useSugarComparison, lastQuery()).state)
  // The comparison writes 7.2 as 7.20, so both sides are compared as numbers. Its rows begin with
  // the highest, lowest and average value, as the figures do; the fourth differs, hence the slice.
  const [values, counts] = comparison.value!.groups.map(({ child }) => child.map(row => Number(row.chooseValue)))
  expect(values.slice(0, 3)).toEqual(state.summary.value.figures.slice(0, 3).map(({ value }) => value))
  expect([counts[0], counts[2], counts[3]]).toEqual([total, highCount, lowCount])
})

it('starts on the readings of a bound monitor, and keeps the chosen kind over a return', async () => {
  signInAs(MOTHER)
  const page = mount(MOTHER)
  const state = await settled(page.state)
  expect([state.summary.value.total, state.showsLine.value]).toEqual([15 * 4 + 1, true])

  state.chooseSugarType(BloodSugarType.Fingertip)
  page.show()
  // Type 2 is asked first, for the monitor. The choice asks with 1, and the return asks with 1
  // again instead of going back to the monitor's readings.
  await vi.waitFor(() => expect(chartRequests().map(({ bloodSugarType }) => bloodSugarType)).toEqual([2, 1, 1]))
  expect(state.showsLine.value).toBe(false)
  state.measure()
  expect(showModal.mock.lastCall).toMatchObject([{ title: '温馨提示', confirmText: '知道了', content: expect.stringContaining('设备号：C2605280117，') }])
})

it('leads to binding without a monitor, and offers neither measuring nor the user\'s targets for a member', async () => {
  const own = await settled(mount(FATHER).state)
  own.measure()
  expect(host.navigations).toEqual(['navigateTo /setting/pages/bindBloodMonitor/bindBloodMonitor?type=2'])
  // The father is signed in, so the mother's page is that of another user.
  const wifes = await settled(mount(MOTHER).state)
  expect([own, wifes].map(({ isSelf, targetText }) => [isSelf.value, targetText.value.slice(0, 4)])).toEqual([[true, '控糖目标'], [false, '参考值']])
})

it('follows an entry and the deletion of all readings', async () => {
  storage.set('bloodSugerInfoList', [{ name: '空腹', min: 3.9, max: 6.1 }, { name: '睡前', min: 4.4, max: 7.8 }])
  const father = personById(FATHER)
  const page = mount(FATHER)
  const state = await settled(page.state)

  // The remark names the occasion of the reading, and the target checked below is the stored one
  // of that name.
  addRecord(father, { metric: 'glucose', value: 12.3, time: Date.now(), createdAt: Date.now(), source: RecordSource.Own, remark: '睡前' })
  emitAppEvent('addDataRefresh', '1')
  await vi.waitFor(() => expect([state.latest.value?.dataValue, state.summary.value.figures[0].value]).toEqual(['12.3', 12.3]))
  expect(state.targetText.value).toBe('控糖目标：睡前4.4-7.8mmol/L')

  deleteRecords(father, recordsOf(father, 'glucose').map(({ id }) => id))
  page.show()
  // An empty period is still an answer, so the total is 0 and not "--".
  await vi.waitFor(() => expect([state.latest.value, state.chartData.value, state.summary.value.total]).toEqual([undefined, undefined, 0]))
})

it('shows no figures for a period or a monitor that could not be had, and recovers', async () => {
  fail('bindList')
  const state = await settled(mount(FATHER).state, 'failed')
  // Which readings to ask for depends on the monitor, so without the list no chart is requested.
  expect(chartRequests()).toEqual([])

  host.intercept = undefined
  state.reload()
  await settled(state)
  fail('findBloodSugarCharts')
  state.choosePeriod('month')
  await vi.waitFor(() => expect([state.status.value, state.chartData.value, state.summary.value.total]).toEqual(['failed', undefined, '--']))
})

// Shares and rates are rounded to whole percents: a third reads 33.00 and 0.857 reads 86.00. In
// the last case a compliance rate of 0 is a real figure and reads 0.00, unlike the null before it.
it.each([
  [{ normalCount: 1, lowCount: 1, highCount: 1, complianceRate: 0.857, max: 5.678 }, { total: 3, lowPrecent: '33.00', complianceRatePrecent: '86.00', figures: { 0: { value: 5.678 } } }],
  [{ normalCount: 0, lowCount: null, highCount: 0, complianceRate: null, max: 0 }, { total: 0, normalCount: 0, lowCount: '--', normalPrecent: '--', complianceRatePrecent: '--', figures: { 0: { value: '--' } } }],
  [{ highCount: 2, complianceRate: 0 }, { total: 2, highPrecent: '100.00', complianceRatePrecent: '0.00' }],
])('words the statistics %j', (statistics, shown) => {
  expect(sugarSummaryOf(statistics)).toMatchObject(shown)
})
