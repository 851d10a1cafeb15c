import { beforeEach, expect, it, vi } from 'vitest'
import { requestLoading } from '@/api/requestLoading'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useReport } from './useReport'

beforeEach(() => signInAs(FATHER))

const sent = (path: string) => host.requests.filter(request => request.url.endsWith(path)).map(request => request.data as object)

it.each([
  // Tests begin on Wednesday, 17 June 2026, at 15:00.
  ['24-hours-new', {}, '2026年06月16日 15:00 - 2026年06月17日 15:00', {}],
  ['day-new', {}, '2026年06月16日 11:00 至 2026年06月17日 11:00', { startTime: '2026-06-17', endTime: '' }],
  ['week-new', {}, '2026年06月08日至2026年06月14日', { startTime: '2026-06-08', endTime: '2026-06-14' }],
  ['week-new', { reportTime: '2026-06-01' }, '2026年06月01日至2026年06月14日', { startTime: '2026-06-01', endTime: '2026-06-14' }],
  ['day-new', { reportTime: 'today' }, '2026年06月16日 11:00 至 2026年06月17日 11:00', { startTime: '2026-06-17', endTime: '' }],
  ['month-new', { reportTime: '2026-13' }, '2026年05月', { startTime: '2026-05', endTime: '' }],
  ['month-new', {}, '2026年05月', { startTime: '2026-05', endTime: '' }],
  ['year-new', {}, '2025年', { startTime: '2025', endTime: '' }],
  ['sevent-days-new', {}, '2026年06月11日至2026年06月17日', { startTime: '2026-06-11', endTime: '2026-06-17' }],
] as const)('the report %s, opened with %o, is about %s', async (page, query, text, bounds) => {
  const { state } = mountPage(() => useReport(page, query, () => {}))
  await vi.waitUntil(() => state.loadStatus === 'loaded')
  expect(state.periodText).toBe(text)
  expect(sent('healthAssessment')[0]).toEqual({ userId: FATHER, dateType: expect.any(Number), hasClient: 1, ...bounds })
})

it('a report on the last 24 hours that was left open overnight is asked for again without an indicator over it, and names the present ones', async () => {
  vi.useFakeTimers({ now: Date.now(), toFake: ['Date'] })
  const { state, hide, show } = mountPage(() => useReport('24-hours-new', {}, () => {}))
  await vi.waitUntil(() => state.indicators.status === 'loaded')

  hide()
  vi.setSystemTime(new Date(2026, 5, 18, 7))
  const indicator = vi.spyOn(requestLoading, 'begin')
  show()
  await vi.waitUntil(() => sent('motionAnalysis').length === 2)
  expect(indicator).not.toHaveBeenCalled()
  expect([state.loadStatus, state.periodText]).toEqual(['loaded', '2026年06月17日 07:00 - 2026年06月18日 07:00'])
})

it('keeps the last 24 hours, and says which they are, when those of the user\'s return can\'t be had', async () => {
  vi.useFakeTimers({ now: Date.now(), toFake: ['Date'] })
  const { state, hide, show } = mountPage(() => useReport('24-hours-new', {}, () => {}))
  const sections = () => [state.indicators, state.sport, state.night].map(({ status }) => status)
  await vi.waitUntil(() => sections().join() === 'loaded,loaded,loaded')
  const { report } = state

  const comeBack = () => [hide(), show()]
  const failed = vi.spyOn(console, 'warn').mockImplementation(() => {})
  host.intercept = () => envelope({ code: 500, msg: '系统繁忙' })
  vi.setSystemTime(new Date(2026, 5, 18, 7))
  comeBack()
  await vi.waitUntil(() => failed.mock.calls.length)
  expect([state.loadStatus, state.periodText, ...sections()]).toEqual(['loaded', '2026年06月16日 15:00 - 2026年06月17日 15:00', 'loaded', 'loaded', 'loaded'])
  expect(state.report).toBe(report)

  // The others are of the present hours now, and the steps are not.
  host.intercept = ({ url }) => url.endsWith('motionAnalysis') ? envelope({ code: 500, msg: '系统繁忙' }) : undefined
  comeBack()
  await vi.waitUntil(() => state.sport.status === 'failed')
  expect([state.periodText, state.sport.answer]).toEqual(['2026年06月17日 07:00 - 2026年06月18日 07:00', undefined])
})

it('shows nothing of the former month when the chosen one fails, and shares the chosen one', async () => {
  const { state } = mountPage(() => useReport('month-new', {}, () => {}))
  await vi.waitUntil(() => state.loadStatus === 'loaded')

  host.intercept = ({ url }) => url.endsWith('healthAssessment') ? envelope({ code: 500, msg: '系统繁忙' }) : undefined
  await state.choose('2026-03')
  await vi.waitUntil(() => !state.report.assessment)
  expect([state.loadStatus, state.periodText]).toEqual(['failed', '2026年03月'])
  expect(state.card.path).toBe(`/package-health-self/pages/report/month-new?userId=${FATHER}&isShare=true&invitePhone=13800000001&inviteType=1&reportTime=2026-03`)

  host.intercept = undefined
  await state.reload()
  expect(state.loadStatus).toBe('loaded')
})

it('keeps the report when the steps fail, tells that from a day without steps, and asks again for them alone', async () => {
  host.intercept = ({ url }) => url.endsWith('motionAnalysis') ? envelope({ code: 500, msg: '系统繁忙' }) : undefined
  const { state } = mountPage(() => useReport('day-new', {}, () => {}))
  await vi.waitUntil(() => state.sport.status === 'failed' && state.night.status === 'loaded')
  expect(state.loadStatus).toBe('loaded')

  host.intercept = undefined
  await state.sport.reload()
  expect(state.sport.status).toBe('loaded')
  expect(sent('healthAssessment')).toHaveLength(1)
})
