import { beforeEach, expect, it, vi } from 'vitest'
import { requestLoading } from '@/api/requestLoading'
import { Encrypt } from '@/subpage/utils/ase'
import { DAUGHTER, FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { averageLines } from './averages'
import { reportShareLink, useReportShare } from './useReportShare'
import { useReportSheet } from './useReportSheet'

beforeEach(() => signInAs(FATHER))

const sent = (path: string) => host.requests.filter(request => request.url.endsWith(path)).map(request => request.data as object)

async function openSheet(page: Parameters<typeof useReportSheet>[0], userId = FATHER) {
  const { state } = mountPage(() => {
    const report = useReportSheet(page, userId)
    return { report, share: useReportShare(report, false) }
  })
  await vi.waitUntil(() => state.report.counts)
  return state
}

it('a picked day is asked for at noon, and its counts at the report\'s own time', async () => {
  const { report } = await openSheet('daliyReport')
  await report.choose('2026-06-10')
  await vi.waitUntil(() => sent('percentageNew').length === 2)
  expect(sent('report/getInfo')[1]).toEqual({ id: FATHER, type: 1, date: '2026-06-10 12:00:00', endDate: '' })
  expect(sent('percentageNew')[1]).toMatchObject({ date: report.info!.healthy!.createTime })
  expect(report.periodText).toBe('06-09 11:00 至 06-10 11:00')
})

it('keeps the last 24 hours on the screen while those of the user\'s return are on their way', async () => {
  const { state, hide, show } = mountPage(() => useReportSheet('24hour', FATHER))
  await vi.waitUntil(() => state.counts)
  host.intercept = async ({ url }) => url.endsWith('percentageNew') ? new Promise(() => {}) : undefined
  const indicator = vi.spyOn(requestLoading, 'begin')
  hide()
  show()
  await vi.waitUntil(() => sent('percentageNew').length === 2)
  expect(indicator).not.toHaveBeenCalled()
  await new Promise(resolve => setTimeout(resolve, 250))
  expect(state).toMatchObject({ loadStatus: 'loaded', counts: expect.anything() })
})

it('keeps the last 24 hours, and says which they are, when those of the user\'s return can\'t be had', async () => {
  vi.useFakeTimers({ now: Date.now(), toFake: ['Date'] })
  const { state, hide, show } = mountPage(() => useReportSheet('24hour', FATHER))
  await vi.waitUntil(() => state.counts)
  const shown = () => ({ hours: state.periodText, info: state.info, counts: state.counts })
  const before = shown()

  host.intercept = () => envelope({ code: 500, msg: '系统繁忙' })
  hide()
  vi.setSystemTime(new Date(2026, 5, 18, 7))
  show()
  await vi.waitUntil(() => state.loadStatus === 'failed')
  expect(shown()).toEqual({ ...before, hours: '06-16 15:00 - 06-17 15:00' })

  host.intercept = ({ url }) => url.endsWith('percentageNew') ? envelope({ code: 500, msg: '系统繁忙' }) : undefined
  hide()
  show()
  await vi.waitUntil(() => state.countsStatus === 'failed')
  expect(shown()).toMatchObject({ hours: '06-17 07:00 - 06-18 07:00', counts: undefined })
})

it.each([
  ['daliyReport', /reportDaily\/[0-9a-f]{32}\/2026-06-16$/],
  ['weekReport', /reportWeekly\/[0-9a-f]{32}\/2026-06-08\/2026-06-14$/],
  ['monthReport', /reportMonthly\/[0-9a-f]{32}\/2026-05$/],
  ['yearReport', /reportYear\/[0-9a-f]{32}\/2025$/],
] as const)('the link of %s names the period on the screen', async (page, address) => {
  const { report } = await openSheet(page)
  expect(reportShareLink(report)).toMatch(address)
})

it('the card of a member\'s report bears her name and opens her figures', async () => {
  const { report } = await openSheet('weekReport', MOTHER)
  expect([report.person?.name, reportShareLink(report)]).toEqual(['林秀英', expect.stringContaining(`/reportWeekly/${Encrypt(String(MOTHER))}/`)])
})

it('sharing books the points once, and says so', async () => {
  const { share } = await openSheet('weekReport')
  expect(share.shareCard()).toMatchObject({ title: '陈建国周健康状态趋势', path: expect.stringContaining('/package-other/pages/h5/h5?link=https%3A%2F%2F') })
  await vi.waitUntil(() => share.popup.isShown)
  expect(sent('addUserJf')).toEqual([{ type: 29 }])
  expect(host.events.map(event => event.name)).toEqual(['refresh-integral', 'refresh-integral-mine'])
})

it('reads null in place of its lists as a month without any grade', async () => {
  host.intercept = ({ url }) => url.endsWith('report/getInfo') ? envelope({ data: { user: { name: '陈建国' }, analyse: { status: 0 }, healthTotal: null, healthTrend: null } }) : undefined
  expect((await openSheet('monthReport')).report.loadStatus).toBe('loaded')
})

it('an answer that lacks its grade is a failure, not a healthy week', async () => {
  host.intercept = ({ url }) => url.endsWith('report/getInfo') ? envelope({ data: { user: { name: '陈建国' } } }) : undefined
  const { state } = mountPage(() => useReportSheet('weekReport', FATHER))
  await vi.waitUntil(() => state.loadStatus === 'failed')
  expect([state.info, sent('percentageNew')]).toEqual([undefined, []])
})

it.each([[FATHER, '--'], [MOTHER, '身体健康，请继续保持'], [DAUGHTER, '数据不足']])('calls nobody healthy for want of data or of a text: person %i', async (userId, text) => {
  const { state } = mountPage(() => useReportSheet('daliyReport', userId))
  await vi.waitUntil(() => state.info)
  expect(state.withoutAdvice).toBe(text)
})

it('writes a day\'s averages with their units, and "--" for what was not measured', () => {
  const lines = averageLines({ signData: { hr: { avg: 72 }, so: { avg: 0 }, temp: { avg: 36 }, dbp: { avg: '0/0' }, step: { step: 8000 }, sleep: { avgTime: 450 } } }, true)
  expect(lines.slice(0, 7).map(({ text }) => text)).toEqual(['72次/分', '--%', '--次/分', '36.0℃', '8000步', '7.5小时', '--mmHg'])
  expect(averageLines({ analyse: { hr: '76次/分' } }, false).slice(0, 2).map(({ text }) => text)).toEqual(['76次/分', '--'])
})
