import type { ListedRecords } from './links'
import { expect, it, vi } from 'vitest'
import { nextTick, reactive, ref } from 'vue'
import { RecordOrder, RecordSource } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { emitAppEvent } from '@/events'
import { readJsonQuery } from '@/utils/route'
import { FATHER, personById } from '~demo/server/data/people'
import { addRecord } from '~demo/server/records/records'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { openEntryForm, openFullList } from './links'
import { useRecordList } from './useRecordList'
import { useRecordListQuery } from './useRecordListQuery'

const plan = { startTime: '2025-01-01', endTime: '2030-01-01' }
const listRequests = () => host.requests.filter(({ url }) => url.endsWith('/list')).map(({ data }) => data)
const lastQuery = () => Object.fromEntries(new URL(host.navigations.at(-1)!.split(' ')[1], 'http://app').searchParams)

async function openList(pageType: RecordType, more: Partial<ListedRecords & { pageSize: number }> = {}) {
  signInAs(FATHER)
  const props = reactive({ pageType, userId: FATHER, pageSize: 10, ...more })
  const { state } = mountPage(() => useRecordList(props, ref({ showModal: async () => true })))
  await vi.waitUntil(() => state.status.value === 'loaded', { timeout: 10_000 })
  state.enter()
  return { ...state, props, tick: (source: RecordSource) => state.toggle(state.rows.value.find(row => row.upType === source)!) }
}

it('loads once, keeps the month under another sort, and unticks with every first page', async () => {
  const list = await openList(RecordType.Glucose)
  for (const loadFirstPage of [() => list.chooseMonth('2025-12'), () => list.sortBy(RecordOrder.ByMeasuring), list.reload]) {
    list.toggle(list.rows.value[0])
    await loadFirstPage()
    expect(list.selection.value).toEqual([])
  }
  expect(listRequests().map(({ year, month, orderSort, pageNum }) => [year, month, orderSort, pageNum].join())).toEqual([',,1,1', '2025,12,1,1', '2025,12,2,1', '2025,12,2,1'])
})

it.each([[undefined, 1], [plan, 0]])('with the plan %j a further page leaves %i ticks, and repeats no row that a new reading pushed into it', async (plan, ticks) => {
  const list = await openList(RecordType.HeartRate, { plan })
  list.toggle(list.rows.value[9])
  addRecord(personById(FATHER), { metric: 'heartRate', value: 70, time: Date.now(), createdAt: Date.now(), source: RecordSource.Own })
  await list.loadMore()
  expect([list.rows.value.length, list.selection.value.length]).toEqual([19, ticks])
})

it('shows a failure and no count, not the deleted row, when the list can\'t be had after a deletion', async () => {
  const list = await openList(RecordType.BloodFat)
  list.toggle(list.rows.value[0])
  host.intercept = ({ url }) => url.endsWith('/list') ? envelope({ code: 500, msg: '繁忙' }) : undefined
  await list.deleteTicked()
  await vi.waitUntil(() => list.status.value === 'failed')
  await list.loadMore()

  expect([list.rows.value, list.total.value, list.isManaging.value]).toEqual([[], undefined, true])
  expect(host.events.map(({ name }) => name)).toEqual(['deletData', 'deleteDataRefresh-detail'])
  expect(listRequests()).toHaveLength(2)
})

it('follows an entry or a deletion elsewhere, and begins anew for another kind', async () => {
  const list = await openList(RecordType.HeartRate)
  emitAppEvent('addDataRefresh-detail', 'add-detail')
  emitAppEvent('deletData', 'deletData')
  list.props.pageType = RecordType.Temperature
  await nextTick()
  expect([list.rows.value, list.isManaging.value]).toEqual([[], false])
  await vi.waitUntil(() => list.status.value === 'loaded')
  expect(listRequests().map(({ dataType }) => dataType)).toEqual([10, 10, 10, 11])
})

it('corrects exactly one record, and none from a meter', async () => {
  const list = await openList(RecordType.BloodPressure, { pageSize: 50 })
  list.editTicked()
  // A meter's, that and his own, his own alone.
  for (const source of [RecordSource.Device, RecordSource.Own, RecordSource.Device]) {
    list.tick(source)
    list.editTicked()
  }
  expect(toastTexts()).toEqual(['未勾选修改数据'])
  expect(host.navigations).toHaveLength(1)
  expect(lastQuery()).toMatchObject({ option: '2', userId: `${FATHER}`, formType: '0' })
  expect(readJsonQuery(lastQuery().bean)).toEqual(list.selection.value[0])
})

it('corrects a weight from a scale in its report', async () => {
  const list = await openList(RecordType.Weight)
  list.tick(RecordSource.Device)
  list.editTicked()
  expect(host.navigations).toEqual([`navigateTo /health/pages/bodyFatReport/bodyFatReport?pbfId=${list.selection.value[0].pbfId}&userId=${FATHER}&modify=1`])
})

it('carries a plan\'s period to its own list page, into the request and on to the entry form', async () => {
  openFullList({ pageType: RecordType.BloodPressure, userId: FATHER, plan })
  expect(host.navigations[0]).toContain('/program/pages/dbpAndSugarDetailManagerList/')
  const listed = mountPage(() => useRecordListQuery(RecordType.Glucose, { isOfPlan: true }), lastQuery()).state.value!
  const list = await openList(listed.pageType, listed)
  openEntryForm(listed)

  expect([host.titles, list.title.value]).toEqual([['血压管理'], '血压数据详情'])
  expect(listRequests()).toMatchObject([{ dataType: 2, ...plan }])
  expect(list.rows.value.map(row => row.statusName)).toEqual(expect.arrayContaining(['正常', '1级高血压', '低血压']))
  expect(lastQuery()).toEqual({ option: '2', ...plan, userId: `${FATHER}`, formType: '2' })
})
