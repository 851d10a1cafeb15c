import { beforeEach, expect, it, vi } from 'vitest'
import { emitAppEvent } from '@/events'
import { FATHER, personById } from '~demo/server/data/people'
import { recordsOf } from '~demo/server/records/records'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useBodyFatReport } from './useBodyFatReport'

const byHand = { id: 9, userId: FATHER, result: '65', waist: 80, hipSize: 95 }
const open = (query: Record<string, string>) => mountPage(() => useBodyFatReport(query)).state

beforeEach(() => {
  signInAs(FATHER)
})

it('shows the report of `pbfId` before any record in the query, and hands it on to the entry form with its hip', async () => {
  const weighed = recordsOf(personById(FATHER), 'weight').filter(({ body }) => body).at(-1)!
  Object.assign(weighed, { waist: 88, hipSize: 99 })
  const report = open({ pbfId: `${weighed.id}`, bean: JSON.stringify(byHand), modify: '1' })
  await vi.waitUntil(() => report.record.value)
  expect(report.report.value?.weight).toBe(weighed.value.toFixed(2))

  report.correct()
  const query = new URLSearchParams(host.navigations[0].split('?')[1])
  expect(JSON.parse(query.get('bean')!)).toMatchObject({ id: weighed.id, waist: 88, hipSize: 99, upType: 3 })
  expect([query.get('option'), query.get('userId'), query.get('formType')]).toEqual(['3', `${FATHER}`, '0'])
})

it('shows a failure as one, with nothing to correct, until a second try succeeds', async () => {
  host.intercept = () => envelope({ code: 500, msg: '服务繁忙' })
  const report = open({ pbfId: '7', modify: '1' })
  await vi.waitUntil(() => report.status.value === 'failed')
  expect([report.record.value, report.canModify.value]).toEqual([undefined, false])

  host.intercept = () => envelope({ data: byHand })
  await report.load()
  expect([report.report.value?.weight, report.canModify.value]).toEqual(['65.00', true])
})

it.each([[undefined, false], ['0', false], ['1', true]])('can be corrected with `modify` %s: %s', async (modify, canModify) => {
  const report = open({ bean: JSON.stringify(byHand), ...modify && { modify } })
  await vi.waitUntil(() => report.record.value)
  expect(report.canModify.value).toBe(canModify)
})

it('says before the first weighing that there is no data, and asks for none', async () => {
  const { status, record, emptyText } = open({ pbfId: '0' })
  await vi.waitUntil(() => status.value === 'loaded')
  expect([record.value, emptyText, host.requests]).toEqual([undefined, '暂无数据', []])
})

it.each([[{ pbfId: '7' }, 0], [{ bean: JSON.stringify(byHand) }, 1]])('after a late correction loads again, or goes when it could only show the former figures: %o', async (query, left) => {
  host.pages = [{ route: 'list' }, { route: 'report' }]
  host.intercept = () => envelope({ data: byHand })
  const { record } = open(query)
  await vi.waitUntil(() => record.value)
  host.intercept = () => envelope({ data: { ...byHand, result: '64' } })
  emitAppEvent('modifyDataRefresh-detail', 'modify-detail')
  await vi.waitUntil(() => host.navigations.length || record.value?.result === '64')
  expect(host.navigations).toHaveLength(left)
})
