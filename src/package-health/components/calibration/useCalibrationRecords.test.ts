import type { CalibrationKindName } from './checks'
import type { ShowModalOptions } from '@/hooks/useModalPromise'
import { expect, it, vi } from 'vitest'
import { FATHER, MOTHER, UNCLE } from '~demo/server/data/people'
import { calibrations } from '~demo/server/vitals/calibrations'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { calibrationKinds } from './kinds'
import { useCalibrationRecords } from './useCalibrationRecords'
import { describeRecord } from './wording'

async function openRecords(kind: CalibrationKindName, query = {}) {
  signInAs(FATHER)
  const page = mountPage(() => useCalibrationRecords(kind), query)
  const { list, dialog } = page.state
  const showModal = vi.fn(async (_?: ShowModalOptions) => true)
  dialog.value = { showModal }
  await vi.waitUntil(() => list.status !== 'loading')
  list.manage.enter()
  return { ...page, list, showModal, tickAll: () => list.rows.forEach(list.manage.toggle) }
}

const requestsTo = (path: string) => host.requests.filter(request => request.url.includes(path))

it('deletes a whole page while another remains, with the ticks set before that one came', async () => {
  const { list, tickAll, fire } = await openRecords('sugar')
  expect(host.titles).toEqual(['校准记录(15)'])
  tickAll()
  await Promise.all(fire('reachBottom')!)
  const kept = list.rows.slice(10)
  await list.manage.deleteTicked()

  expect([kept.length, list.rows]).toEqual([5, kept])
  expect([host.titles.at(-1), list.manage.isManaging, list.manage.selection]).toEqual(['校准记录(5)', true, []])
})

it.each(['dbp', 'uric'] as const)('keeps one record of %s', async (kind) => {
  const { list, tickAll, showModal } = await openRecords(kind)
  tickAll()
  await list.manage.deleteTicked()
  expect(showModal).toHaveBeenLastCalledWith({ content: expect.stringContaining('至少保留一条'), showCancel: false, confirmText: '我知道了' })
  expect(requestsTo('delete')).toEqual([])

  const [spared] = list.rows
  list.manage.toggle(spared)
  await list.manage.deleteTicked()
  expect(list.rows).toEqual([spared])
})

it('leaves manage mode on a pull-down, and shows a failure in place of the rows', async () => {
  const { list, tickAll, fire } = await openRecords('sugar')
  tickAll()
  host.intercept = () => envelope({ code: 500 })
  await Promise.all(fire('pullDownRefresh')!)
  expect([list.status, list.rows, list.manage.isManaging]).toEqual(['failed', [], false])

  host.intercept = undefined
  await Promise.all(fire('reachBottom')!)
  expect(list.rows).toEqual([])
  await list.reload()
  expect([list.rows.length, list.manage.selection]).toEqual([10, []])
})

it.each([[FATHER, 2], [MOTHER, 0]])('for person %i asks %i times for points in two shows', async (userId, count) => {
  const { show } = await openRecords('sugar', { userId: String(userId) })
  show()
  await vi.waitFor(() => expect(requestsTo('findLastIntegral')).toHaveLength(count))
})

it('sets no title on the page that follows it', async () => {
  signInAs(FATHER)
  const { state, unload } = mountPage(() => useCalibrationRecords('dbp'))
  unload()
  await vi.waitUntil(() => state.list.status === 'loaded')
  expect(host.titles).toEqual([])
})

it('is refused the records of someone outside the family', async () => {
  signInAs(UNCLE)
  await expect(calibrationKinds.dbp.loadRecords({ userId: FATHER, pageNum: 1, pageSize: 10 })).rejects.toBeDefined()
  await expect(calibrationKinds.dbp.deleteRecords({ ids: String(calibrations[0].id) })).rejects.toMatchObject({ data: { msg: '无权查看该用户的数据' } })
})

it.each([[3, '设备号：A', '物联网上传'], [4, '上传人：A', '管理员上传'], [8, '上传人：A', '家人上传'], [0, '上传人：A', '家人上传']])('words the source %i', (upType, uploader, text) => {
  expect(describeRecord(calibrationKinds.uric, { id: 1, createTime: '', upType, upName: 'A' })).toMatchObject({ uploader, source: { text } })
})
