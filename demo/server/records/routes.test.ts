/*
 * Sends health-record requests through the API client as the signed-in father, then looks at the
 * server's own people, records, points and plans to see what the requests did. A change made by a
 * route must therefore show at once in those modules, not just in the next answer. The last test
 * goes round the routes and deletes records directly, to reach a state with hardly any weights.
 */
import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { RecordOrder, RecordSource } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { signInAs } from '~tests/unit/session'
import { FATHER, personById, UNCLE } from '../data/people'
import { newestReading } from '../data/readings'
import { plansOf } from '../plans/plans'
import { balanceOf } from '../points/points'
import { timeText } from './recordAnswer'
import { deleteRecords, recordsOf } from './records'

const newestGlucose = async () => (await ApiModel.main.getHealthDataList({ userId: FATHER, dataType: RecordType.Glucose, orderSort: RecordOrder.ByMeasuring, pageNum: 1, pageSize: 2 })).data.records

it('shows an entry, its correction and its deletion in the list and among the readings, and rewards the day\'s first', async () => {
  signInAs(FATHER)
  const father = personById(FATHER)
  const [before, points] = [newestReading(father, 'glucose'), balanceOf(father)]
  const entry = { userId: FATHER, dataType: RecordType.Glucose, time: timeText(Date.now()), upType: RecordSource.Own, remark: '餐后' }
  await ApiModel.main.addHealthData({ ...entry, dataValue: '9.1' })
  await ApiModel.main.addHealthData({ ...entry, dataValue: '9.3' })
  const added = await newestGlucose()
  // Both entries carry the same time, so the list falls back on the id, and the later 9.3 comes
  // first.
  expect(added).toMatchObject([{ dataValue: '9.3', statusName: '偏高' }, { dataValue: '9.1' }])
  // Two entries were added, yet the balance rises by 10 once.
  expect(balanceOf(father)).toBe(points + 10)

  await ApiModel.main.modifyHealthData({ ...entry, id: added[0].id, dataValue: '6.3' })
  expect(plansOf(father)[1].bloodSugarPlanVo).toMatchObject({ dataValue: 6.3, remark: '餐后', statusName: '正常' })

  await ApiModel.main.deleteHealthData({ ids: added.map(({ id }) => id).join() })
  expect(newestReading(father, 'glucose')).toEqual(before)
})

it('keeps the profile at the last weight on record', async () => {
  signInAs(FATHER)
  const father = personById(FATHER)
  const last = recordsOf(father, 'weight').at(-1)!.value
  const entry = { userId: FATHER, dataType: RecordType.Weight, time: timeText(Date.now()), upType: RecordSource.Own }
  await ApiModel.main.addHealthData({ ...entry, dataValue: '84.3' })
  const { id } = recordsOf(father, 'weight').at(-1)!
  // The number is read now, because the same person object changes with the next request.
  const weights = [father.weight]
  await ApiModel.main.modifyHealthData({ ...entry, id, dataValue: '74.8' })
  weights.push(father.weight)
  await ApiModel.main.deleteHealthData({ ids: String(id) })
  expect([...weights, father.weight]).toEqual([84.3, 74.8, last])
})

it('refuses the records of someone outside the accepted family, and then deletes nothing', async () => {
  signInAs(FATHER)
  // The father's own record comes first, so a route that deleted while still checking would have
  // lost it before reaching the uncle's.
  const ids = [FATHER, UNCLE].map(id => recordsOf(personById(id), 'weight')[0].id)
  await expect(ApiModel.main.deleteHealthData({ ids: ids.join() })).rejects.toMatchObject({ data: { msg: '无权查看该用户的数据' } })
  expect(recordsOf(personById(FATHER), 'weight')[0].id).toBe(ids[0])
})

it.each([0, 1])('still has a weight plan when %i weights are left', (left) => {
  const father = personById(FATHER)
  // Reversed, the newest weight comes first; with `left` at 1 the slice skips it, and it alone
  // survives.
  deleteRecords(father, recordsOf(father, 'weight').reverse().slice(left).map(({ id }) => id))
  // JSON would write NaN as null, so the replacer spells it out for the pattern to reject.
  expect(JSON.stringify(plansOf(father)[0], (_, value) => Number.isNaN(value) ? 'NaN' : value)).toMatch(/^(?!.*NaN).*体重管理计划/)
})
