import type { InviteRecord } from '@/domain/account/organization'
import { expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { describeRecord, SORT_COLUMNS, useInviteRecords } from './useInviteRecords'

const [byActivation, byRegistration] = SORT_COLUMNS

async function openRecords() {
  signInAs(FATHER)
  const { state } = mountPage(useInviteRecords)
  await vi.waitUntil(() => state.status.value === 'loaded')
  return state
}

it('pages through the records, and starts anew for another order or a month', async () => {
  const page = await openRecords()
  expect([page.records.value.length, page.total.value]).toEqual([20, 27])
  await page.loadMore()
  expect(page.records.value).toHaveLength(27)

  for (const column of [byRegistration, byRegistration, byActivation, byActivation, byRegistration])
    await page.sortBy(column)
  expect(host.requests.slice(2).map(({ data }) => data.orderSort)).toEqual([3, 1, 2, 4, 1])
  expect(page.records.value).toHaveLength(20)

  await page.chooseMonth('2001-03')
  expect(host.requests.at(-1)?.data).toEqual({ pageNum: 1, pageSize: 20, id: FATHER, orderSort: 1, year: '2001', month: '03' })
  expect([page.records.value.length, page.total.value]).toEqual([0, 0])
})

it('has no count for a month that could not be had', async () => {
  const page = await openRecords()
  host.intercept = () => envelope({ code: 500 })
  await page.chooseMonth('2001-03')
  expect(page.total.value).toBeUndefined()
})

it('goes on in the old order when the new one could not be had', async () => {
  const page = await openRecords()
  host.intercept = ({ data }) => data.pageNum === 1 ? envelope({ code: 500, msg: '系统繁忙' }) : undefined
  await page.sortBy(byRegistration)
  await page.loadMore()
  expect(new Set(page.records.value.map(record => record.name)).size).toBe(27)
})

it.each([
  [{ sex: '1', age: 70, deviceId: 'T1', actTime: '昨天' }, '男 | 70岁', ['佩戴用户'], ['激活时间：昨天']],
  [{ sex: '2', deviceId: 'T1', phone: '139' }, '女 | --岁', ['佩戴用户', '注册用户'], ['电话号码：139']],
  [{ age: 70, deviceId: '', actTime: '昨天' }, '| 70岁', ['已解绑'], ['激活时间：昨天']],
])('describes %j', (record, sexAndAge, badges, lines) => {
  expect(describeRecord(record as InviteRecord)).toMatchObject({ sexAndAge, badges: badges.map(text => ({ text })), lines })
})
