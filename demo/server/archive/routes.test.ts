/*
 * Drives the archive routes of the demo server through the client's own `ApiModel` calls, so the
 * request shapes and the answers are tested together. Each test signs in as one person, acts, and
 * then reads the result back through the list route or straight from the points and records
 * modules. The small helpers build a list request around the father, so a test names only what
 * differs.
 */
import type { ArchiveQuery } from '@/domain/archive/archiveQuery'
import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { ArchiveOrder } from '@/domain/archive/archiveQuery'
import { toRecordView } from '@/domain/archive/checkFileRecord'
import { ArchiveKind } from '@/domain/archive/kinds'
import { RecordType } from '@/domain/vitals/metricCodes'
import { signInAs } from '~tests/unit/session'
import { server } from '..'
import { DAUGHTER, FATHER, MOTHER, personById, UNCLE } from '../data/people'
import { balanceOf } from '../points/points'
import { recordsOf } from '../records/records'

const { setting } = ApiModel
/**
 * Asks for the father's records whoever is signed in. Empty `year` and `month` mean no narrowing
 * by date, and `more` is spread last so that it can override every default, the person included.
 */
const ask = (dataType: ArchiveKind, more: Partial<ArchiveQuery> = {}) => ({ userId: FATHER, dataType, pageNum: 1, pageSize: 20, year: '', month: '', orderSort: ArchiveOrder.byDate, ...more })
const list = async (dataType: ArchiveKind, more: Partial<ArchiveQuery> = {}) => (await setting.getHealthDataList(ask(dataType, more))).data
/**
 * Relies on the default order by date, which puts the latest record first. It gives undefined when
 * the list is empty.
 */
const newest = async (dataType: ArchiveKind) => (await list(dataType)).records[0]

it('narrows the checks by month, text and finding', async () => {
  signInAs(DAUGHTER)
  const all = await list(ArchiveKind.Check)
  // With a page size of 20, 25 checks need two pages.
  expect(all).toMatchObject({ total: 25, pages: 2 })
  const lipids = await list(ArchiveKind.Check, { checkInfo: '血脂', guidanceAbnormal: 1 })
  expect(lipids.total).toBe(4)
  const [{ time }] = lipids.records
  // A time such as `2026-06-17 07:30:00` is cut into `2026` and `06`. Matching against an array of
  // one also demands that the month holds just one such check.
  expect((await list(ArchiveKind.Check, { year: time!.slice(0, 4), month: time!.slice(5, 7), checkInfo: '血脂' })).records).toMatchObject([{ time }])
})

it('keeps the attachments that an edit leaves out, and removes only those that are deleted', async () => {
  signInAs(FATHER)
  const before = await newest(ArchiveKind.Visit)
  // The visit must have at least two attachments: the edit sends back the second and a new one,
  // and leaves out the first to see that it stays.
  const [first, second] = before.visitList!
  await setting.editeHealthData({ ...toRecordView(before), name: '复诊', visitList: [second, { imageUrl: '/mobile/uploaded/1.png', name: 'a.png' }] })
  const { visitList, ...rest } = await newest(ArchiveKind.Visit)
  expect(visitList!.map(({ imageUrl }) => imageUrl)).toEqual([first.imageUrl, second.imageUrl, '/mobile/uploaded/1.png'])
  // `before` is spread over `rest`, so each field that the record had must be unchanged, while a
  // field found only afterwards is compared with itself. `toEqual` treats the undefined
  // `visitList` as absent.
  expect(rest).toEqual({ ...rest, ...before, name: '复诊', visitList: undefined })

  await setting.deleteHealthCheckFiles({ ids: `${first.id},${visitList![2].id}` })
  expect((await newest(ArchiveKind.Visit)).visitList).toEqual([second])
})

it('deletes papers and readings by the same path, and neither for the other', async () => {
  signInAs(FATHER)
  const weights = () => recordsOf(personById(FATHER), 'weight').length
  const [readings, { id }] = [weights(), await newest(ArchiveKind.Prescription)]
  await setting.deleteHealthData({ ids: String(id) })
  // One prescription is left and the number of weights has not moved; further down the reading
  // goes and the prescription stays.
  expect([weights(), (await list(ArchiveKind.Prescription)).total]).toEqual([readings, 1])
  const { data } = await ApiModel.main.getHealthDataList({ userId: FATHER, dataType: RecordType.Weight, orderSort: 1, pageNum: 1, pageSize: 1 })
  await setting.deleteHealthData({ ids: String(data.records[0].id) })
  expect([weights(), (await list(ArchiveKind.Prescription)).total]).toEqual([readings - 1, 1])
})

it('rewards the day’s first diet record', async () => {
  signInAs(FATHER)
  const points = balanceOf(personById(FATHER))
  const meal = { userId: MOTHER, dataType: ArchiveKind.Diet, mealType: 1, time: '2026-06-17 07:30:00', mealList: [] }
  await setting.addHealthData(meal)
  await setting.addHealthData(meal)
  // The same meal is sent twice and both copies are stored, but only one brings the 10 points.
  // They go to the father, who is signed in, although the meals are the mother's.
  expect([balanceOf(personById(FATHER)) - points, (await list(ArchiveKind.Diet, { userId: MOTHER })).total]).toEqual([10, 5])
})

it('refuses whoever has not accepted his application', async () => {
  signInAs(UNCLE)
  // A refusal and an empty list both end as undefined here, so either passes.
  const paper = await newest(ArchiveKind.Visit).catch(() => undefined)
  expect(paper).toBeUndefined()
  // The uncle can read his own visit, which provides real ids for the father to be refused with.
  const own = (await setting.getHealthDataList(ask(ArchiveKind.Visit, { userId: UNCLE }))).data.records[0]
  signInAs(FATHER)
  await expect(setting.editeHealthData({ id: own.id, name: '' })).rejects.toThrow()
  await expect(setting.deleteHealthData({ ids: String(own.id) })).rejects.toThrow()
  await expect(setting.deleteHealthCheckFiles({ ids: String(own.visitList![0].id) })).rejects.toThrow()
})

it('has every attachment in its own format', async () => {
  signInAs(FATHER)
  const records = (await Promise.all([ArchiveKind.Examination, ArchiveKind.Medication, ArchiveKind.HospitalStay, ArchiveKind.Diet].map(kind => list(kind)))).flatMap(({ records }) => records).map(toRecordView)
  const starts: Record<string, string> = { pdf: '%PDF', ocx: 'PK', png: '<svg' }
  // The last three letters of an address choose the expected opening bytes, so one ending in `pdf`
  // must begin with `%PDF`. The set fetches an address shared by several records once, and the
  // address is passed as the message so that a failure names it.
  for (const address of new Set(records.flatMap(({ files, allImgs }) => [...files, ...allImgs]).map(({ imageUrl }) => imageUrl!)))
    expect((await (await server.request(address)).text()).startsWith(starts[address.slice(-3)]), address).toBe(true)
  expect(records.map(({ files }) => files.length)).toContain(2)
  expect(records.map(({ allImgs }) => allImgs.length)).toContain(50)
})
