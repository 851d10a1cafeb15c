/*
 * Mounts the list of one person's records against the demo server and judges it by the requests it
 * sends, the pages it opens and the rows it shows. Opening a list already costs one request, so
 * the tests either count that one in or slice it off before they look at what a filter, a search
 * or a deletion added.
 */
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { ArchiveKind } from '@/domain/archive/kinds'
import { emitAppEvent } from '@/events'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useHealthDataList } from './useHealthDataList'

/**
 * Covers both services, the common one and that of body data, and leaves out other requests.
 */
const lists = () => host.requests.filter(({ url }) => /(?:checkFileList|somaticData\/list)$/.test(url))
/**
 * A navigation is noted as a word, a space and the path. The host is there just because URL
 * refuses a relative path without a base.
 */
const lastQuery = () => Object.fromEntries(new URL(host.navigations.at(-1)!.split(' ')[1], 'http://app').searchParams)

/**
 * The dialog answers yes to whatever is asked, so a deletion goes through without further steps.
 */
async function openList(dataType: ArchiveKind) {
  signInAs(FATHER)
  const { state } = mountPage(() => useHealthDataList({ dataType, userId: FATHER }, ref({ showModal: async () => true })))
  await vi.waitUntil(() => state.status.value === 'loaded')
  return state
}

// The third column is what a search for "复查" adds. An empty string in the second means that the
// field is sent even without a search, while an empty object means that it is left out.
it.each([
  [ArchiveKind.Examination, { name: '' }, { name: '复查' }],
  [ArchiveKind.Medication, {}, { medicineInfo: '复查' }],
  [ArchiveKind.HospitalStay, { hospitalExplain: '' }, { hospitalExplain: '复查' }],
  [ArchiveKind.Check, {}, { checkInfo: '复查' }],
])('asks for records of kind %i by the field of its search', async (kind, unsearched, searched) => {
  const list = await openList(kind)
  await list.search('复查')
  const common = { pageNum: 1, pageSize: 20, dataType: kind, userId: FATHER, year: '', month: '', orderSort: 1 }
  expect(lists().map(({ data }) => data)).toEqual([{ ...common, ...unsearched }, { ...common, ...searched }])
})

it('narrows by month and finding, and orders by the finding from its first choice on', async () => {
  const list = await openList(ArchiveKind.Check)
  await list.chooseMonth('2026-03')
  await list.chooseFinding(0)
  await list.chooseFinding()
  // The finding 0 is a real choice and must reach the server. Taking the choice back drops the
  // field but leaves the order at 3.
  expect(lists().slice(1).map(({ data: { year, month, orderSort, guidanceAbnormal } }) => [year, month, orderSort, guidanceAbnormal]))
    .toEqual([['2026', '03', 1, undefined], ['2026', '03', 3, 0], ['2026', '03', 3, undefined]])
})

it('unticks with every page that comes, and keeps a record of a device from being corrected', async () => {
  const list = await openList(ArchiveKind.Check)
  list.enter()
  list.editTicked()
  list.toggle(list.rows.value.find(row => row.upType === 3)!)
  list.editTicked()
  // The single message comes from the first attempt, with nothing ticked. The second, on a locked
  // record, neither says anything nor opens a page.
  expect([toastTexts(), list.isEditLocked.value, host.navigations]).toEqual([['未勾选数据'], true, []])

  await list.loadMore()
  expect([list.rows.value.length, list.selection.value]).toEqual([25, []])
  const [first, second] = list.rows.value.filter(row => row.upType === 1)
  list.toggle(first)
  list.editTicked()
  expect(lastQuery()).toEqual({ bean: expect.stringContaining(`"id":${first.id}`) })
  // Two ticked records lock editing even though each could be corrected alone.
  list.toggle(second)
  expect(list.isEditLocked.value).toBe(true)
})

it('asks the service of body data for it, deletes there, and hands a row on with its kind', async () => {
  const list = await openList(ArchiveKind.BodyData)
  const [first] = list.rows.value
  list.open(first)
  // The kind shows up twice: as text in the query, and as the number that was added to each record
  // when the list was fetched.
  expect(lastQuery()).toEqual({ dataType: '17', bean: expect.stringContaining('"dataType":17') })

  list.enter()
  list.toggle(first)
  await list.deleteTicked()
  // The second list request is the renewal after the deletion, and the total below is read from
  // its answer.
  expect(host.requests.map(({ url }) => url.replace(/.*customer\//, ''))).toEqual(['somaticData/list', `somaticData/delete?ids=${first.id}`, 'somaticData/list'])
  expect(list.total.value).toBe(22)
})

it('shows no former rows for a search or a saved record that brought no answer', async () => {
  const list = await openList(ArchiveKind.Visit)
  host.intercept = () => envelope({ code: 500, msg: '繁忙' })
  // The event leads to the same renewal as a search does, so this one failure stands for both.
  emitAppEvent('refresExaminationList', '')
  await vi.waitUntil(() => list.status.value === 'failed')
  expect([list.rows.value, list.total.value]).toEqual([[], undefined])
})
